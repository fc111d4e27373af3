/*
 * Runs the filling of a dialog's list as a routine, with the list hidden and the controls off
 * meanwhile. StartFilling stores the request and starts Fill if the dialog is active; otherwise
 * OnEnabled starts it later. Fill's Mark undoes the hiding and the locking on every way out.
 */
#include "ui/lists/BaseCellLayoutDialog.h"

#include "engine/reflection/Register.h"
#include "engine/scene/SceneObject.h"

namespace wendlow {

WENDLOW_REGISTER(CellLayoutDialog)
WENDLOW_REGISTER(BaseDialogPage)

void CellLayoutDialog::StartFilling(Request request) {
    if (m_request) {
        Log::Warning("Cannot start populating cells; a populate routine is already running.");
        return;
    }
    if (!cellLayout) {
        Log::Warning("Cannot start populating cells; cellLayout is null.");
        return;
    }
    m_request = std::make_unique<const Request>(std::move(request));
    if (IsActive())
        StartRoutine(Fill());
}

// Hiding the dialog cuts a filling off; it begins anew.
void CellLayoutDialog::OnEnabled() {
    BaseDialog::OnEnabled();
    if (m_request && !m_populating)
        StartRoutine(Fill());
}

Routine CellLayoutDialog::Fill() {
    // Ends with the routine, however that ends.
    struct Mark {
        Ref<CellLayoutDialog> dialog;
        ~Mark() {
            if (!dialog)
                return;
            dialog->m_populating = false;
            dialog->ReenableSelectableComponents();
            if (dialog->cellLayout)
                dialog->cellLayout->GetLayoutGroup()->GetObject().SetActive(true);
        }
    };
    const Mark mark{this};
    m_populating = true;
    cellLayout->GetLayoutGroup()->GetObject().SetActive(false);
    DisableSelectableComponents(m_request->disableCloseButton, m_request->showSpinner);
    co_await m_request->fill();
    // Reached only when the filling ran to its end. One that was cut off leaves the request in
    // place, and from that OnEnabled starts again.
    m_request.reset();
}

}  // namespace wendlow
