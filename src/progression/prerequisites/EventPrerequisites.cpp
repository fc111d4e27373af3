/*
 * Answers conditions on live events and experiments by asking the event, idle and experiment
 * managers at the moment of the check; no result is kept. Boolean fields name the wanted state, so
 * false turns a condition round. The two experiment conditions can also be forced, which changes
 * the user's experiment through the same manager that Check reads.
 */
#include "progression/prerequisites/EventPrerequisites.h"

#include <algorithm>

#include "economy/idle/IdleManager.h"
#include "engine/reflection/Register.h"
#include "events/ExperimentManager.h"
#include "events/UserEventManager.h"

namespace wendlow {

WENDLOW_REGISTER(ActivatedTemplatePrerequisite)
WENDLOW_REGISTER(EventNamePrerequisite)
WENDLOW_REGISTER(HasEligibleEventPrerequisite)
WENDLOW_REGISTER(HasEligibleScheduledEventPrerequisite)
WENDLOW_REGISTER(EventEndsSoonPrerequisite)
WENDLOW_REGISTER(ExperimentParticipantPrerequisite)
WENDLOW_REGISTER(ExperimentPrerequisite)

bool ActivatedTemplatePrerequisite::Check() const {
    if (name.empty())
        return WarnFieldNotSet("name");
    // With `activated` false this holds for any template name other than the configured one.
    return (UserEventManager::instance().GetActivatedTemplateName() == name) == activated;
}

bool EventNamePrerequisite::Check() const {
    const UserEventManager& events = UserEventManager::instance();
    // The template name counts only while there is an eligible event, so a name alone can't make
    // this hold.
    return events.HasEligibleEvent() && events.GetEligibleTemplateName() == eventName;
}

bool HasEligibleEventPrerequisite::Check() const {
    return UserEventManager::instance().HasEligibleEvent() == has;
}

bool HasEligibleScheduledEventPrerequisite::Check() const {
    return UserEventManager::instance().HasUpcomingEvent() == has;
}

bool EventEndsSoonPrerequisite::Check() const {
    return IdleManager::EndsSoon() == value;
}

bool ExperimentParticipantPrerequisite::Check() const {
    if (experimentName.empty())
        return WarnFieldNotSet("experimentName");
    return ExperimentManager::instance().IsExperimentActiveForUser(experimentName);
}

bool ExperimentParticipantPrerequisite::Force(bool valid) {
    // Check asks only whether the experiment is active, not for which variant, so a fixed test
    // name will do here.
    ExperimentManager::instance().SetExperiment(experimentName, valid ? "ExperimentParticipantPrerequisiteTest" : "",
                                                true);
    return true;
}

bool ExperimentPrerequisite::Check() const {
    if (experimentName.empty())
        return WarnFieldNotSet("experimentName");
    if (variantName.empty())
        return WarnFieldNotSet("variantName");
    return ExperimentManager::instance().GetActiveVariantName(experimentName) == variantName;
}

bool ExperimentPrerequisite::Force(bool valid) {
    ExperimentManager& experiments = ExperimentManager::instance();
    const std::vector<std::string> names = experiments.GetVariantNames(experimentName);
    // Any variant but the configured one makes Check fail. Of "A" and "B" with "A" configured,
    // invalidating picks "B"; with "A" alone nothing is found and the experiment stays as it is.
    const auto other = std::ranges::find_if(names, [this](const auto& name) { return name != variantName; });
    if (!valid && other == names.end())
        return false;
    // The iterator is read only when invalidating, and the test above has then ruled out the end
    // of the list. When validating it may well be the end.
    experiments.SetExperiment(experimentName, valid ? variantName : *other, true);
    return true;
}

}  // namespace wendlow
