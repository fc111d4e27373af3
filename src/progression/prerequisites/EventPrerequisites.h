#pragma once

#include "progression/prerequisites/IPrerequisite.h"

namespace wendlow {

// Conditions on live events and experiments.

// The event being played.
class ActivatedTemplatePrerequisite : public BasePrerequisite {
public:
    std::string name;  // of its template
    bool activated = true;

    bool Check() const override;

    WENDLOW_DESCRIBE(ActivatedTemplatePrerequisite, (BasePrerequisite), (name, activated))
};

// The event that runs now, whether it is played or not.
class EventNamePrerequisite : public BasePrerequisite {
public:
    std::string eventName;  // of its template

    bool Check() const override;

    WENDLOW_DESCRIBE(EventNamePrerequisite, (BasePrerequisite), (eventName))
};

class HasEligibleEventPrerequisite : public BasePrerequisite {
public:
    bool has = true;

    bool Check() const override;

    WENDLOW_DESCRIBE(HasEligibleEventPrerequisite, (BasePrerequisite), (has))
};

// The next event is announced.
class HasEligibleScheduledEventPrerequisite : public BasePrerequisite {
public:
    bool has = true;

    bool Check() const override;

    WENDLOW_DESCRIBE(HasEligibleScheduledEventPrerequisite, (BasePrerequisite), (has))
};

// Whether the event that is played has only minutes left, too few for anything that begins now.
class EventEndsSoonPrerequisite : public BasePrerequisite {
public:
    bool value = true;

    bool Check() const override;

    WENDLOW_DESCRIBE(EventEndsSoonPrerequisite, (BasePrerequisite), (value))
};

class ExperimentParticipantPrerequisite : public ValidatablePrerequisite {
public:
    std::string experimentName;

    bool Check() const override;

    WENDLOW_DESCRIBE(ExperimentParticipantPrerequisite, (ValidatablePrerequisite), (experimentName))

protected:
    bool Force(bool valid) override;
};

class ExperimentPrerequisite : public ValidatablePrerequisite {
public:
    std::string experimentName;
    std::string variantName;

    bool Check() const override;

    WENDLOW_DESCRIBE(ExperimentPrerequisite, (ValidatablePrerequisite), (experimentName, variantName))

protected:
    bool Force(bool valid) override;
};

}  // namespace wendlow
