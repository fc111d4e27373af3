/*
 * Draws prizes from gacha boxes, charges for them and records the progress in the user model of
 * the game mode each box was loaded for. PreInitialize has to fill the registries first, because
 * lookups by name or reward go through them. PullGachaBox carries a pull from price through draw,
 * grant and completion to saving and display. What is left in a box follows from its recorded
 * pulls and the limits of its rewards, and both draw and price depend on it. Video pulls end in
 * PullGachaBox too, while prizes won elsewhere are only entered into the model.
 */
#include "collection/GachaBoxManager.h"

#include <fmt/format.h>

#include <algorithm>
#include <limits>

#include "backend/analytics/AnalyticsEvents.h"
#include "backend/analytics/AnalyticsHelper.h"
#include "collection/GachaBoxConfig.h"
#include "collection/GachaBoxModel.h"
#include "core/configuration/ConfigManager.h"
#include "core/managers/SingletonInstance.h"
#include "core/session/SessionManager.h"
#include "core/startup/GameManager.h"
#include "core/state/UserManager.h"
#include "core/state/UserModel.h"
#include "core/time/TimeHelper.h"
#include "core/time/TimeManager.h"
#include "economy/resources/ResourceCost.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "events/UserEventConfigs.h"
#include "events/UserEventManager.h"
#include "progression/prerequisites/PrerequisiteHelper.h"
#include "progression/statistics/StatisticManager.h"
#include "rewards/RewardHelper.h"
#include "rewards/kinds/QuantityRewards.h"
#include "rewards/kinds/WorkerCardRewards.h"
#include "rewards/views/RewardsConfirmDialog.h"
#include "shop/ads/AdPlatformManager.h"
#include "shop/ads/RewardVideoManager.h"
#include "shop/store/SubscriptionManager.h"
#include "ui/shell/DialogHelper.h"

