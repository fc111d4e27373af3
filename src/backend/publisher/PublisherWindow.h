#pragma once

#include <string>
#include <string_view>

namespace wendlow {

// The window of a publisher's library that has none of its own: a guest signs in by name, a known player may sign out,
// and whoever needs help writes to the publisher.
class PublisherWindow {
public:
    static constexpr std::string_view SUPPORT = "HALV_MOBILE_TARGET_SUPPORT";

    static void Open(std::string_view target);

private:
    // Once more with what was typed, if that didn't arrive.
    static void AskForWords(std::string question, std::string words = {});
    static void AskForName();
    static void FindVillage(const std::string& name);
    static void OfferVillage(const std::string& name);
    static void SignIn(const std::string& name);
    static void OfferSignOut();
};

}  // namespace wendlow
