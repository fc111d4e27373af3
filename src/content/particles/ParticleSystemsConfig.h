#pragma once

#include <string>
#include <vector>

#include "engine/base/Object.h"
#include "engine/reflection/Describe.h"

namespace wendlow {

class ParticleSystemConfig : public Object {
public:
    std::string name;
    std::string template_;    // the view with the emitters
    bool seedOnPlay = false;  // another pattern in each frame
    bool disableForLowEndDevices = false;

    bool IsEnabled() const;

    WENDLOW_DESCRIBE(ParticleSystemConfig, (), (name, template_, seedOnPlay, disableForLowEndDevices))
};

class ParticleSystemsConfig : public Object {
public:
    std::vector<ParticleSystemConfig> particleSystems;

    WENDLOW_DESCRIBE(ParticleSystemsConfig, (), (particleSystems))
};

}  // namespace wendlow
