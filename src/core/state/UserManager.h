#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "core/GameMode.h"
#include "core/managers/BaseManager.h"
#include "engine/base/OrderedMap.h"

namespace wendlow {

class GameLogModel;
class IReward;
class RealMoneyCacheModel;
class SmartShopItemModel;
class UserConfig;
class UserModel;
class UserReadOnlyModel;

// The way to the player's state: the main game's, the live event's, and what only the backend writes. Over the state's
// general maps it offers counters, flags, timers and tags by name. Without a player state getters give 0, false or
// nothing, and setters warn. All but the timers ask for a save when they change.
class UserManager : public BaseManager<UserManager> {
public:
    using SmartShopItemModels = OrderedMap<std::string, std::shared_ptr<SmartShopItemModel>>;  // by name

    const UserConfig* config = nullptr;

    UserManager();
    ~UserManager() override;
    Routine PreInitialize();
    Routine Initialize();
    const UserConfig* GetConfig() const;

    // The state of the mode; in live events that of the event being played, or of the one that could be.
    UserModel* GetUser(GameMode gameMode = GameMode::None) const;
    UserModel* GetDefaultGameModeUser() const;
    bool HasUser() const { return m_user != nullptr; }
    void SetUser(std::unique_ptr<UserModel> user);
    const UserReadOnlyModel* GetUserReadOnly() const { return m_userReadOnly.get(); }
    void SetUserReadOnly(std::unique_ptr<UserReadOnlyModel> user);
    bool IsCheater() const;
    bool IsChatBanned() const;
    int64_t GetChatBanEndTimeStamp() const;  // -1 when nothing is known

    int GetCounter(std::string_view key, GameMode gameMode = GameMode::None, int defaultValue = 0) const;
    bool SetCounter(std::string_view key, int value, GameMode gameMode = GameMode::None);
    int IncrementCounter(std::string_view key, GameMode gameMode = GameMode::None);
    bool GetFlag(std::string_view key, GameMode gameMode = GameMode::None, bool defaultValue = false) const;
    bool SetFlag(std::string_view key, bool value, GameMode gameMode = GameMode::None);
    void PruneFlag(std::string_view key, GameMode gameMode = GameMode::None);
    int64_t GetTimer(std::string_view key, GameMode gameMode = GameMode::None, int64_t defaultValue = 0) const;
    bool SetTimer(std::string_view key, int64_t value, GameMode gameMode = GameMode::None);
    std::string GetTag(std::string_view key, GameMode gameMode = GameMode::None,
                       std::string_view defaultValue = {}) const;
    void SetTag(std::string_view key, std::string_view value, GameMode gameMode = GameMode::None);

    // Oldest first. Null without a player state.
    std::vector<GameLogModel>* GetGameLogsByType(std::string_view logType, GameMode gameMode = GameMode::None) const;
    void AddGameLog(std::string_view logType, GameLogModel entry, GameMode gameMode = GameMode::None);
    // Those of the main game.
    void PruneGameLogs(std::string_view logType, int maximum);
    void AddPremiumGameLog(double delta);
    void AddEventGameLog(std::string_view eventName, std::string_view message);

    // The offers of the smart shop in the mode being played.
    SmartShopItemModels* GetSmartShopItemModelsByName(std::string_view category, bool createIfEmpty) const;
    SmartShopItemModel* GetSmartShopItemModel(std::string_view category, std::string_view itemName) const;
    void TryUpdateSmartShopItemModels(std::string_view category, std::shared_ptr<SmartShopItemModel> model,
                                      bool createIfEmpty);
    void RemoveSmartShopItemModel(std::string_view category, std::string_view itemName);
    void ResetSmartShopCategory(std::string_view category);

    // Purchases for real money, always of the main game.
    std::string GetPendingPurchaseProductId() const;
    void SetPendingPurchaseProductId(std::string_view productId);
    bool TryAddRealMoneyCache(int realMoneyCost, std::string_view iapName, std::string_view shopItemName,
                              std::vector<std::shared_ptr<IReward>> rewards);
    void PruneRealMoneyCacheData();
    void ResetRealMoneyCacheData();
    // Newest first.
    std::vector<const RealMoneyCacheModel*> GetRealMoneyCachesWithinTimePeriod(int period) const;

    // Snapshots for the debug tools, in development mode alone.
    void SetCachedUserData(GameMode gameMode);
    std::unique_ptr<UserModel> GetCachedUserData(GameMode gameMode) const;
    void LoadCachedUserData(GameMode gameMode);
    void ClearCachedUserData(GameMode gameMode);
    int64_t GetCachedUserDataTimeStamp(GameMode gameMode) const;

private:
    std::unique_ptr<UserModel> m_user;
    std::unique_ptr<UserReadOnlyModel> m_userReadOnly;
};

}  // namespace wendlow
