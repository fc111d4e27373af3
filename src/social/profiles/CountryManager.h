#pragma once

#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "core/managers/BaseManager.h"
#include "core/state/BaseModel.h"

namespace wendlow {

struct Sprite;

class CountryModel : public BaseModel {
public:
    std::string id;                  // two letters of ISO 3166
    std::string displayName;         // the key of its name
    std::string defaultLanguageKey;  // of the languages of the game
    std::string flagIconAssetName;

    std::string GetDisplayName() const;   // in the player's language
    const Sprite* GetFlagSprite() const;  // null when there is none

    WENDLOW_DESCRIBE(CountryModel, (BaseModel), (id, displayName, defaultLanguageKey, flagIconAssetName))
};

class CountryManagerConfig : public Object {
public:
    std::vector<CountryModel> countries;

    WENDLOW_DESCRIBE(CountryManagerConfig, (), (countries))
};

// The countries in which a guild can be at home.
class CountryManager : public BaseManager<CountryManager> {
public:
    Routine PreInitialize();

    // Null, with a warning, without a configuration.
    const std::vector<CountryModel>* GetAllCountryModels() const;
    const CountryModel* GetCountryModelForId(std::string_view countryId) const;

private:
    const CountryManagerConfig* m_config = nullptr;
    std::unordered_map<std::string_view, const CountryModel*> m_countryModelsById;
};

}  // namespace wendlow
