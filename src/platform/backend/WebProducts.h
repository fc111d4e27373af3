#pragma once

#include <filesystem>

namespace wendlow {

class EmbeddedBackend;

// What the publisher sells for its own currency, and what each player has bought of it. A product that was bought is
// unused until its rewards have been handed over, which happens once.
class WebProducts {
public:
    static void Register(EmbeddedBackend& backend, const std::filesystem::path& folder);
};

}  // namespace wendlow
