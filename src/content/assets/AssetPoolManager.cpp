/*
 * Hands out copies of templates and takes them back for reuse instead of destroying them. Both
 * LoadAsset overloads end in Load, which first asks the pool, then copies the template, and
 * finally wakes the poolable components. ReleaseAsset goes the other way and parks the object
 * below an inactive pool object. The object's name is the key in both directions, so an instance
 * renamed between loading and release would land in a different pool.
 */
#include "content/assets/AssetPoolManager.h"

#include "content/assets/AssetManager.h"
#include "content/names/TemplateManager.h"
#include "core/managers/SingletonInstance.h"
#include "engine/base/Log.h"
#include "engine/views/ViewLibrary.h"

namespace wendlow {

WENDLOW_SINGLETON(AssetPoolManager)

SceneObject* AssetPoolManager::LoadAsset(std::string_view assetName, SceneObject* parent) {
    if (assetName.empty()) {
        Log::Warning("Cannot load asset; asset name is null or empty.");
        return nullptr;
    }
    return Load(assetName, nullptr, parent);
}

SceneObject* AssetPoolManager::LoadAsset(const SceneObject* assetTemplate, SceneObject* parent) {
    if (!assetTemplate) {
        Log::Warning("Cannot load asset; asset template is null.");
        return nullptr;
    }
    return Load(GetAssetName(*assetTemplate), assetTemplate, parent);
}

// Templates that stand inside of view files share their names with others, so they get one of their own.
std::string_view AssetPoolManager::GetAssetName(const SceneObject& assetTemplate) {
    const std::string& name = assetTemplate.GetName();
    // A template keeps the name it got at its first load, so later loads find the same pool. The
    // returned view points into the map's own string, which stays in place when the map grows.
    if (const auto known = m_namesByTemplate.find(&assetTemplate); known != m_namesByTemplate.end())
        return known->second;
    // The plain name is kept only if looking it up leads back to this very template. Otherwise a
    // number is added: with two templates already known, one called "Row" becomes "Row#3".
    const bool isOwnView = TemplateManager::instance().GetTemplate(name, {}, true) == &assetTemplate;
    const std::string unique = isOwnView ? name : name + "#" + std::to_string(m_namesByTemplate.size() + 1);
    return m_namesByTemplate[&assetTemplate] = unique;
}

SceneObject* AssetPoolManager::Load(std::string_view assetName, const SceneObject* original, SceneObject* parent) {
    SceneObject* instance = GetFromPool(assetName, parent);
    if (!instance)
        instance = InstantiateAsset(assetName, original, parent);
    if (instance)
        AwakePoolableBehaviours(*instance);
    return instance;
}

SceneObject* AssetPoolManager::GetFromPool(std::string_view assetName, SceneObject* parent) {
    SceneObject* pool = GetPool(assetName, false);
    // An empty pool counts like a missing one, and Load then makes a new copy.
    if (!pool || pool->GetChildCount() == 0)
        return nullptr;
    SceneObject& instance = pool->GetChild(pool->GetChildCount() - 1);
    // The object leaves the inactive pool before it is switched on.
    instance.SetParent(parent, false);
    instance.SetActive(true);
    return &instance;
}

SceneObject* AssetPoolManager::InstantiateAsset(std::string_view assetName, const SceneObject* original,
                                                SceneObject* parent) {
    // Only loads by name need the lookup. A name such as "Row#3" belongs to no view, so its
    // template has to come along as `original`.
    if (!original)
        original = TemplateManager::instance().GetTemplate(assetName, {}, true);
    if (!original) {
        Log::Warning("Unable to instantiate asset " + std::string(assetName) + "; unable to find asset.");
        return nullptr;
    }
    SceneObject& instance = ViewLibrary::Copy(*original, parent);
    // AddToPool reads this name later. Without it, a copy of a "Row#3" template would go back to
    // the pool of "Row".
    instance.SetName(assetName);
    instance.SetActive(true);
    return &instance;
}

void AssetPoolManager::ReleaseAsset(SceneObject* instance, float delay) {
    if (!instance)
        return;
    // The components hear of the release at once, even when the move into the pool is delayed.
    ReleasePoolableBehaviours(*instance);
    if (delay > 0)
        StartRoutine(AddToPoolLater(this, instance, delay));
    else
        AddToPool(instance);
}

Routine AssetPoolManager::AddToPoolLater(Ref<AssetPoolManager> pools, Ref<SceneObject> instance, float delay) {
    co_await WaitSeconds(delay);
    if (instance)  // its place may have been left meanwhile
        pools->AddToPool(instance);
}

void AssetPoolManager::AddToPool(SceneObject* instance) {
    if (!instance) {
        Log::Warning("Cannot add to pool; asset instance is null.");
        return;
    }
    instance->SetActive(false);
    // The pool object is made at the first release, not at the first load.
    instance->SetParent(GetPool(instance->GetName(), true), false);
}

SceneObject* AssetPoolManager::GetPool(std::string_view assetName, bool createIfEmpty) {
    // An entry whose pool object is gone is treated as unknown and overwritten below.
    const auto known = poolsByAssetName.find(assetName);
    if (known != poolsByAssetName.end() && known->second)
        return known->second;
    if (!createIfEmpty)
        return nullptr;
    SceneObject& pool = SceneObject::Create("(Pool) " + std::string(assetName), &GetObject());
    pool.SetActive(false);
    poolsByAssetName[std::string(assetName)] = &pool;
    return &pool;
}

// Counts the instances waiting in the pool, not those handed out.
size_t AssetPoolManager::GetPoolCount(std::string_view assetName) const {
    const auto pool = poolsByAssetName.find(assetName);
    return pool != poolsByAssetName.end() && pool->second ? pool->second->GetChildCount() : 0;
}

// The pool objects themselves stay, so their entries can be used again.
void AssetPoolManager::EmptyPools() {
    for (const auto& [name, pool] : poolsByAssetName)
        if (pool)
            pool->DestroyChildrenNow();
}

void AssetPoolManager::AwakePoolableBehaviours(SceneObject& instance) {
    const auto found = instance.GetComponentsInChildren<IAssetPoolable>(true);
    if (found.empty())
        return;
    // Refs are kept because one component's AssetPoolAwake may destroy another, and because the
    // list is used again a frame later.
    std::vector<Ref<IAssetPoolable>> behaviours(found.begin(), found.end());
    for (const Ref<IAssetPoolable>& behaviour : behaviours)
        if (behaviour)
            behaviour->AssetPoolAwake();
    StartRoutine(StartPoolableBehaviours(std::move(behaviours)));
}

Routine AssetPoolManager::StartPoolableBehaviours(std::vector<Ref<IAssetPoolable>> behaviours) {
    co_await NextFrame();
    for (const Ref<IAssetPoolable>& behaviour : behaviours)
        if (behaviour)
            behaviour->AssetPoolStart();
}

void AssetPoolManager::ReleasePoolableBehaviours(SceneObject& instance) {
    for (IAssetPoolable* behaviour : instance.GetComponentsInChildren<IAssetPoolable>(true))
        behaviour->AssetPoolRelease();
}

// Holds the part of LoadComponentAsset that doesn't depend on T; the type serves the message only.
// Suppressing the log doesn't change the result.
bool AssetPoolManager::CheckComponent(const Component* component, const Type& type, bool suppressDebugLog) {
    if (!component && !suppressDebugLog)
        Log::Warning("Cannot load component asset " + std::string(type.GetName()) + "; componentInstance is null.");
    return component != nullptr;
}

}  // namespace wendlow
