/*
 * Plays the part of an ad network without one. Requests are answered through the dispatcher in a
 * later frame, where the events are raised or a fault is reported. A video runs from
 * ShowRewardedVideo to Open, then to the game's own screen, which calls back for the reward and
 * the end; `m_showing` is held all the while, so that one video runs at a time.
 */
#include "platform/ads/EmbeddedAds.h"

namespace wendlow {

namespace {

// Answers in a later frame, with the error of a fault if there is one.
void ReplyLater(Dispatcher& dispatcher, std::string_view service, const Object* owner,
                std::function<void(const ServiceError&)> answer) {
    dispatcher.Open(service, owner, std::move(answer), [&](Dispatcher::CallId call) { dispatcher.Close(call); });
}

}  // namespace

void EmbeddedAds::Start(const Settings& settings) {
    m_settings = settings;
    m_started = true;
}

void EmbeddedAds::ShowRewardedVideo(const std::string&) {
    const bool available = IsRewardedVideoAvailable();
    // Claimed now, not in Open: a second request before the reply finds nothing available, and the
    // `||` keeps it from dropping the first one's claim.
    m_showing = m_showing || available;
    ReplyLater(m_dispatcher, "ads/Show", nullptr, [this, available](const ServiceError& error) {
        // Doesn't go through Fail, which would clear `m_showing` for a video that is still
        // running.
        if (!available)
            videoShowFailedEvent.Raise(ServiceError{1, "NoVideo", "There is no video to show."});
        else if (error)
            Fail(error);
        else
            Open();
    });
}

void EmbeddedAds::Open() {
    // Without a screen the video ends at once, and the reward, being a later reply, comes after
    // the closing.
    if (!m_screen) {
        videoOpenedEvent.Raise();
        ReportReward();
        return Close();
    }
    if (m_screen([this] { ReportReward(); }, [this] { Close(); }))
        videoOpenedEvent.Raise();
    else
        Fail({2, "NoScreen", "The video can't be shown now."});
}

void EmbeddedAds::ReportReward() {
    ReplyLater(m_dispatcher, "ads/Reward", nullptr, [this](const ServiceError& error) {
        if (!error)
            videoRewardedEvent.Raise();
    });
}

void EmbeddedAds::Close() {
    // A screen that closes twice is reported once. The flag falls before the event, so a handler
    // can already show the next video.
    if (std::exchange(m_showing, false))
        videoClosedEvent.Raise();
}

void EmbeddedAds::Fail(const ServiceError& error) {
    m_showing = false;
    videoShowFailedEvent.Raise(error);
}

void EmbeddedAds::ShowOfferWall() {
    ReplyLater(m_dispatcher, "ads/OfferWall", nullptr, [this](const ServiceError& error) {
        if (error)
            return offerWallShowFailedEvent.Raise(error);
        offerWallOpenedEvent.Raise();
        offerWallClosedEvent.Raise();
    });
}

void EmbeddedAds::RequestOfferWallCredits() {
    ReplyLater(m_dispatcher, "ads/Credits", nullptr, [this](const ServiceError& error) {
        if (error)
            offerWallCreditsFailedEvent.Raise(error);
        else if (const int credits = m_offerWallCredits.value_or(0); credits > 0) {
            // Emptied before the event, so a handler that asks again isn't paid twice. Zero still
            // counts as having a wall.
            m_offerWallCredits = 0;
            offerWallCreditedEvent.Raise({{"credits", std::to_string(credits)}});
        }
    });
}

void EmbeddedConsent::Reply(std::string_view service, const Object* owner, Answer answer) {
    ReplyLater(m_dispatcher, service, owner, std::move(answer));
}

}  // namespace wendlow