namespace wendlow {

WENDLOW_SINGLETON(GachaBoxManager)

namespace {

// As a number of pulls it lets the count in the box decide, since std::min then picks the other
// value. As a cooldown it reads as not ready.
constexpr int NO_BOUND = std::numeric_limits<int>::max();

// GameMode::None stands for the mode being played now.
GameMode GetActualMode(GameMode gameMode) {
    return gameMode == GameMode::None ? GameManager::instance().gameMode : gameMode;
}

void Warn(std::string_view problem) {
    Log::Warning(fmt::format("GachaBoxManager: {}", problem));
}

bool HasIdentifier(const GachaBoxItemConfig* item, std::string_view identifier) {
    const auto* reward = item ? dynamic_cast<const IGachaBoxReward*>(item->reward.get()) : nullptr;
    return reward && reward->GetIdentifier() == identifier;
}

// How much of the thing one application gives, where that counts against its limit.
int GetCountPerPull(const ILimitedReward* reward) {
    // Card and item rewards carry a quantity; other limited rewards are taken to use up one unit
    // of their limit per pull.
    if (const auto* cards = dynamic_cast<const WorkerCardReward*>(reward))
        return cards->count;
    const auto* item = dynamic_cast<const ItemReward*>(reward);
    return item ? item->count : 1;
}

}  // namespace

// --- Life cycle and configuration ---

Routine GachaBoxManager::PreInitialize() {
    // The registries are emptied first, so a second run does not meet its own boxes as duplicates.
    m_gachaBoxesConfigByGameMode.clear();
    m_gachaBoxConfigsByName.clear();
    m_gachaBoxConfigs.clear();
    // The default boxes come before those of an event, so where both use a name, the default box
    // keeps it in the lookup by name.
    LoadConfig(ConfigManager::instance().GetConfig<GachaBoxesConfig>("config"), GameMode::Default);
    const UserEventTemplateConfig* event = UserEventManager::instance().GetActivatedTemplate();
    if (GameManager::instance().gameMode == GameMode::UserEvent && event)
        LoadConfig(event->GetGachaBoxesConfig(), GameMode::UserEvent);
    co_await NextFrame();
    SetDirty();
    co_await NextFrame();
}

Routine GachaBoxManager::Initialize() {
    if (BeginInitialize())
        co_await NextFrame();
}

void GachaBoxManager::LoadConfig(GachaBoxesConfig* config, GameMode gameMode) {
    if (!config)
        return Log::Warning("Unable to load config, unsupported game mode");
    m_gachaBoxesConfigByGameMode[gameMode] = config;
    // Has to come before the loop, which then registers the boxes from separate files together
    // with the inline ones.
    AddBoxFiles(*config, gameMode);
    for (const auto& box : config->gachaBoxes) {
        if (!box)
            continue;
        // The map holds plain pointers; the shared pointers in m_gachaBoxConfigs and in the
        // configuration keep the boxes alive. The game mode set here decides later which user's
        // model the box uses.
        if (m_gachaBoxConfigsByName.try_emplace(box->name, box.get()).second)
            box->gameMode = gameMode;
        else
            Log::Warning(fmt::format("Cannot add gacha box {}, duplicated gacha box name found", box->name));
        m_gachaBoxConfigs.push_back(box);
    }
}

// Configurations are kept, so after a reset the boxes are there already.
void GachaBoxManager::AddBoxFiles(GachaBoxesConfig& config, GameMode gameMode) const {
    const std::string folder =
        fmt::format("{}/{}", gameMode == GameMode::Default ? "config" : UserEventTemplateConfig::CONFIG_PATH,
                    UserEventTemplateConfig::GACHA_BOXES_PATH);
    for (const std::string& file : config.gachaBoxFiles) {
        GachaBoxConfig* box =
            file.empty() ? nullptr : ConfigManager::instance().GetConfig<GachaBoxConfig>(folder, file);
        // Sharing ownership with an empty pointer gives a shared_ptr that never deletes the box,
        // which the ConfigManager hands out as a plain pointer. A name already listed is refused
        // by TryAddGachaBox, and that result is deliberately of no interest here.
        if (box)  // lives as long as the program
            config.TryAddGachaBox(std::shared_ptr<GachaBoxConfig>(std::shared_ptr<void>(), box));
    }
}

const GachaBoxesConfig* GachaBoxManager::GetConfig(GameMode gameMode) const {
    return m_gachaBoxesConfigByGameMode.Get(GetActualMode(gameMode));
}

// A configuration with neither inline boxes nor box files counts as disabled, whatever its
// conditions say.
bool GachaBoxManager::IsEnabled(GameMode gameMode) const {
    const GachaBoxesConfig* config = GetConfig(gameMode);
    return config && !(config->gachaBoxes.empty() && config->gachaBoxFiles.empty()) &&
           PrerequisiteHelper::CheckPrerequisites(config->prereqs);
}

const std::vector<std::shared_ptr<GachaBoxConfig>>* GachaBoxManager::GetGachaBoxConfigs(GameMode gameMode) const {
    const GachaBoxesConfig* config = GetConfig(gameMode);
    return config ? &config->gachaBoxes : nullptr;
}

// An index outside the list gives null, as does a mode without configuration. The list may hold
// null entries too, so test the result in any case.
GachaBoxConfig* GachaBoxManager::GetGachaBoxConfig(int index, GameMode gameMode) const {
    const auto* boxes = GetGachaBoxConfigs(gameMode);
    return boxes && index >= 0 && index < static_cast<int>(boxes->size()) ? (*boxes)[index].get() : nullptr;
}

GachaBoxConfig* GachaBoxManager::GetGachaBoxConfig(std::string_view name) const {
    return m_gachaBoxConfigsByName.Get(name);
}

std::string GachaBoxManager::GetGachaBoxName(int index, GameMode gameMode) const {
    const GachaBoxConfig* box = GetGachaBoxConfig(index, gameMode);
    return box ? box->name : std::string();
}

// Disabled boxes are searched as well; a caller to whom that matters has to ask IsEnabled itself.
GachaBoxConfig* GachaBoxManager::GachaBoxConfigWithCompletedReward(const IGachaBoxReward* reward) const {
    if (reward)
        for (const auto& box : m_gachaBoxConfigs)
            if (HasIdentifier(box->completionItem.get(), reward->GetIdentifier()))
                return box.get();
    return nullptr;
}

// Only enabled boxes are considered, and the first with a matching item wins. Both pointers are
// null if there is none, so testing the box is enough.
std::pair<GachaBoxConfig*, GachaBoxItemConfig*> GachaBoxManager::GetGachaBoxAndItemConfigWithReward(
    const IGachaBoxReward* reward) const {
    if (reward)
        for (const auto& box : m_gachaBoxConfigs)
            if (box->IsEnabled())
                if (GachaBoxItemConfig* item = box->GetBoxItemConfigByRewardIdentifier(reward))
                    return {box.get(), item};
    return {};
}

// --- What is in the boxes ---

OrderedMap<std::string, GachaBoxModel>* GachaBoxManager::GetGachaBoxes(GameMode gameMode) const {
    UserModel* user = UserManager::instance().GetUser(gameMode);
    return user ? &user->gachaBoxes : nullptr;
}

// Uses the mode the box was loaded for, not the one being played. Null means an unknown name or no
// user for that mode.
GachaBoxModel* GachaBoxManager::GetGachaBox(std::string_view boxName) const {
    const GachaBoxConfig* box = GetGachaBoxConfig(boxName);
    auto* models = box ? GetGachaBoxes(box->gameMode) : nullptr;
    return models ? &(*models)[box->name] : nullptr;
}

bool GachaBoxManager::IsGachaBoxCompleted(std::string_view boxName) const {
    const GachaBoxModel* model = GetGachaBox(boxName);
    return model && model->completed;
}

bool GachaBoxManager::SetGachaBoxCompleted(std::string_view boxName, bool completed) {
    GachaBoxModel* model = GetGachaBox(boxName);
    if (model)
        model->completed = completed;
    return model != nullptr;
}

int GachaBoxManager::GetConsecutiveCommonPulls(std::string_view boxName) const {
    const GachaBoxModel* model = GetGachaBox(boxName);
    return model ? model->consecutiveCommonPulls : 0;
}

int GachaBoxManager::GetTotalPulls(std::string_view boxName) const {
    const GachaBoxConfig* box = GetGachaBoxConfig(boxName);
    return box ? box->GetTotalBoxPulls() : 0;
}

int GachaBoxManager::GetPullsLeft(std::string_view boxName) const {
    const GachaBoxConfig* box = GetGachaBoxConfig(boxName);
    const GachaBoxModel* model = GetGachaBox(boxName);
    int left = 0;
    if (box)
        for (const auto& item : box->boxItems)
            left += GetPullsLeftForBoxItem(item.get(), model);
    return left;
}

// The smaller of what the box still holds and what the player still has room for. With a count of
// 10 and 4 pulled, 6 remain; if the reward has a limit of 20, the player owns 15 and each pull
// gives 2, there is room for 2 pulls, so the answer is 2.
int GachaBoxManager::GetPullsLeftForBoxItem(const GachaBoxItemConfig* item, const GachaBoxModel* model) const {
    if (!item || !model)
        return 0;
    // A negative count is raised to 0, since std::clamp needs a lower bound that is not above the
    // upper one.
    const int count = std::max(item->count, 0);
    const int inBox = std::clamp(count - model->GetGachaBoxItemPullCount(item->name), 0, count);
    const int room = GetPullsToMaxGachaBoxItemReward(dynamic_cast<const ILimitedReward*>(item->reward.get()));
    return std::min(inBox, std::max(room, 0));  // the player may have too many already
}

int GachaBoxManager::GetPullsLeftForBoxItem(const GachaBoxItemConfig* item, std::string_view boxName) const {
    return GetPullsLeftForBoxItem(item, GetGachaBox(boxName));
}

int GachaBoxManager::GetPullsToMaxGachaBoxItemReward(const ILimitedReward* reward) {
    if (!reward)
        return NO_BOUND;
    const int room = reward->GetLimit() - reward->GetCurrentCount();
    const int perPull = GetCountPerPull(reward);
    // Rounds down, so a pull that would overshoot the limit is not offered: room for 5 at 2 each
    // makes 2 pulls. Room below 1 is passed on as it is, possibly negative, and a quantity below 1
    // must not become the divisor.
    return room < 1 || perPull < 1 ? room : room / perPull;
}

bool GachaBoxManager::MaxOutPulls(std::string_view boxName) {
    GachaBoxModel* model = GetGachaBox(boxName);
    // A model is found only for a known box, so the configuration needs no test of its own here.
    // Only the counts are raised; no prize is granted and the completed flag stays as it was.
    if (model)
        for (const auto& item : GetGachaBoxConfig(boxName)->boxItems)
            if (item)
                model->SetGachaBoxItemPullCount(item->name, item->count);
    return model != nullptr;
}

bool GachaBoxManager::ClearPulls(std::string_view boxName) {
    GachaBoxModel* model = GetGachaBox(boxName);
    // Leaves the completed flag and the streak of common pulls alone, so a completed box stays
    // completed.
    if (model)
        model->pulledItems.clear();
    return model != nullptr;
}

// --- Prices ---

std::shared_ptr<ICost> GachaBoxManager::GetSingleCostForPullAmount(const GachaBoxConfig* box, int pulls) const {
    if (!box)
        return nullptr;
    if (pulls >= 1)
        return box->GetSinglePullResourceCost(pulls);
    std::shared_ptr<ICost> best;
    // For "as many as can be paid", takes the tier whose single cost can be bought most often. On
    // a tie the later tier wins, because of the >=.
    for (const auto& tier : box->pullCosts)
        if (tier && tier->singleCost &&
            (!best || tier->singleCost->GetPurchasableCount() >= best->GetPurchasableCount()))
            best = tier->singleCost;
    return best;
}

std::shared_ptr<ICost> GachaBoxManager::GetTotalCostForPullAmount(const GachaBoxConfig* box, int pulls) const {
    if (!box)
        return nullptr;
    // This cannot recurse without end: GetPurchaseablePullAmount calls back with amounts of at
    // least 1 only.
    if (pulls < 1)
        pulls = GetPurchaseablePullAmount(box);
    // Only a ResourceCost has an amount to multiply and add to; for another kind of cost the
    // result is null, which PullGachaBox refuses for a paid pull.
    const auto single = std::dynamic_pointer_cast<ResourceCost>(GetSingleCostForPullAmount(box, pulls));
    if (!single)
        return nullptr;
    double surcharge = 0;
    if (const GachaBoxModel* model = GetGachaBox(box->name)) {
        const int done = model->GetTotalPullAmount();
        // Surcharges go by the pull's number in this filling, starting after those already made
        // and ending at the box's total. With 3 done, 2 requested, a single cost of 100 and an
        // increase of 10 from pull 5 on, pull 4 adds nothing and pull 5 adds 10, so the price is
        // 210.
        const int last = std::min(done + pulls, box->GetTotalBoxPulls());
        for (int pull = done + 1; pull <= last; ++pull)
            surcharge += box->GetPullCostIncreaseAmount(pull);
    }
    return std::make_shared<ResourceCost>(single->resourceName, surcharge + single->GetAmount() * pulls);
}

int GachaBoxManager::GetPurchaseablePullAmount(const GachaBoxConfig* box) const {
    // From the largest amount down: it may cost less than somewhat fewer.
    int pulls = box ? GetPullsLeft(box->name) : 0;
    // With tiers of 100 for one and 50 for ten, ten pulls cost 500 but nine cost 900. A player
    // with 500 gets ten, which a search upwards would miss after failing at six.
    for (; pulls > 0; --pulls)
        if (const std::shared_ptr<ICost> price = GetTotalCostForPullAmount(box, pulls); price && price->Check(1))
            break;
    return pulls;
}

// --- Pulls ---

int GachaBoxManager::PullGachaBox(GachaBoxConfig* box, int requestedPulls, bool isFree, bool nonCommonPull) {
    const auto refuse = [](std::string_view problem) {
        Warn(problem);
        return 0;
    };
    if (!box)
        return refuse("Unable to pull gacha box, box config is null.");
    if (box->boxItems.empty())
        return refuse("Unable to pull gacha box, no box items are defined.");
    if (requestedPulls < 1)
        return refuse("Unable to pull gacha box, requested pulls is <= 0.");
    GachaBoxModel* model = GetGachaBox(box->name);
    if (!model)
        return refuse(fmt::format("Unable to pull gacha box, box model is null in {} mode.", EnumName(box->gameMode)));
    // Tested for the amount asked for, before capping, so a request the player cannot pay in full
    // is refused even if fewer pulls are left.
    const std::shared_ptr<ICost> requestedPrice = isFree ? nullptr : GetTotalCostForPullAmount(box, requestedPulls);
    if (!isFree && (!requestedPrice || !requestedPrice->Check(1)))
        return refuse("Unable to cover pull costs.");

    const int left = GetPullsLeft(box->name);
    const int pulls = std::min(requestedPulls, left);
    if (pulls < requestedPulls)
        Warn(fmt::format("requested {} pulls, but only {} pulls left. Capping.", requestedPulls, left));

    EconomyAnalyticsEvent event;  // remembers what the player has before
    event.type = GetAnalyticsType(*box);
    event.context = box->analyticName;
    // The summary gives the pulls made, how far the box is emptied after them, and its size. With
    // a total of 20, 8 left and 3 pulled it reads 3, 15 and 20. It needs the number left from
    // before the draw.
    const int total = box->GetTotalBoxPulls();
    event.summary = fmt::format("{}; {}; {}; {}; {}; {}", box->name, EnumName(box->gameMode), pulls,
                                total - (left - pulls), total, nonCommonPull ? "True" : "False");
    if (GameManager::instance().gameMode == GameMode::UserEvent && UserEventManager::instance().HasActivatedEvent())
        event.summary = UserEventManager::instance().GetActivatedScheduleName() + " - " + event.summary;

    if (!isFree && pulls >= 1) {
        // Priced anew for the capped amount, which may fall into a dearer tier than the one tested
        // above. Payment can therefore still fail, and it has to succeed before anything is drawn
        // or granted.
        const std::shared_ptr<ICost> price = GetTotalCostForPullAmount(box, pulls);
        if (!price || !price->TryDeduct(1))
            return refuse("Unable to cover pull costs.");
    }
    // Draw takes the streak forward in the model, and GrantDrawn then records the pulls and
    // applies the rewards.
    Rewards rewards = GrantDrawn(*box, *model, Draw(*box, *model, pulls, nonCommonPull));
    StatisticManager::instance().UpdateGachaBoxStatistics(box);  // before an emptied box is filled again
    // Counted again after granting, because the new rewards use up room under their limits and can
    // empty the box sooner than the number of pulls suggests.
    const std::shared_ptr<IReward> completion = GetPullsLeft(box->name) < 1 ? Complete(*box, *model) : nullptr;
    if (completion)
        rewards.push_back(completion);
    // Saved before listeners and dialog run, when payment, prizes and completion are all in the
    // user's state.
    SessionManager::instance().SaveUser();
    AnalyticsHelper::TrackEvent(event);
    gachaBoxPulledCallbacks.Raise();

    ShowPrizes(*box, rewards);
    SetDirty();
    return pulls;
}

// Purely display: the rewards have been applied by now, so leaving early for want of a template
// costs the player nothing.
void GachaBoxManager::ShowPrizes(const GachaBoxConfig& box, const Rewards& rewards) {
    SceneObject* chest = rewards.empty() ? nullptr : box.GetTemplate();
    if (!chest)
        return;
    auto options = std::make_shared<RewardsConfirmDialog::Options>();
    options->rewards = RewardHelper::GetAppliedRewards(rewards);
    options->chestTemplate = chest;
    DialogHelper::DisplayRewardConfirmDialog(std::move(options), true);
}

// Covers a box that runs dry because its remaining rewards reached their limits by other means. At
// least one recorded pull is required, so an untouched box is not completed this way. Returns true
// only if the completion prize was given.
bool GachaBoxManager::TryCompleteWithoutPull(GachaBoxConfig* box) {
    GachaBoxModel* model = box && box->completionItem ? GetGachaBox(box->name) : nullptr;
    if (!model || model->completed || model->GetTotalPullAmount() < 1 || GetPullsLeft(box->name) >= 1)
        return false;
    const std::shared_ptr<IReward> completion = Complete(*box, *model);
    if (!completion)
        return false;
    SessionManager::instance().SaveUser();
    ShowPrizes(*box, {completion});
    return true;
}

GachaBoxManager::Drawn GachaBoxManager::Draw(const GachaBoxConfig& box, GachaBoxModel& model, int pulls,
                                             bool nonCommonPull) const {
    struct Entry {
        const GachaBoxItemConfig* item;
        int remaining;
    };
    // A working copy of what can be drawn. The model's pull counts do not change while drawing, so
    // remaining and left do the counting; left must stay the sum of all remaining values.
    std::vector<Entry> urn;
    int left = 0;
    for (const auto& item : box.boxItems)
        if (const int remaining = GetPullsLeftForBoxItem(item.get(), &model); remaining >= 1) {
            urn.push_back({item.get(), remaining});
            left += remaining;
        }

    Drawn drawn;
    for (int i = 0; i < pulls && left > 0; ++i) {
        std::vector<Entry*> candidates;
        // With forceNonCommonPull at 3, three Common draws in a row make the fourth a forced one.
        // The streak lives in the model, so it carries over from one call to the next.
        if (nonCommonPull || (box.forceNonCommonPull > 0 && model.consecutiveCommonPulls >= box.forceNonCommonPull))
            for (Entry& entry : urn)
                if (entry.remaining >= 1 && entry.item->rarity != GachaBoxItemRarity::Common)
                    candidates.push_back(&entry);
        Entry* winner = nullptr;
        if (!candidates.empty()) {
            // Among forced candidates each item has the same chance, however many of it remain.
            winner = candidates[Random::Range(0, static_cast<int>(candidates.size()))];
        } else {
            // Weighted by what remains: with 3, 1 and 2 left, rolls 0 to 2 take the first entry, 3
            // the second, 4 and 5 the third. A used-up entry subtracts 0 and so cannot win. As
            // roll is below left, some entry always brings it under zero.
            int roll = Random::Range(0, left);
            winner = &*std::ranges::find_if(urn, [&](const Entry& entry) { return (roll -= entry.remaining) < 0; });
        }
        --winner->remaining;
        --left;
        CountStreak(model, *winner->item);
        // Gathered by name, which GrantDrawn uses to find the item again, so names must be unique
        // within a box.
        ++drawn[winner->item->name];
    }
    return drawn;
}

void GachaBoxManager::CountStreak(GachaBoxModel& model, const GachaBoxItemConfig& item) {
    model.consecutiveCommonPulls = item.rarity == GachaBoxItemRarity::Common ? model.consecutiveCommonPulls + 1 : 0;
}

Rewards GachaBoxManager::GrantDrawn(const GachaBoxConfig& box, GachaBoxModel& model, const Drawn& drawn) const {
    Rewards granted;
    for (const auto& [name, count] : drawn) {
        const GachaBoxItemConfig* item = box.GetBoxItemConfig(name);
        // Recorded before the reward is looked at, so an item without one still uses up its pulls
        // and the box can be emptied.
        model.UpdateGachaBoxItemPullCount(name, count);
        if (!item || !item->reward) {
            Log::Warning(fmt::format("Cannot grant reward; {} reward is not set", name));
            continue;
        }
        // One at a time, for each application may have an outcome of its own.
        for (int i = 0; i < count; ++i) {
            item->reward->Apply();
            std::ranges::copy(RewardHelper::GetAppliedRewards(item->reward), std::back_inserter(granted));
        }
    }
    return granted;
}

std::shared_ptr<IReward> GachaBoxManager::Complete(GachaBoxConfig& box, GachaBoxModel& model) {
    // The order of the tests matters: the completion item has to be known to exist before its
    // reward is read. An empty text means that nothing stands in the way.
    const std::string_view problem = !box.completionItem           ? "completion item is null."
                                     : model.completed             ? "box is already completed."
                                     : !box.completionItem->reward ? "completion reward is null."
                                                                   : "";
    if (!problem.empty()) {
        Warn(fmt::format("Unable to reward completion item for {}, {}", box.name, problem));
        return nullptr;
    }
    const std::shared_ptr<IReward> reward = box.completionItem->reward;
    reward->Apply();
    // Must be set before the counters are updated, since that may reset the model for the next
    // filling; set afterwards, it would mark the refilled box as completed.
    model.completed = true;
    UpdateGachaBoxPurchaseCounters(box);
    return reward;
}

// Until both its limits are reached, the box is filled again.
void GachaBoxManager::UpdateGachaBoxPurchaseCounters(GachaBoxConfig& box) {
    using Limits = ResetPurchasableShopItemConfigHelper;
    box.GetPrerequisites();  // the limit is one of them
    // If the counters do not accept the completion, the box is not refilled and stays completed.
    if (!Limits::TryIncrementPurchaseCounters(&box))
        return;
    // Either limit with something left is enough for a refill. With a purchase limit of 3 and a
    // count of 2 the box is filled again; at 3 only the refill limit can still allow it. Without a
    // purchase limit the first test compares 0 with 0 and fails.
    if (box.GetPurchaseLimitCount() < box.GetPurchaseLimit() ||
        Limits::GetPurchaseRefillCounter(box) < box.completionRefillLimit)
        OnGachaBoxConfigReset(&box);
}

void GachaBoxManager::OnGachaBoxConfigReset(const GachaBoxConfig* box) {
    if (GachaBoxModel* model = box ? GetGachaBox(box->name) : nullptr)
        model->Reset();
}

std::string GachaBoxManager::GetAnalyticsType(const GachaBoxConfig& box) {
    // An analytic name of "Star", the category "Gems" and the Default mode give "Star -
    // ShopItem-Gems - DefaultLootBox"; without a category the middle part is "EventLootBox".
    return fmt::format("{} - {} - {}LootBox", box.analyticName,
                       box.shopCategory.empty() ? "EventLootBox" : "ShopItem-" + box.shopCategory,
                       EnumName(GetActualMode(box.gameMode)));
}

// --- Prizes that came another way ---

void GachaBoxManager::SyncGachaBoxAndDisplayRewardsDialog(const std::shared_ptr<IReward>& reward) {
    const auto* prize = dynamic_cast<const IGachaBoxReward*>(reward.get());
    if (!prize)
        return Log::Warning(
            "Cannot process gacha box reward; gachaBoxReward object does not implement IGachaBoxReward");
    // Completion prizes are looked for first. If one matches, the items of the boxes are not
    // searched, even when its box is disabled and nothing is changed.
    if (GachaBoxConfig* emptied = GachaBoxConfigWithCompletedReward(prize)) {
        if (emptied->IsEnabled()) {
            SetGachaBoxCompleted(emptied->name, true);
            UpdateGachaBoxPurchaseCounters(*emptied);
        }
    } else if (const auto [box, item] = GetGachaBoxAndItemConfigWithReward(prize); box) {
        GachaBoxModel& model = *GetGachaBox(box->name);
        // The prize counts as one ordinary pull, for the streak as well as for the number left.
        CountStreak(model, *item);
        model.UpdateGachaBoxItemPullCount(item->name, 1);
        // Tested after the pull is recorded, as this prize may have been the last. A box already
        // completed must not go through Complete again, so only its timer is set.
        if (model.completed || GetPullsLeft(box->name) >= 1)
            ResetPurchasableShopItemConfigHelper::SetLastPurchaseTimer(*box, Now());
        else
            Complete(*box, model);
    }
    SessionManager::instance().SaveUser();
}

// --- Pulls for a video ---

bool GachaBoxManager::HasFreePullAd(const GachaBoxConfig* box) {
    return box && box->gachaBoxPullAdsCooldown > 0;
}

// Seconds still to wait; 0 or less means ready. With a cooldown of 3600 and a video 600 seconds
// ago, 3000 remain, and the same holds if the timestamp lies 600 seconds ahead. An unknown box is
// treated as not ready.
int64_t GachaBoxManager::GetFreePullAdsCooldown(std::string_view boxName) const {
    const GachaBoxConfig* box = GetGachaBoxConfig(boxName);
    const GachaBoxModel* model = GetGachaBox(boxName);
    if (!box || !model)
        return NO_BOUND;
    // Either way, for the clock may have been set back.
    return std::max(box->gachaBoxPullAdsCooldown, 0) -
           std::abs(TimeHelper::GetTimeElapsedSinceEvent(model->lastFreePullAdViewedTimestamp));
}

bool GachaBoxManager::CanTriggerFreePullAd(const GachaBoxConfig* box) const {
    // HasFreePullAd also rules out a null box, so it has to stand before the tests that read
    // box->name. Server time comes first because the cooldown is reckoned from a timestamp.
    if (!TimeManager::instance().isServerTimeLoaded() || !HasFreePullAd(box) ||
        GetFreePullAdsCooldown(box->name) >= 1 || GetPullsLeft(box->name) < 1 ||
        !AdPlatformManager::IsRewardVideoAvailable())
        return false;
    const std::shared_ptr<ICost> price = GetSingleCostForPullAmount(box, 1);
    // A price has to be configured even when the pull is free; otherwise the player must also be
    // able to pay it.
    return price && (box->adPullIsFree || price->Check(1));
}

// True only when the bonus was processed within this call, as for VIPs. False does not mean
// failure: a video may have been started, with the pull following in its callback.
bool GachaBoxManager::TriggerFreePullAdFlow(GachaBoxConfig* box) {
    if (!box) {
        Warn("Unable to trigger free pull ad flow, gacha box config is null.");
        return false;
    }
    if (GetFreePullAdsCooldown(box->name) >= 1)  // the button may not know yet
        return false;
    RewardVideoManager& videos = RewardVideoManager::instance();
    if (SubscriptionManager::IsVip()) {
        videos.GrantVideoRewards(AD_VIDEO_NAME);
        ProcessFreePullAdBonus(box);
        return true;
    }
    // The callbacks may run much later, so they keep the name and look the box up again instead of
    // holding the pointer. ProcessFreePullAdBonus copes with a box that is gone by then.
    const std::string name = box->name;
    if (!videos.CanDisplayRewardVideo(AD_VIDEO_NAME)) {
        if (videos.IsRewardVideoAllowed(AD_VIDEO_NAME))
            DialogHelper::DisplayNoAdsDialog([name] {
                RewardVideoManager::instance().GrantVideoRewards(AD_VIDEO_NAME);
                instance().ProcessFreePullAdBonus(instance().GetGachaBoxConfig(name));
            });
        return false;
    }
    // Created before the video, so that it holds the player's state from before the pull, and sent
    // only on success. The callback shares ownership because it can outlive this function.
    const auto event = std::make_shared<EconomyAnalyticsEvent>();
    event->context = "FreeGachaPull";
    event->type = "AdReward";
    videos.TryDisplayRewardVideo(
        AD_VIDEO_NAME,
        [name, event](const std::string&, bool success) {
            if (!success)
                return;
            instance().ProcessFreePullAdBonus(instance().GetGachaBoxConfig(name));
            AnalyticsHelper::TrackEvent(*event);
        },
        "Gacha_free_pull_ad", "gacha_free_pull");
    return false;
}

void GachaBoxManager::ProcessFreePullAdBonus(GachaBoxConfig* box) {
    if (!box)
        return Warn("Unable to process free pull ad bonus, gacha box config is null.");
    GachaBoxModel* model = GetGachaBox(box->name);
    if (!model)
        return Warn("Unable to process free pull ad bonus, box model is null.");
    // Set before the pull, so that the save inside PullGachaBox includes the new cooldown and
    // listeners already see it running. The old value is kept in case nothing is pulled.
    const int64_t lastPull = std::exchange(model->lastFreePullAdViewedTimestamp, Now());
    // Unless adPullIsFree is set, the pull is paid for as usual and can be refused. A result of 0
    // puts the old timestamp back, so the player does not lose the cooldown for nothing.
    if (PullGachaBox(box, FREE_PULL_AMOUNT, box->adPullIsFree, true) == 0)
        model->lastFreePullAdViewedTimestamp = lastPull;
}

}  // namespace wendlow
