#include "progression/views/QuestCompleteDialog.h"

#include "content/particles/ParticleSystemManager.h"
#include "engine/reflection/Register.h"
#include "engine/scene/NamedMethods.h"
#include "engine/views/ViewLibrary.h"
#include "progression/trophies/TrophyManager.h"
#include "progression/views/TrophyCell.h"

namespace wendlow {

WENDLOW_REGISTER(QuestCompleteDialog)
WENDLOW_METHOD(QuestCompleteDialog, OnCollectClick)
WENDLOW_METHOD(QuestCompleteDialog, OnOkayClick)

void QuestCompleteDialog::Populate(std::shared_ptr<ITrophyConfig> trophyConfig, int tier) {
    m_trophyConfig = std::move(trophyConfig);
    m_tier = tier;
    if (!m_trophyConfig)
        return;
    SetTitleText(TrophyManager::instance().LocalizeTrophyName(m_trophyConfig->GetName(), tier));
    if (trophyCell)
        trophyCell->Populate(m_trophyConfig);
    if (questChestTemplate && templateHolder && m_trophyConfig->GetTrophyType() == TrophyType::QUEST)
        ViewLibrary::Copy(*questChestTemplate, templateHolder);
}

void QuestCompleteDialog::OnOpened() {
    BaseDialog::OnOpened();
    if (templateHolder)
        ParticleSystemManager::instance().Play("StarBurst", templateHolder);
}

// Two quick taps claim once.
void QuestCompleteDialog::OnCollectClick() {
    if (IsClosing())
        return;
    Close();
    TrophyManager::instance().TryClaimTrophy(m_trophyConfig.get(), m_tier, nullptr, true);
}

void QuestCompleteDialog::OnOkayClick() {
    Close();
}

}  // namespace wendlow
