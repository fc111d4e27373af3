#pragma once

#include "ui/lists/CellLayoutOwner.h"
#include "ui/shell/BaseDialog.h"

namespace wendlow {

// What dialogs with one list have in common, whatever the list shows.
class CellLayoutDialog : public BaseDialog {
public:
    // While the list fills over several frames.
    bool populating() const { return m_populating; }

    void OnEnabled() override;

protected:
    WENDLOW_DESCRIBE(CellLayoutDialog, (BaseDialog), (cellLayout))

    struct Request {
        std::function<Routine()> fill;
        bool disableCloseButton;
        bool showSpinner;
    };
    // Hides the list, and shuts off the controls, until it is full.
    void StartFilling(Request request);

    Ref<CellLayout> cellLayout;

private:
    Routine Fill();

    std::unique_ptr<const Request> m_request;  // until it is fulfilled
    bool m_populating = false;
};

// A dialog that shows one list.
//     class LanguageSelectDialog : public BaseCellLayoutDialog<LanguageSelectCellLayout> {
//         WENDLOW_DESCRIBE(LanguageSelectDialog, (CellLayoutDialog), ())
//     };
template <class TCellLayout>
class BaseCellLayoutDialog : public CellLayoutDialog,
                             public CellLayoutOwner<BaseCellLayoutDialog<TCellLayout>, TCellLayout> {
public:
    using DataList = typename TCellLayout::DataList;

    TCellLayout* GetCellLayout() const { return static_cast<TCellLayout*>(cellLayout.Get()); }

    // Refused, with a warning, while another one runs.
    void StartPopulateCellsRoutine(const DataList& cellDatas, bool disableCloseButton = false,
                                   bool showSpinner = true) {
        StartFilling({[this, cellDatas] { return GetCellLayout()->PopulateCellsRoutine(cellDatas); },
                      disableCloseButton, showSpinner});
    }
};

// A page of a dialog with several.
class BaseDialogPage : public BaseBehaviour {
public:
    virtual bool HasRefreshButton() const { return false; }
    virtual bool ShouldShowSpinner() const { return false; }
    // When the dialog turns to it, before it is seen.
    virtual void PrepareForTurn() {}
    // What slides in and out one after the other when pages change. Nothing as long as it doesn't stand there.
    virtual std::vector<SceneObject*> GetMovingParts() const { return {&GetObject()}; }

private:
    WENDLOW_DESCRIBE(BaseDialogPage, (BaseBehaviour), ())
};

// One that shows a list, made anew whenever the dialog wants it. The page describes `Ref<TCellLayout> cellLayout` and
// `Ref<ScrollView> scrollRect` as it needs them, and tells them by GetCellLayout.
template <class TCellLayout>
class CellLayoutPage : public BaseDialogPage {
public:
    struct Options {
        int pageIndex = 0;
        std::function<typename TCellLayout::DataList()> cellDataGenerator;
    };

    virtual TCellLayout* GetCellLayout() const = 0;
    virtual void Populate(const Options& options) {
        if (options.cellDataGenerator && GetCellLayout())
            GetCellLayout()->PopulateCells(options.cellDataGenerator());
    }
};

}  // namespace wendlow
