#pragma once

#include <memory>
#include <string>

#include "platform/Dispatcher.h"

namespace wendlow {

class BackendClient;

// The publisher's page around a game on the web. It sells products for the publisher's own currency; what was bought
// the backend knows.
class HostPage {
public:
    // The page that this build has: an embedded one that sells at once to whoever asks.
    static std::unique_ptr<HostPage> Create(BackendClient& backend);

    virtual ~HostPage() = default;
    // Answers with the status of the purchase, "SUCCESS" or another.
    virtual void PurchaseProduct(const std::string& identifier, const Object* owner,
                                 Dispatcher::Answer<std::string> answer) = 0;
};

}  // namespace wendlow
