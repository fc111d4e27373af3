#pragma once

#include <string>
#include <string_view>

#include "core/managers/BaseManager.h"
#include "engine/base/OrderedMap.h"
#include "engine/reflection/Describe.h"

namespace wendlow {

class ParticleSystemConfig;

// Plays particle effects by name, as ParticleSystemsConfig describes them.
class ParticleSystemManager : public BaseManager<ParticleSystemManager> {
public:
    static constexpr float OBJECT_POOL_RELEASE_DELAY = 0.5f;  // seconds after the emitter's duration

    Routine Initialize();

    // Null for an unknown one.
    const ParticleSystemConfig* GetParticleSystemConfig(std::string_view name) const;
    // At the parent's place. The object goes back to its pool by itself, with all particles that still fly: what flies
    // longer wants a longer duration. Null when nothing plays.
    SceneObject* Play(std::string_view name, SceneObject* parent);

private:
    WENDLOW_DESCRIBE(ParticleSystemManager, (Component), ())

    OrderedMap<std::string, const ParticleSystemConfig*> m_particleSystemConfigsByName;
};

}  // namespace wendlow
