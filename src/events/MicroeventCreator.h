#pragma once

#include <memory>

#include "events/Microevent.h"

namespace wendlow {

class ConfigManager;

// Builds micro-events from the files of their templates.
class MicroeventCreator {
public:
    explicit MicroeventCreator(ConfigManager& configManager) : m_configManager(configManager) {}

    // Null when something is missing.
    std::unique_ptr<Microevent> Get(const MicroeventTemplateConfig* templateConfig,
                                    const MicroeventScheduleConfig* schedule) const;
    // Whether all that it counts could be read.
    bool IsWhole(const MicroeventTemplateConfig& templateConfig) const;
    const Microevent::Milestones* GetMilestones(const MicroeventTemplateConfig& templateConfig) const;
    // What places on its leaderboard win.
    const Microevent::Tiers* GetTiers(const MicroeventTemplateConfig& templateConfig) const;

private:
    ConfigManager& m_configManager;
};

// Keeps with the village what the trackers of a micro-event have counted.
class MicroeventPersistent {
public:
    static void Save(const Microevent& microevent);
    static void Load(Microevent& microevent);

private:
    static std::string GetKey(const MicroeventScheduleConfig& schedule, std::string_view trackerName);
};

}  // namespace wendlow
