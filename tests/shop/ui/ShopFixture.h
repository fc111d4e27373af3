#pragma once

#include "economy/investments/InvestmentManager.h"
#include "economy/investments/InvestmentModel.h"
#include "economy/resources/ResourceManager.h"
#include "engine/ui/Control.h"
#include "engine/ui/Label.h"
#include "shop/ShopItemKinds.h"
#include "shop/ShopManager.h"
#include "shop/ui/ShopCategoryCell.h"
#include "shop/ui/ShopItemCell.h"
#include "shop/ui/ShopScreen.h"
#include "tests/ui/shell/ShellFixture.h"
#include "ui/navigation/DeepLinkHelper.h"
#include "ui/shell/BaseDialog.h"
#include "ui/shell/DialogHelper.h"
#include "workers/WorkerManager.h"

namespace wendlow {

// The game with a market that has something to sell.
class ShopFixture : public ShellFixture {
protected:
    // A village that runs by itself: before that, time warps are covered.
    static void Automate() {
        InvestmentManager& investments = InvestmentManager::instance();
        for (const char* name : {"HoneyTerrace", "Porter", "SkyHarbour"}) {
            investments.SetInvestmentLevel(name, 30);
            for (const std::string& worker : investments.GetWorkersForAutomation(name))
                WorkerManager::instance().SetWorkerLevel(worker, 5);
            Give("Points", 1e15);
            ASSERT_TRUE(investments.UnlockAutomation(name)) << name;
        }
    }
    void CloseDialogs() {
        for (int i = 0; i < 20; ++i) {
            Views().CloseAllDialogs();
            Run(20);
        }
    }
    void OpenMarket(const std::string& category = {}) {
        DeepLinkHelper::LoadShopScreen(category);
        for (int i = 0; i < 300 && !Views().IsActiveScreen("ShopScreen"); ++i)
            Run();
        ASSERT_TRUE(Views().IsActiveScreen("ShopScreen"));
        Run(60);
    }
    static ShopItemCell* FindCell(std::string_view itemName) {
        for (ShopItemCell* cell : Views().activeScreen()->GetObject().GetComponentsInChildren<ShopItemCell>())
            if (cell->data && cell->data->GetName() == itemName)
                return cell;
        return nullptr;
    }
    void TapInDialog(std::string_view name) { Tap(*Views().activeDialog()->root().FindDescendant(name)); }
    static void Give(const char* resource, double amount) {
        ResourceManager::instance().SetResourceAmount(resource, amount);
    }
    static double Amount(const char* resource) { return ResourceManager::instance().GetResourceAmount(resource); }
};

}  // namespace wendlow
