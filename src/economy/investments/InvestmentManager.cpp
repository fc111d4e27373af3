#include "economy/investments/InvestmentManager.h"

namespace wendlow {

// Stand-in: only the steps run.
Routine InvestmentManager::PreInitialize() {
    return {};
}

Routine InvestmentManager::Initialize() {
    BeginInitialize();
    return {};
}

Routine InvestmentManager::Reset(bool initialize) {
    return ContinueReset(initialize);
}

void InvestmentManager::OnCreated() {}

}  // namespace wendlow
