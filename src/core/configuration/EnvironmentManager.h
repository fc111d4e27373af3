#pragma once

#include <string>
#include <string_view>

#include "core/configuration/JsonNode.h"
#include "core/managers/BaseManager.h"

namespace wendlow {

// Hands out the values of this build's environment file: addresses, keys of outside services and a few switches.
// Without the file the game doesn't start.
class EnvironmentManager : public BaseManager<EnvironmentManager> {
public:
    void Initialize();
    // A top-level block. Empty, with a warning, before the file has been read.
    JsonNode GetConfigValue(std::string_view key) const;
    bool IsDevelopmentMode() const { return m_config["DevelopmentMode"].AsBool(); }
    std::string GetEnvironmentName() const { return m_config["name"].AsText(); }

private:
    JsonNode m_config;
};

}  // namespace wendlow
