#pragma once

#include <optional>

#include "platform/Dispatcher.h"
#include "platform/ads/AdService.h"

namespace wendlow {

// There are no advertisers here: it asks the game to show something of the house, always has another one ready, and
// tells nobody. A wall of other people's offers it has only in tests. Faults: "ads/Show" for a video that doesn't
// start, "ads/Reward" for a reward that is never reported, "ads/OfferWall" and "ads/Credits".
class EmbeddedAds final : public AdService {
public:
    explicit EmbeddedAds(Dispatcher& dispatcher) : m_dispatcher(dispatcher) {}

    void Start(const Settings& settings) override;
    void SetPaused(bool paused) override { m_paused = paused; }
    bool IsRewardedVideoAvailable() const override { return m_started && !m_showing && !m_unavailable; }
    void ShowRewardedVideo(const std::string& placement) override;
    void SetVideoScreen(VideoScreen screen) override { m_screen = std::move(screen); }
    bool IsOfferWallAvailable() const override { return m_offerWallCredits.has_value(); }
    void ShowOfferWall() override;
    void RequestOfferWallCredits() override;

    const Settings& GetSettings() const { return m_settings; }
    bool IsPaused() const { return m_paused; }
    // For tests: no video to be had.
    void SetUnavailable(bool unavailable) { m_unavailable = unavailable; }
    // For tests: a wall, and what was earned on it.
    void SetOfferWall(int credits) { m_offerWallCredits = credits; }

private:
    void Open();
    void ReportReward();
    void Close();
    void Fail(const ServiceError& error);

    Dispatcher& m_dispatcher;
    Settings m_settings;
    VideoScreen m_screen;
    bool m_started = false;
    bool m_paused = false;
    bool m_showing = false;
    bool m_unavailable = false;
    std::optional<int> m_offerWallCredits;
};

// Videos of the house collect nothing, so there is nothing to ask. Faults: "consent/Update", "consent/Form",
// "consent/Options".
class EmbeddedConsent final : public ConsentService {
public:
    explicit EmbeddedConsent(Dispatcher& dispatcher) : m_dispatcher(dispatcher) {}

    void Update(const Object* owner, Answer answer) override { Reply("consent/Update", owner, std::move(answer)); }
    void ShowFormIfRequired(const Object* owner, Answer answer) override {
        Reply("consent/Form", owner, std::move(answer));
    }
    void ShowPrivacyOptions(const Object* owner, Answer answer) override {
        Reply("consent/Options", owner, std::move(answer));
    }
    bool HasForm() const override { return false; }
    bool ArePrivacyOptionsRequired() const override { return false; }
    bool CanRequestAds() const override { return true; }
    void Reset() override {}

private:
    void Reply(std::string_view service, const Object* owner, Answer answer);

    Dispatcher& m_dispatcher;
};

}  // namespace wendlow
