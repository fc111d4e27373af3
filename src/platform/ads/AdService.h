#pragma once

#include <functional>
#include <string>

#include "engine/base/Event.h"
#include "engine/base/Object.h"
#include "engine/base/OrderedMap.h"
#include "platform/Outcome.h"

namespace wendlow {

// Shows videos for which the player is rewarded. Reports come on the main loop; that of the reward may follow the end.
class AdService {
public:
    struct Settings {
        std::string appKey;
        std::string userId;
        std::string segment;   // of players; empty: none
        bool consent = false;  // to ads made for the player
    };
    // Shows the video, and tells when the player has earned the reward and when it was closed. False when it can't.
    using VideoScreen = std::function<bool(std::function<void()> onRewarded, std::function<void()> onClosed)>;

    using OfferWallCredit = OrderedMap<std::string, std::string>;

    Event<> videoOpenedEvent;
    Event<> videoRewardedEvent;
    Event<> videoClosedEvent;
    Event<const ServiceError&> videoShowFailedEvent;
    // From a wall of other people's offers, if the service has one. What it pays stands under "credits".
    Event<> offerWallOpenedEvent;
    Event<> offerWallClosedEvent;
    Event<const ServiceError&> offerWallShowFailedEvent;
    Event<const OfferWallCredit&> offerWallCreditedEvent;
    Event<const ServiceError&> offerWallCreditsFailedEvent;

    virtual ~AdService() = default;
    virtual void Start(const Settings& settings) = 0;
    virtual void SetPaused(bool paused) = 0;  // as the game is
    virtual bool IsRewardedVideoAvailable() const = 0;
    // The placement may be empty.
    virtual void ShowRewardedVideo(const std::string& placement) = 0;

    // The wall of offers. What was earned on it comes late, and is asked for.
    virtual bool IsOfferWallAvailable() const = 0;
    virtual void ShowOfferWall() = 0;
    virtual void RequestOfferWallCredits() = 0;

    // For a service that has no videos of its own.
    virtual void SetVideoScreen(VideoScreen screen) = 0;
};

// Knows what players allow ads to know of them, and where they have to be asked. `owner` may be null.
class ConsentService {
public:
    using Answer = std::function<void(const ServiceError& error)>;

    virtual ~ConsentService() = default;
    virtual void Update(const Object* owner, Answer answer) = 0;
    // Answers at once when nothing needs to be asked.
    virtual void ShowFormIfRequired(const Object* owner, Answer answer) = 0;
    virtual void ShowPrivacyOptions(const Object* owner, Answer answer) = 0;
    virtual bool HasForm() const = 0;  // to ask the player
    virtual bool ArePrivacyOptionsRequired() const = 0;
    virtual bool CanRequestAds() const = 0;
    virtual void Reset() = 0;
};

}  // namespace wendlow
