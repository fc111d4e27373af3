#include <fmt/format.h>

#include "tests/support/UiFixture.h"

namespace wendlow {
namespace {

// What no view makes use of at the moment, though a view may. The list only gets shorter.
const std::set<std::string> OPTIONS{"Control::target",
                                    "DailyRewardDialog::timerText",
                                    "DayRewardPanel::shine",
                                    "InputField::caret",
                                    "LootCratePurchaseStartDialog::costPanel",
                                    "LootCratePurchaseStartDialog::resourceCostCellTemplate",
                                    "NarratorDialog::messageContainer",
                                    "ProgressFillAnimator::target",
                                    "PurchaseStartConfirmDialog::costPanel",
                                    "PurchaseStartConfirmDialog::iAPBundleCostCellTemplate",
                                    "PurchaseStartConfirmDialog::resourceCostCellTemplate",
                                    "ScrollView::horizontalBar",
                                    "ScrollView::viewport",
                                    "ShopItemCell::bannerImage",
                                    "ShopItemCell::iconAndAmountInfo",
                                    "ShopScreen::offerWallLinkPanel",
                                    "SubscriptionShopCategoryCell::subscriptionGroupCellLayout",
                                    "TimeWarpDialog::costText",
                                    "TimeWarpDialog::templateContainer",
                                    "Toggle::group",
                                    "ViewManager::landscapeCanvasTemplate"};

class ViewFilesTest : public UiFixture {
protected:
    using Reference = std::pair<const Type*, std::string_view>;  // a class, and a field of its

    // Those that ship, and those in which tests show what a view may have.
    static void AddViews() {
        ViewLibrary::AddFolder(WENDLOW_SOURCE_DIR "/content/views");
        ViewLibrary::AddFolder(WENDLOW_SOURCE_DIR "/tests/ui");
    }

    // Notes which references of the components in a view lead to something, and which to nothing.
    void NoteReferences(const SceneObject& object) {
        for (const auto& component : object.GetComponents())
            for (const Field& field : Type::Of(*component).GetFields())
                if (field.IsReference() || field.IsReferenceList())
                    m_isFilled[{FindOwner(Type::Of(*component), field), field.GetName()}] |=
                        IsFilled(field, *component);
        for (const auto& child : object.GetChildren())
            NoteReferences(*child);
    }

    std::map<Reference, bool> m_isFilled;

private:
    static bool IsFilled(const Field& field, const Object& owner) {
        const ValueType& type = field.GetValueType();
        return field.IsReference() ? type.GetObject(field.In(owner)) != nullptr : type.GetCount(field.In(owner)) > 0;
    }
    // The most basic class that has the field.
    static const Type* FindOwner(const Type& type, const Field& field) {
        const Type* owner = &type;
        for (const Type* base : Type::GetAll())
            if (owner->IsKindOf(*base) && base->FindField(field.GetName()))
                owner = base;
        return owner;
    }
};

// Unknown elements and attributes, values that don't fit, and references that nothing fills.
TEST_F(ViewFilesTest, EveryViewIsSound) {
    AddViews();
    for (const std::string& name : ViewLibrary::GetNames())
        for (const ViewProblem& problem : ViewLibrary::Check(name))
            ADD_FAILURE() << problem.file << ":" << problem.line << ": " << problem.message;
}

// Code that fills an element which no view has does nothing, however well it reads.
TEST_F(ViewFilesTest, EveryReferenceIsOfUseToAView) {
    AddViews();
    for (const std::string& name : ViewLibrary::GetNames())
        NoteReferences(*ViewLibrary::FindTemplate(name));
    std::string useless;
    for (const auto& [reference, isFilled] : m_isFilled)
        if (const std::string name = fmt::format("{}::{}", reference.first->GetName(), reference.second);
            !isFilled && !OPTIONS.contains(name))
            useless += "\n" + name;
    EXPECT_EQ(useless, "") << "in no view";
}

}  // namespace
}  // namespace wendlow
