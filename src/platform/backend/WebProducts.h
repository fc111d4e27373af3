#pragma once

#include <filesystem>

namespace wendlow {

class EmbeddedBackend;

// What the publisher sells for its own currency, and what each player has bought of it. A product that was bought is
// unused until the game confirms that it has its rewards in the player's saved state; until then they are handed over as
// often as it asks.
class WebProducts {
public:
    static void Register(EmbeddedBackend& backend, const std::filesystem::path& folder);
};

}  // namespace wendlow
