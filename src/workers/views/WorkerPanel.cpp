#include "workers/views/WorkerPanel.h"

#include <algorithm>

#include "content/localization/LocalizationManager.h"
#include "content/names/SpriteManager.h"
#include "core/startup/GameManager.h"
#include "core/utilities/StringUtil.h"
#include "economy/investments/InvestmentManager.h"
#include "economy/investments/InvestmentsConfig.h"
#include "economy/resources/ResourceManager.h"
#include "engine/graphics/SpriteAtlas.h"
#include "engine/reflection/Register.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "events/UserEventConfigs.h"
#include "events/UserEventManager.h"
#include "ui/widgets/AnimationHelpers.h"
#include "ui/widgets/ProgressBarBehaviour.h"
#include "ui/widgets/PulseAnimations.h"
#include "workers/WorkerManager.h"
#include "workers/WorkersConfig.h"

namespace wendlow {

WENDLOW_REGISTER(WorkerPanel)

std::string WorkerPanel::FormatMultiplier(double multiplier) {
    constexpr double FIRST_WITHOUT_DECIMALS = 1000;
    return multiplier < FIRST_WITHOUT_DECIMALS ? StringUtil::FormatDouble(multiplier)
                                               : StringUtil::Abbreviate(multiplier);
}

void WorkerPanel::OnCreated() {
    connections += WorkerManager::workerCardModifiedEvent.Subscribe([this](const std::string& worker, int) {
        if (workerConfig && workerConfig->name == worker)
            RefreshProgressBar(true);
    });
    connections += WorkerManager::workerLevelUpEvent.Subscribe([this](const std::string& worker, int) {
        if (workerConfig && (workerConfig->name == worker || GetWorkerWithLevel().name == worker))
            Refresh();
    });
    connections += ResourceManager::resourceAmountModifiedEvent.Subscribe([this](const std::string& resource, double) {
        if (resource == "Workers")
            RefreshLevelUpIcon();
    });
    RegisterForWorkerSkinUpdates();
}

void WorkerPanel::RegisterForWorkerSkinUpdates() {
    m_skinConnection = WorkerManager::workerSkinModifiedEvent.Subscribe(
        [this](const std::string& worker, const std::string& skin) { OnWorkerSkinChanged(worker, skin); });
}

void WorkerPanel::OnWorkerSkinChanged(std::string_view workerName, std::string_view skinName) {
    if (!workerConfig)
        return;
    const bool isSkin = WorkerManager::WorkerConfigIsSkin(workerConfig);
    if (GetBaseWorker().name == workerName || (!isSkin && workerConfig->name == skinName))
        Populate(WorkerManager::instance().GetWorkerConfig(workerName), true, m_showLevelUpArrow);
}

const WorkerConfig& WorkerPanel::GetBaseWorker() const {
    const WorkerConfig* base = WorkerManager::WorkerConfigIsSkin(workerConfig)
                                   ? WorkerManager::instance().GetBaseWorkerConfigForSkin(workerConfig->name)
                                   : nullptr;
    return base ? *base : *workerConfig;
}

const WorkerConfig& WorkerPanel::GetWorkerWithLevel() const {
    return m_useBaseWorkerForDisplayedLevel ? GetBaseWorker() : *workerConfig;
}

// --- Who it is ---

void WorkerPanel::Populate(WorkerConfig* newWorkerConfig, bool useSkinIfAvailable, bool showLevelUpArrow) {
    if (!newWorkerConfig) {
        Refresh();
        return;
    }
    WorkerConfig* skin =
        useSkinIfAvailable ? WorkerManager::instance().GetActiveSkinConfigForWorker(newWorkerConfig->name) : nullptr;
    workerConfig = skin ? skin : newWorkerConfig;
    m_showLevelUpArrow = showLevelUpArrow;
    m_lockedColor = Color{0, 0, 0, static_cast<uint8_t>(WorkerManager::instance().GetLockedWorkerTintAlpha() * 255)};

    const std::string_view framePrefix =
        WorkerManager::WorkerConfigIsSkin(workerConfig) ? "WorkerSkinRarityIcon_" : "WorkerRarityIcon_";
    const GameMode gameMode = workerConfig->gameMode == GameMode::None ? GetCurrentGameMode() : workerConfig->gameMode;
    const Sprite* frame =
        SpriteManager::instance().LoadPrefixedSprite(framePrefix, EnumName(workerConfig->rarity), false, gameMode);
    SetSprite(rarityBackgroundImage, frame);
    if (rarityBackgroundImage)  // else it has the shape of whatever lies behind the face
        SetSprite(fade, frame);
    SetColor(rarityColorImage, workerConfig->GetRarityColor());
    SetText(rarityText, workerConfig->LocalizeRarity(!rarityColorImage));
    if (const Sprite* icon = workerConfig->LoadIcon(workerConfig->gameMode))
        SetSprite(iconImage, icon);
    SetText(nameText, workerConfig->LocalizeName());
    PopulateRarity();
    PopulateInvestment();
    SetActive(amountPanel, false);
    SetNewImageVisible(false);
    Refresh();
}

void WorkerPanel::PopulateRarity() {
    const struct {
        WorkerRarity rarity;
        const OptionalRef<SceneObject>& effect;
        const OptionalRef<Image>& light;
    } effects[] = {{WorkerRarity::Common, commonPfx, commonLight},
                   {WorkerRarity::Rare, rarePfx, rareLight},
                   {WorkerRarity::Epic, epicPfx, epicLight},
                   {WorkerRarity::Legendary, legendaryPfx, legendaryLight}};
    for (const auto& [rarity, effect, light] : effects) {
        const bool isShown = workerConfig->rarity == rarity;
        SetActive(effect, isShown);
        if (isShown && effect && rarityBackgroundImage)  // it shines over a copy of the frame
            SetSprite(effect->GetComponent<Image>(), rarityBackgroundImage->GetSprite());
        if (isShown && light)
            Flash(*light);
    }
}

void WorkerPanel::PopulateInvestment() {
    const std::string investmentName = WorkerManager::instance().GetAssignedInvestmentName(workerConfig->name);
    const InvestmentConfig* investment =
        investmentName.empty() ? nullptr : InvestmentManager::instance().GetInvestmentConfig(investmentName);
    SetActive(investmentIcon, investment != nullptr);
    if (!investment)
        return;
    for (const OptionalRef<Image>& icon : resourceIcons)
        SetSprite(icon, SpriteManager::instance().GetResourceIcon(investment->GetResource()));
    if (!investmentIcon)
        return;
    const Sprite* event = GetEventIcon();
    SetSprite(investmentIcon, event ? event
                                    : SpriteManager::instance().LoadPrefixedSpriteForCurrentGameMode("InvestmentIcon_",
                                                                                                     investmentName));
}

// Of the live event that offers the skin.
const Sprite* WorkerPanel::GetEventIcon() const {
    const auto* skin = dynamic_cast<const WorkerSkinConfig*>(workerConfig.Get());
    const UserEventTemplateConfig* event = skin && skin->source == WorkerSkinSource::LiveEvent
                                               ? UserEventManager::instance().GetTemplateConfig(skin->skinEventName)
                                               : nullptr;
    return event ? event->GetIcon() : nullptr;
}

// Shows the icon of the live event being played; in the main game, how many skins the worker has.
void WorkerPanel::PopulateCornerIcon() {
    if (!eventIcon)
        return;
    const bool isEvent = GameManager::instance().gameMode == GameMode::UserEvent;
    if (!isEvent)
        return PopulateSkinsIcon();
    SetActive(skinsBadge, false);
    const UserEventTemplateConfig* event =
        workerConfig->gameMode == GameMode::Default ? nullptr : UserEventManager::instance().GetActivatedTemplate();
    SetActive(eventIcon, m_displaySkinsIcon && event);
    if (event)
        SetSprite(eventIcon, event->GetIcon());
}

void WorkerPanel::PopulateSkinsIcon() {
    const std::string& baseName = GetBaseWorker().name;
    const bool shows = m_displaySkinsIcon && !WorkerManager::instance().GetAllSkinsForWorker(baseName).empty();
    SetActive(eventIcon, shows);
    if (!shows)
        return;
    SetSprite(eventIcon, SpriteAtlas::Get(skinsIconSprite));
    SetActive(skinsBadge, true);
    SetText(skinsNumberText, std::to_string(WorkerManager::instance().GetNumUnlockedSkinsForWorker(baseName)));
}

// --- How far he is ---

void WorkerPanel::Refresh() {
    if (!workerConfig)
        return;
    const int level = WorkerManager::instance().GetWorkerLevel(GetWorkerWithLevel().name);
    SetText(levelText, std::to_string(level));
    SetSprite(levelStar, GetStar());
    SetColor(iconImage, Color::White());
    PopulateCornerIcon();
    RefreshProgressBar(false);
    RefreshBonuses(level);
    const std::string investment = WorkerManager::instance().GetAssignedInvestmentName(workerConfig->name);
    SetLevelStarPulseVisible(!InvestmentManager::instance().AreWorkerAutomationRequirementMet(investment));
    DisplayOverlay(WorkerManager::instance().GetCumulativeWorkerCards(workerConfig->name) == 0);
}

const Sprite* WorkerPanel::GetStar() const {
    return SpriteAtlas::Get(WorkerManager::WorkerConfigIsSkin(&GetWorkerWithLevel()) ? levelStarWorkerSkin
                                                                                     : levelStarBaseWorker);
}

void WorkerPanel::RefreshBonuses(int level) {
    const WorkerManager& workers = WorkerManager::instance();
    SetText(currentTotalBonusText,
            FormatBonus(workers.GetCurrentTotalInvestmentProductionMultiplierForWorker(workerConfig->name)));
    SetColor(bonusOverlay, m_lockedColor);
    SetActive(bonusOverlay, level < 1);
    const auto light = static_cast<uint8_t>(level < 1 ? 255 - m_lockedColor.a : 255);
    for (const OptionalRef<Image>& icon : resourceIcons)
        SetColor(icon, Color{light, light, light});
    const WorkerRarity rarity = workerConfig->rarity;
    const int bonusLevel = std::max(level, 1);
    const int nextLevel = level < workers.GetLevelCap() ? level + 1 : bonusLevel;
    if (m_currentBonusText)
        SetText(m_currentBonusText, FormatBonus(workers.GetInvestmentProductionMultiplier(rarity, bonusLevel)));
    if (m_nextBonusText)
        SetText(m_nextBonusText, FormatBonus(workers.GetInvestmentProductionMultiplier(rarity, nextLevel)));
}

void WorkerPanel::RefreshProgressBar(bool tweenValue) {
    if (!workerConfig)
        return;
    RefreshLevelUpIcon();
    if (!progressBar)
        return;
    const std::string& name = workerConfig->name;
    if (WorkerManager::instance().IsLevelMaxed(name)) {
        progressBar->SetTextFormatter(
            [](const auto&) { return LocalizationManager::instance().GetText("WorkerProgress_Max"); });
        SetColor(progressBarText, progressBarTextMaxColor);
        progressBar->SetMaxValue(1);
        progressBar->SetCurrentValue(1);
        return;
    }
    const int cost = WorkerManager::instance().GetCardCost(WorkerManager::instance().GetWorkerLevel(name) + 1);
    const int value = m_overrideProgressBarValue != NO_OVERRIDE ? m_overrideProgressBarValue
                                                                : WorkerManager::instance().GetWorkerCards(name);
    progressBar->SetTextFormatter({});
    SetColor(progressBarText, value < cost ? progressBarTextUnfilledColor : progressBarTextFilledColor);
    progressBar->SetMaxValue(cost);
    if (tweenValue)
        progressBar->SetTweenValue(value);
    else
        progressBar->SetCurrentValue(value);
}

void WorkerPanel::RefreshLevelUpIcon() {
    constexpr float SMALLEST_SCALE = 0.8f;
    if (!workerConfig || !levelUpIcon)
        return;
    m_levelUpTween.Cancel();
    const bool shows = m_showLevelUpArrow && WorkerManager::instance().CanLevelUpWorker(workerConfig);
    SetActive(levelUpIcon, shows);
    if (!shows)
        return;
    levelUpIcon->GetRect().SetScale({SMALLEST_SCALE, SMALLEST_SCALE});
    m_levelUpTween = Tween::Scale(*levelUpIcon, 1, LvlUpArrowsSynch::ANIMATION_INTERVAL)
                         .SetLoop(TweenLoop::PingPong)
                         .SetElapsed(LvlUpArrowsSynch::time)
                         .SetBackwards(LvlUpArrowsSynch::direction < 0);
}

void WorkerPanel::SetOverrideProgressBarValue(int value, bool tweenValue) {
    m_overrideProgressBarValue = value;
    RefreshProgressBar(tweenValue);
}

void WorkerPanel::UseBaseWorkerForDisplayedLevel(bool useBase) {
    m_useBaseWorkerForDisplayedLevel = useBase;
    Refresh();
}

// --- Marks ---

void WorkerPanel::ShowSkinsIcon(bool show) {
    m_displaySkinsIcon = show;
    if (workerConfig)
        PopulateCornerIcon();
}

void WorkerPanel::ShowAmountText(std::string_view text) {
    SetActive(amountPanel, true);
    SetText(amountText, text);
}

void WorkerPanel::DisplayOverlay(bool display) {
    SetColor(fade, m_lockedColor);
    SetActive(fade, display);
}

void WorkerPanel::Darken(float strength) {
    SetColor(fade, Color{0, 0, 0, static_cast<uint8_t>(255 * std::clamp(strength, 0.0f, 1.0f))});
    SetActive(fade, strength > 0);
}

void WorkerPanel::SetBonusTexts(Label* currentBaseBonus, Label* nextBonus) {
    if (currentBaseBonus)
        m_currentBonusText = currentBaseBonus;
    if (nextBonus)
        m_nextBonusText = nextBonus;
}

}  // namespace wendlow
