#include "ui/lists/IterableFieldCell.h"

#include "engine/reflection/Register.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"

namespace wendlow {

WENDLOW_REGISTER(ValuePickerCell)
WENDLOW_REGISTER(BoolIterableFieldCell)
WENDLOW_REGISTER(IntIterableFieldCell)
WENDLOW_REGISTER(StringIterableFieldCell)

void ValuePickerCell::OnCreated() {
    AddButtonListener(decrementButton, [this] { Step(-1); });
    AddButtonListener(incrementButton, [this] { Step(1); });
}

void ValuePickerCell::Show(const std::string& fieldName, int index) {
    SetText(fieldLabelText.Get(), fieldName);
    m_currentIndex = index;
    RefreshFieldValue();
}

void ValuePickerCell::RefreshFieldValue() {
    const auto* values = GetDisplayValues();
    if (values && m_currentIndex >= 0 && m_currentIndex < static_cast<int>(values->size()))
        SetText(fieldValueText.Get(), (*values)[static_cast<size_t>(m_currentIndex)]);
}

void ValuePickerCell::Step(int change) {
    const auto* values = GetDisplayValues();
    if (!values || values->empty())
        return;
    const int count = static_cast<int>(values->size());
    m_currentIndex = (m_currentIndex + change + (change < 0 ? count : 0)) % count;
    RefreshFieldValue();
    if (m_currentIndex >= 0)
        OnPicked(static_cast<size_t>(m_currentIndex));
}

}  // namespace wendlow
