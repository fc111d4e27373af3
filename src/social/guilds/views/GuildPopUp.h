#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "collection/CosmeticConfig.h"
#include "ui/lists/BaseCellLayout.h"

namespace wendlow {

class GuildMemberModel;

enum class GuildPopUpOption {
    KickPlayer,
    PromotePlayer,
    InvitePlayer,
    ReportPlayer,
    ViewCosmetic,
    ViewProfile,
    DeleteMessage,
    MuteUser,
    UnmuteUser,
};
WENDLOW_DESCRIBE_ENUM(GuildPopUpOption, KickPlayer, PromotePlayer, InvitePlayer, ReportPlayer, ViewCosmetic,
                      ViewProfile, DeleteMessage, MuteUser, UnmuteUser)

// Something that can be done about a player or a message.
struct GuildPopUpOptionCellData : ICellData {
    GuildPopUpOption option{};
    std::shared_ptr<GuildMemberModel> member;  // to kick, promote, invite, or look at their dress
    std::function<void()> onSelected;          // does all others

    GuildPopUpOptionCellData() = default;
    GuildPopUpOptionCellData(GuildPopUpOption popUpOption, std::shared_ptr<GuildMemberModel> player)
        : option(popUpOption), member(std::move(player)) {}
    GuildPopUpOptionCellData(GuildPopUpOption popUpOption, std::function<void()> action)
        : option(popUpOption), onSelected(std::move(action)) {}

    std::string GetId() const override { return std::string(EnumName(option)); }
};
using GuildPopUpOptions = std::vector<std::shared_ptr<GuildPopUpOptionCellData>>;

class GuildPopUpOptionCell : public BaseCell<GuildPopUpOptionCellData> {
public:
    void Populate(std::shared_ptr<GuildPopUpOptionCellData> cellData) override;
    void OnClick();

private:
    WENDLOW_DESCRIBE(GuildPopUpOptionCell, (Cell), (optionButton, optionButtonText, optionIcon))

    Ref<Button> optionButton;
    Ref<Label> optionButtonText;
    Ref<Image> optionIcon;
};

// The little menu beside a tapped row of a list; there is one for a page. It closes at a second tap on the row, at a
// tap anywhere else, and when the list scrolls.
//     GuildPopUpOptionCellLayout::Toggle(cell, cellId, options, *anchor);
class GuildPopUpOptionCellLayout : public BaseCellLayout<GuildPopUpOptionCell, GuildPopUpOptionCellData> {
public:
    struct Options {
        std::string headerText;  // may be empty
        GuildPopUpOptions popUpOptions;
        CosmeticType cosmeticType = CosmeticType::None;  // which of a player's dresses was tapped
    };

    // Finds the menu of the page on which the row stands. Without anything to choose or to tell none opens.
    static void Toggle(const Component& row, const std::string& rowId, Options options, const SceneObject& anchor);
    void Close();
    CosmeticType GetCosmeticType() const { return m_cosmeticType; }

    void OnCreated() override;
    void OnLateTick(float deltaTime) override;

private:
    WENDLOW_DESCRIBE(GuildPopUpOptionCellLayout, (CellLayout), (panel, headerText))

    void Open(const std::string& rowId, const Options& options, const SceneObject& anchor);

    Ref<SceneObject> panel;  // what is moved and shown
    Ref<Label> headerText;
    std::string m_rowId;         // empty while it is closed
    std::string m_rowIdAtPress;  // as it was when the finger came down
    CosmeticType m_cosmeticType = CosmeticType::None;
    Ref<SceneObject> m_anchor;
    Vec2 m_anchorPosition;
};

}  // namespace wendlow
