#include "content/particles/ParticleSystemManager.h"

#include <fmt/format.h>

#include "content/assets/AssetPoolManager.h"
#include "content/particles/ParticleSystemsConfig.h"
#include "core/configuration/ConfigManager.h"
#include "core/device/QualitySettingsHelper.h"
#include "core/managers/SingletonInstance.h"
#include "engine/base/Log.h"
#include "engine/motion/ParticleEmitter.h"
#include "engine/reflection/Register.h"
#include "engine/time/Clock.h"

namespace wendlow {

WENDLOW_SINGLETON(ParticleSystemManager)
WENDLOW_REGISTER(ParticleSystemConfig)
WENDLOW_REGISTER(ParticleSystemsConfig)
WENDLOW_REGISTER(ParticleSystemManager)

bool ParticleSystemConfig::IsEnabled() const {
    return !disableForLowEndDevices && !QualitySettingsHelper::IsLowEndDevice();
}

Routine ParticleSystemManager::Initialize() {
    if (!BeginInitialize())
        co_return;
    m_particleSystemConfigsByName.clear();
    const auto* config = ConfigManager::instance().GetConfig<ParticleSystemsConfig>("config");
    if (!config) {
        Log::Error("Unable to load particle systems config.");
        initialized = false;
        co_return;
    }
    for (const ParticleSystemConfig& each : config->particleSystems)
        m_particleSystemConfigsByName.insert_or_assign(each.name, &each);
    SetDirty();
    co_await NextFrame();
}

const ParticleSystemConfig* ParticleSystemManager::GetParticleSystemConfig(std::string_view name) const {
    return m_particleSystemConfigsByName.Get(name);
}

SceneObject* ParticleSystemManager::Play(std::string_view name, SceneObject* parent) {
    const auto refuse = [](std::string_view reason) {
        Log::Warning(fmt::format("Cannot play particle system; {}", reason));
        return nullptr;
    };
    if (name.empty())
        return refuse("particleSystemName is null.");
    if (!parent)
        return refuse("parent is null.");
    const ParticleSystemConfig* config = GetParticleSystemConfig(name);
    if (!config)
        return refuse(fmt::format("particleSystemConfig for {} not found.", name));
    if (!config->IsEnabled())
        return nullptr;

    auto& pools = AssetPoolManager::instance();
    SceneObject* instance = pools.LoadAsset(config->template_, parent);
    if (!instance)
        return refuse(fmt::format("the template of {} cannot be loaded.", name));
    auto* emitter = instance->GetComponent<ParticleEmitter>();
    if (!emitter) {
        pools.ReleaseAsset(instance);
        return refuse(fmt::format("{}does not have a particle system component.", name));
    }
    if (config->seedOnPlay) {
        for (ParticleEmitter* each : instance->GetComponentsInChildren<ParticleEmitter>(true))
            each->SetSeed(static_cast<uint32_t>(Clock::Current().GetFrame()));
        emitter->Stop();
        emitter->Clear();
    }
    emitter->Play();
    pools.ReleaseAsset(instance, emitter->GetDuration() + OBJECT_POOL_RELEASE_DELAY);
    return instance;
}

}  // namespace wendlow
