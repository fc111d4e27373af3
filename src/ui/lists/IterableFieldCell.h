#pragma once

#include "ui/lists/Cell.h"

namespace wendlow {

class Button;
class Label;

// A value with one button to the one before and one to the next, around and around.
class ValuePickerCell : public Cell {
public:
    void OnCreated() override;

protected:
    WENDLOW_DESCRIBE(ValuePickerCell, (Cell), (decrementButton, incrementButton, fieldLabelText, fieldValueText))

    void Show(const std::string& fieldName, int index);
    void RefreshFieldValue();

    virtual const std::vector<std::string>* GetDisplayValues() const = 0;
    virtual void OnPicked(size_t index) = 0;

private:
    void Step(int change);

    Ref<Button> decrementButton;
    Ref<Button> incrementButton;
    Ref<Label> fieldLabelText;
    Ref<Label> fieldValueText;
    int m_currentIndex = 0;
};

template <class T>
class IterableFieldCell : public ValuePickerCell {
public:
    struct CellData : ICellData {
        std::string fieldName;  // the id, too
        std::vector<T> values;
        std::vector<std::string> displayValues;  // in the same places
        std::function<void(T)> onValueChanged;
        int initialIndex = 0;

        std::string GetId() const override { return fieldName; }
    };

    std::shared_ptr<CellData> data;

    void Populate(std::shared_ptr<CellData> cellData) {
        if (!cellData)
            return;
        data = std::move(cellData);
        Show(data->fieldName, data->initialIndex);
    }
    void PopulateWith(const std::shared_ptr<ICellData>& cellData) final {
        Populate(std::dynamic_pointer_cast<CellData>(cellData));
    }
    const ICellData* GetData() const final { return data.get(); }

private:
    const std::vector<std::string>* GetDisplayValues() const final { return data ? &data->displayValues : nullptr; }
    void OnPicked(size_t index) final {
        if (data->onValueChanged && index < data->values.size())
            data->onValueChanged(data->values[index]);
    }
};

class BoolIterableFieldCell : public IterableFieldCell<bool> {
    WENDLOW_DESCRIBE(BoolIterableFieldCell, (ValuePickerCell), ())
};
class IntIterableFieldCell : public IterableFieldCell<int> {
    WENDLOW_DESCRIBE(IntIterableFieldCell, (ValuePickerCell), ())
};
class StringIterableFieldCell : public IterableFieldCell<std::string> {
    WENDLOW_DESCRIBE(StringIterableFieldCell, (ValuePickerCell), ())
};

}  // namespace wendlow
