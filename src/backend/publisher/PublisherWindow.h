#pragma once

#include <string>

namespace wendlow {

// The window of a publisher's library that has none of its own: a guest signs in by name, a known player may sign out.
class PublisherWindow {
public:
    static void Open();

private:
    static void AskForName();
    static void FindVillage(const std::string& name);
    static void OfferVillage(const std::string& name);
    static void SignIn(const std::string& name);
    static void OfferSignOut();
};

}  // namespace wendlow
