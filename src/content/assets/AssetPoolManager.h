#pragma once

#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "core/managers/BaseManager.h"

namespace wendlow {

// For components of pooled objects that have to begin anew with every use.
class IAssetPoolable {
public:
    virtual ~IAssetPoolable() = default;
    virtual void AssetPoolAwake() {}    // before the object is handed out
    virtual void AssetPoolStart() {}    // a frame later
    virtual void AssetPoolRelease() {}  // when it is given back
};

// Views that come and go often are given back instead of destroyed, and handed out again. An object's name says which
// pool it belongs to.
class AssetPoolManager : public BaseManager<AssetPoolManager> {
public:
    // An active instance below `parent`, as its last child. Null, with a warning, when there is no such asset.
    SceneObject* LoadAsset(std::string_view assetName, SceneObject* parent = nullptr);
    SceneObject* LoadAsset(const SceneObject* assetTemplate, SceneObject* parent = nullptr);
    template <class T>
    T* LoadComponentAsset(const Component* componentInstance, SceneObject* parent = nullptr,
                          bool suppressDebugLog = false) {
        if (!CheckComponent(componentInstance, Type::Of<T>(), suppressDebugLog))
            return nullptr;
        return ComponentOf<T>(LoadAsset(&componentInstance->GetObject(), parent));
    }
    template <class T>
    T* LoadComponentAsset(std::string_view assetName, SceneObject* parent = nullptr) {
        return ComponentOf<T>(LoadAsset(assetName, parent));
    }

    // The instance stays where it is until `delay`, in game seconds, has passed.
    void ReleaseAsset(SceneObject* instance, float delay = 0);

    // Destroys what waits to be handed out again.
    void EmptyPools();

    size_t GetPoolCount(std::string_view assetName) const;

private:
    template <class T>
    static T* ComponentOf(SceneObject* instance) {
        return instance ? instance->GetComponent<T>() : nullptr;
    }
    static bool CheckComponent(const Component* component, const Type& type, bool suppressDebugLog);

    std::string_view GetAssetName(const SceneObject& assetTemplate);
    SceneObject* GetPool(std::string_view assetName, bool createIfEmpty);
    void AddToPool(SceneObject* instance);
    SceneObject* GetFromPool(std::string_view assetName, SceneObject* parent);
    SceneObject* InstantiateAsset(std::string_view assetName, const SceneObject* original, SceneObject* parent);
    SceneObject* Load(std::string_view assetName, const SceneObject* original, SceneObject* parent);
    void AwakePoolableBehaviours(SceneObject& instance);
    static void ReleasePoolableBehaviours(SceneObject& instance);
    static Routine StartPoolableBehaviours(std::vector<Ref<IAssetPoolable>> behaviours);
    static Routine AddToPoolLater(Ref<AssetPoolManager> pools, Ref<SceneObject> instance, float delay);

    struct TextHash {
        using is_transparent = void;
        size_t operator()(std::string_view text) const { return std::hash<std::string_view>()(text); }
    };
    std::unordered_map<std::string, Ref<SceneObject>, TextHash, std::equal_to<>> poolsByAssetName;
    std::unordered_map<const SceneObject*, std::string> m_namesByTemplate;
};

}  // namespace wendlow
