#pragma once

#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Object.h"
#include "engine/base/OrderedMap.h"
#include "engine/reflection/Describe.h"

namespace wendlow {

// A condition on the state of the game. Lists of them gate configured content.
class IPrerequisite {
public:
    virtual ~IPrerequisite() = default;
    virtual bool Check() const = 0;
    virtual std::string Localize() const = 0;

    WENDLOW_DESCRIBE(IPrerequisite, (), ())
};

using Prerequisites = std::vector<std::shared_ptr<IPrerequisite>>;

// Can change the game so that a condition holds, or no longer does; for testing. True when something was changed.
class IValidatable {
public:
    virtual ~IValidatable() = default;
    virtual bool TryValidate() = 0;
    virtual bool TryInvalidate() = 0;

    WENDLOW_DESCRIBE(IValidatable, (), ())
};

class BasePrerequisite : public Object, public IPrerequisite {
public:
    std::string localizationKey;  // of the description, in place of the class name

    bool Check() const override { return false; }
    // The text stays as it was when it was first asked for.
    std::string Localize() const override;
    virtual std::string GetLocalizationKey() const;
    virtual OrderedMap<std::string, std::string> GetLocalizationReplacements() const { return {}; }

    WENDLOW_DESCRIBE(BasePrerequisite, (IPrerequisite), (localizationKey))

protected:
    // Says which field keeps the condition from being checked; gives false.
    bool WarnFieldNotSet(std::string_view field) const;

private:
    mutable std::string m_localization;
};

// A condition on something that can be changed.
class ValidatablePrerequisite : public BasePrerequisite, public IValidatable {
public:
    bool TryValidate() override { return !Check() && Force(true); }
    bool TryInvalidate() override { return Check() && Force(false); }

    WENDLOW_DESCRIBE(ValidatablePrerequisite, (BasePrerequisite, IValidatable), ())

protected:
    // Changes the game so that the condition holds, or fails. False when that can't be done.
    virtual bool Force(bool valid) = 0;
    // A value that compares with the target as wanted; none for an unknown comparison.
    static std::optional<int> GetForcedValue(int target, std::string_view comparisonType, bool valid);
    static std::optional<double> GetForcedValue(double target, std::string_view comparisonType, bool valid);
};

}  // namespace wendlow
