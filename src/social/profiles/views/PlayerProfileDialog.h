#pragma once

#include "social/guilds/PlayerProfileModel.h"
#include "social/profiles/ProfileConfig.h"
#include "social/profiles/ProfileDialogs.h"
#include "ui/lists/BaseCellLayout.h"
#include "ui/shell/BaseDialog.h"

namespace wendlow {

class GuildPlayerEntryCell;
enum class CosmeticType;

struct PlayerProfileFieldCellData : ICellData {
    std::string fieldName;  // the id, too
    std::string fieldValue;

    std::string GetId() const override { return fieldName; }
};

// One thing that is known of a player.
class PlayerProfileFieldCell : public BaseCell<PlayerProfileFieldCellData> {
public:
    void Populate(std::shared_ptr<PlayerProfileFieldCellData> cellData) override;

private:
    WENDLOW_DESCRIBE(PlayerProfileFieldCell, (Cell), (fieldNameText, fieldValueText))

    Ref<Label> fieldNameText;
    Ref<Label> fieldValueText;
};

class PlayerProfileFieldCellLayout : public BaseCellLayout<PlayerProfileFieldCell, PlayerProfileFieldCellData> {
    WENDLOW_DESCRIBE(PlayerProfileFieldCellLayout, (CellLayout), ())
};

struct PlayerProfileFieldGroupCellData : ICellData {
    PlayerProfileFieldGroup group{};
    PlayerProfileFieldCellLayout::DataList cellDatas;

    std::string GetId() const override { return std::string(EnumName(group)); }
};

// What belongs together, below a heading.
class PlayerProfileFieldGroupCell : public BaseCell<PlayerProfileFieldGroupCellData> {
public:
    void Populate(std::shared_ptr<PlayerProfileFieldGroupCellData> cellData) override;

private:
    WENDLOW_DESCRIBE(PlayerProfileFieldGroupCell, (Cell), (groupHeaderImage, groupNameText, fieldCellLayout))

    Ref<Image> groupHeaderImage;
    Ref<Label> groupNameText;
    Ref<PlayerProfileFieldCellLayout> fieldCellLayout;
};

class PlayerProfileFieldGroupCellLayout
    : public BaseCellLayout<PlayerProfileFieldGroupCell, PlayerProfileFieldGroupCellData> {
    WENDLOW_DESCRIBE(PlayerProfileFieldGroupCellLayout, (CellLayout), ())
};

// Who somebody is: their dress, and what they have reached.
class PlayerProfileDialog : public BaseDialog {
public:
    using Options = PlayerProfileDialogOptions;

    void Populate(const Options& options);
    void OnOpened() override;
    void OnBackgroundPanelClick() override;
    void TrackNavEvent(std::string_view action, std::string_view subNavElementName = {},
                       std::string_view content = {}) override;
    // Leads to the wardrobe, and back here afterwards.
    void OnPlayerEntryCellClicked(CosmeticType cosmeticType);

private:
    WENDLOW_DESCRIBE(PlayerProfileDialog, (BaseDialog), (playerEntryCell, groupCellLayout))

    using Profile = std::shared_ptr<PublicPlayerProfileModel>;

    void ShowMember(std::shared_ptr<GuildMemberModel> member);
    void ShowFields();

    Ref<GuildPlayerEntryCell> playerEntryCell;
    Ref<PlayerProfileFieldGroupCellLayout> groupCellLayout;

    Options m_options;
    Profile m_profile;
    int64_t m_openedTimestamp = 0;
};

}  // namespace wendlow
