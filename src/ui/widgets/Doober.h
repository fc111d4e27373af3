#pragma once

#include <string_view>

#include "engine/motion/Tween.h"
#include "engine/scene/Component.h"
#include "engine/ui/Image.h"

namespace wendlow {

// The HUD elements to which rewards fly.
struct DooberName {
    static constexpr std::string_view POINTS = "Points";
    static constexpr std::string_view PREMIUM = "Premium";
    static constexpr std::string_view WORKERS = "Workers";
    static constexpr std::string_view WORKER_CARDS = "WorkerCards";
    static constexpr std::string_view LEADERBOARD_TOKEN = "LeaderboardToken";
    static constexpr std::string_view CRAFTING_TOKEN = "CraftingToken";
    static constexpr std::string_view UPGRADE_TOKEN = "UpgradeToken";
    static constexpr std::string_view LOOT_BOX_TOKEN = "LootBoxToken";
};

// A part of the HUD to which rewards fly.
class IDooberTarget {
public:
    virtual ~IDooberTarget() = default;
    // Null for names that it doesn't count.
    virtual const SceneObject* TryGetDooberTarget(std::string_view dooberName) const = 0;
};

// One flying copy of a reward's icon. Its view says how it flies.
class Doober : public Component {
public:
    float spawnTime = 1;               // in which all of one request appear
    float delayBetweenSpawns = 0;      // added to the start of each further flight
    float tweenDelay = 0;              // before it straightens and flies
    float tweenUpTime = 1.2f;          // the flight
    float tweenToPositionTime = 0.2f;  // the burst
    float initialRotation = 45;        // degrees to either side
    float randomSpawnRange = 100;      // how far it bursts

    Tween moveTween;
    // A request may replace the picture of the view.
    void SetSprite(const Sprite* sprite) {
        if (image)
            image->SetSprite(sprite ? sprite : m_usualSprite);
    }
    void OnCreated() override { m_usualSprite = image ? image->GetSprite() : nullptr; }

private:
    WENDLOW_DESCRIBE(Doober, (Component),
                     (spawnTime, delayBetweenSpawns, tweenDelay, tweenUpTime, tweenToPositionTime, initialRotation,
                      randomSpawnRange, image))
    Ref<Image> image;
    const Sprite* m_usualSprite = nullptr;
};

}  // namespace wendlow
