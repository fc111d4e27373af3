#include "social/profiles/CountryManager.h"

#include "content/assets/AssetManager.h"
#include "content/localization/LocalizationManager.h"
#include "core/configuration/ConfigManager.h"
#include "core/managers/SingletonInstance.h"
#include "engine/base/Log.h"
#include "engine/reflection/Register.h"

namespace wendlow {

WENDLOW_SINGLETON(CountryManager)
WENDLOW_REGISTER(CountryModel)
WENDLOW_REGISTER(CountryManagerConfig)

std::string CountryModel::GetDisplayName() const {
    const LocalizationManager& texts = LocalizationManager::instance();
    return texts.HasText(displayName) ? texts.GetText(displayName) : displayName;
}

const Sprite* CountryModel::GetFlagSprite() const {
    constexpr std::string_view COUNTRYFLAG_ASSET_PATH = "intro/CountryFlags/";
    return AssetManager::instance().LoadAsset<Sprite>(flagIconAssetName, COUNTRYFLAG_ASSET_PATH);
}

Routine CountryManager::PreInitialize() {
    m_countryModelsById.clear();
    m_config = ConfigManager::instance().GetConfig<CountryManagerConfig>("config");
    if (!m_config) {
        Log::Error("Unable to load countries config.");
        co_return;
    }
    for (const CountryModel& country : m_config->countries)
        m_countryModelsById.emplace(country.id, &country);
    co_await NextFrame();
}

const std::vector<CountryModel>* CountryManager::GetAllCountryModels() const {
    if (!m_config)
        Log::Warning("Config is not set.");
    return m_config ? &m_config->countries : nullptr;
}

const CountryModel* CountryManager::GetCountryModelForId(std::string_view countryId) const {
    if (!m_config)
        Log::Warning("countryModelsById is null.");
    const auto found = m_countryModelsById.find(countryId);
    return found == m_countryModelsById.end() ? nullptr : found->second;
}

}  // namespace wendlow
