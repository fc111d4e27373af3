#pragma once

#include "progression/prerequisites/IPrerequisite.h"

namespace wendlow {

// Combines conditions by "and" or "or", to any depth.
class ComplexPrerequisite : public ValidatablePrerequisite {
public:
    std::string operatorType;
    Prerequisites prereqs;

    bool Check() const override;

    WENDLOW_DESCRIBE(ComplexPrerequisite, (ValidatablePrerequisite), (operatorType, prereqs))

protected:
    bool Force(bool valid) override;
};

}  // namespace wendlow
