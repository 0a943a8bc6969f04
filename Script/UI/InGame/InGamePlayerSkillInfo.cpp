#include "Script/UI/InGame/InGamePlayerSkillInfo.h"

#include "Script/Data/Tables/KFSLocalization.h"
#include "Script/Data/Tables/Records/Play.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXTeam.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/UI/InGame/KXUISimplePlayerInfoManager.h"
#include "engine/render/Theme.h"
#include "engine/scene/Component.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"

std::optional<bool> InGamePlayerSkillInfo::IsWanted() const {
    return KXUIManager::Instance()->IsActive<KXUISimplePlayerInfoManager>();
}
void InGamePlayerSkillInfo::OnFrame() {
    constexpr int Between = 15;
    if (m_iUntil-- > 0) return;
    m_iUntil = Between;
    Set();
}
void InGamePlayerSkillInfo::Set() {
    const KXGameEngineKXT* pEngine = KXGameEngineKXT::Living();
    if (!pEngine || !pEngine->TeamUser()) return;
    const size_t iBatting = pEngine->GetTeamToAttack()->IsHome() ? 1 : 0;
    SetSkill(iBatting, pEngine->GetActorToNowHitter(false));
    SetSkill(1 - iBatting, pEngine->GetActorToPitcher());
}
void InGamePlayerSkillInfo::SetSkill(size_t iSide, const KXActor* pActor) {
    const SkillData* pSkill = pActor ? pActor->m_pInfo->Get_MySkillData() : nullptr;
    if (iSide < arrView.size() && arrView[iSide]) arrView[iSide]->SetActive(pSkill != nullptr);
    if (!pSkill) return;
    const bool bHelps = pActor->m_pInfo->IsOnCondition();
    if (iSide < textures_skill.size() && textures_skill[iSide])
        textures_skill[iSide]->color = ColorOf(bHelps ? "Mint" : "Mist");
    if (iSide < labels_skill.size() && labels_skill[iSide]) {
        labels_skill[iSide]->color = ColorOf(bHelps ? "Cream" : "Mist");
        if (const std::string strName = KFSLocalization::Get(pSkill->Name); labels_skill[iSide]->Text() != strName)
            labels_skill[iSide]->SetText(strName);
    }
}

INGAME_UI(InGamePlayerSkillInfo)
