#pragma once

#include <functional>

#include "engine/ui/OptionalRef.h"
#include "ui/shell/BaseViewBehaviour.h"

namespace wendlow {

class InvestmentConfig;
class WorkerConfig;

// Stand-in: the ring over a building that shows its production.
class InvestmentProductionUI : public BaseViewBehaviour {
public:
    bool allowUpdateInfoText = true;

    Routine ShowWorkerUpgradeInfo(const WorkerConfig*) { return {}; }
    // From where rewards fly up; null without a ring.
    const SceneObject* GetRadialProgressBar() const { return nullptr; }

private:
    WENDLOW_DESCRIBE(InvestmentProductionUI, (BaseViewBehaviour), ())
};

// Holds the ring in a building's view. Stand-in: it stays empty.
class InvestmentProductionFillerContainer : public BaseViewBehaviour {
public:
    Ref<InvestmentProductionUI> productionUIInstance;

    void Populate(InvestmentConfig*, std::function<void()> /* onClick */, bool /* flipScenery */) {}
    void Refresh() {}
    void RefreshInfoText() {}

private:
    WENDLOW_DESCRIBE(InvestmentProductionFillerContainer, (BaseViewBehaviour), (productionUITemplate))

    OptionalRef<InvestmentProductionUI> productionUITemplate;
};

}  // namespace wendlow
