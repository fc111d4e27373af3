#include "social/guilds/views/GuildPopUp.h"

#include "collection/CosmeticDialogs.h"
#include "content/localization/LocalizationManager.h"
#include "content/names/SpriteManager.h"
#include "engine/graphics/SpriteAtlas.h"
#include "engine/input/Input.h"
#include "engine/reflection/Register.h"
#include "engine/scene/NamedMethods.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "social/guilds/views/GuildRequestDialog.h"
#include "ui/widgets/ButtonFace.h"

namespace wendlow {

WENDLOW_REGISTER(GuildPopUpOption)
WENDLOW_REGISTER(GuildPopUpOptionCell)
WENDLOW_REGISTER(GuildPopUpOptionCellLayout)
WENDLOW_METHOD(GuildPopUpOptionCell, OnClick)

namespace {

bool IsUnfriendly(GuildPopUpOption option) {
    return option == GuildPopUpOption::KickPlayer || option == GuildPopUpOption::ReportPlayer ||
           option == GuildPopUpOption::DeleteMessage;
}

// Finds what the member wears of that kind; false for nothing.
bool FindDress(const GuildMemberModel* member, CosmeticType type, CosmeticDialogOptions& dress) {
    return member && member->profile && type != CosmeticType::None &&
           member->profile->TryGetConfigAndTierForActiveCosmeticOfType(type, dress.tieredCosmeticConfig, dress.tier) &&
           dress.tieredCosmeticConfig && dress.tier != 0;
}

}  // namespace

void GuildPopUpOptionCell::Populate(std::shared_ptr<GuildPopUpOptionCellData> cellData) {
    BaseCell::Populate(std::move(cellData));
    const std::string_view name = EnumName(data->option);
    SetText(optionButtonText,
            LocalizationManager::instance().GetPrefixedText("ButtonText_GuildPopUpOptionCell_", name));
    SetButtonFace(*optionButton->GetComponent<Image>(),
                  *SpriteAtlas::Get(IsUnfriendly(data->option) ? "Button_Red" : "Button_Blue"));
    SetSprite(optionIcon, SpriteManager::instance().LoadPrefixedSprite("GuildPopUpOption_", name));
}

// The menu closes first: what it opens may need the place, and may fill the list anew.
void GuildPopUpOptionCell::OnClick() {
    const std::shared_ptr<GuildPopUpOptionCellData> chosen = data;
    const Ref<GuildMembersDialog> dialog = GetObject().GetComponentInParent<GuildMembersDialog>();
    auto* menu = GetObject().GetComponentInParent<GuildPopUpOptionCellLayout>();
    const CosmeticType cosmeticType = menu->GetCosmeticType();
    menu->Close();
    CosmeticDialogOptions dress;
    switch (chosen->option) {
        case GuildPopUpOption::KickPlayer:
            return dialog->KickPlayer(*chosen->member);
        case GuildPopUpOption::PromotePlayer:
            return dialog->PromotePlayer(*chosen->member);
        case GuildPopUpOption::InvitePlayer:
            return dialog->InvitePlayer(*chosen->member);
        case GuildPopUpOption::ViewCosmetic:
            dress.showCosmeticsScreenButton = true;
            if (FindDress(chosen->member.get(), cosmeticType, dress))
                DialogHelper::DisplayCosmeticInfoDialog(dress, true);
            return;
        default:
            if (chosen->onSelected)
                chosen->onSelected();
    }
}

void GuildPopUpOptionCellLayout::OnCreated() {
    CellLayout::OnCreated();
    SetActive(panel, false);
    connections += Input::Current().pressEvent.Subscribe([this](const PointerEvent& event) {
        m_rowIdAtPress = m_rowId;
        if (!m_rowId.empty() && !panel->GetRect().ContainsWorldPoint(ScreenToWorld(*panel, event.position)))
            Close();
    });
}

void GuildPopUpOptionCellLayout::Toggle(const Component& row, const std::string& rowId, Options options,
                                        const SceneObject& anchor) {
    const BaseDialog* page = row.GetObject().GetComponentInParent<BaseDialog>();
    auto* menu = page ? page->GetObject().GetComponentInChildren<GuildPopUpOptionCellLayout>(true) : nullptr;
    if (!menu || rowId.empty())
        return;
    // Nothing to look at where nothing is worn.
    std::erase_if(options.popUpOptions, [&](const std::shared_ptr<GuildPopUpOptionCellData>& option) {
        CosmeticDialogOptions dress;
        return option->option == GuildPopUpOption::ViewCosmetic &&
               !FindDress(option->member.get(), options.cosmeticType, dress);
    });
    // The press has closed it already if it belonged to this very row.
    const bool wasOpenHere = menu->m_rowIdAtPress == rowId;
    menu->Close();
    if (!wasOpenHere && !(options.popUpOptions.empty() && options.headerText.empty()))
        menu->Open(rowId, options, anchor);
}

void GuildPopUpOptionCellLayout::Open(const std::string& rowId, const Options& options, const SceneObject& anchor) {
    m_rowId = rowId;
    m_cosmeticType = options.cosmeticType;
    m_anchor = const_cast<SceneObject*>(&anchor);
    m_anchorPosition = anchor.GetRect().GetWorldPosition();
    PopulateCells(options.popUpOptions, false);
    SetText(headerText, options.headerText);
    SetActive(headerText, !options.headerText.empty());
    // Below the row, or above one that stands low.
    RectTransform& rect = panel->GetRect();
    const RectTransform& page = panel->GetParent()->GetRect();
    const bool isLow = page.WorldToLocal(m_anchorPosition).y < page.GetLocalRect().Center().y;
    rect.SetPivot({1, isLow ? 0.0f : 1.0f});
    rect.SetWorldPosition(m_anchorPosition);
    SetActive(panel, true);
}

void GuildPopUpOptionCellLayout::Close() {
    m_rowId.clear();
    SetActive(panel, false);
}

void GuildPopUpOptionCellLayout::OnLateTick(float) {
    constexpr float SCROLLED = 4;
    if (m_rowId.empty())
        return;
    const Vec2 position = m_anchor ? m_anchor->GetRect().GetWorldPosition() : Vec2{};
    if (!m_anchor || !m_anchor->IsActiveInHierarchy() || (position - m_anchorPosition).Length() > SCROLLED)
        Close();
}

}  // namespace wendlow
