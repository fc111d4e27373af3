#pragma once

#include "progression/prerequisites/IPrerequisite.h"

namespace wendlow {

// Combines conditions by "and" or "or", to any depth.
class ComplexPrerequisite : public BasePrerequisite, public IValidatable {
public:
    std::string operatorType;
    Prerequisites prereqs;

    bool Check() const override;
    bool TryValidate() override;
    bool TryInvalidate() override;

    WENDLOW_DESCRIBE(ComplexPrerequisite, (BasePrerequisite), (operatorType, prereqs))
};

}  // namespace wendlow
