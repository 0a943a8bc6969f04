#include "Script/UI/InGame/Substitution/KXUIChangePlayerToAttacker.h"

#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXTeam.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/UI/InGame/IngameUI.h"
#include "Script/UI/InGame/Substitution/KXUIInGameToPlayerInfo.h"
#include "Script/UI/InGame/Substitution/KXUIInGameToTraceTarget.h"

using enum eBASE;

void KXUIChangePlayerToAttacker::Open() {
    for (size_t i = 1; i < leavers.size(); ++i) {
        const auto eBase = static_cast<eBASE>(static_cast<size_t>(BASE_HOME) + i);
        leavers[i]->SetActive(!KXHardKXT::IsPvPMode() && Single::GameState()->IsMainSafeRunner(eBase));
    }
    OnOutPlayer(BASE_HOME);
}
void KXUIChangePlayerToAttacker::OnOutPlayer(eBASE eBase) {
    const KXGameEngineKXT& cEngine = *Single::Engine();
    m_eBase = eBase;
    leaverMark->m_pTarget = leavers.at(static_cast<size_t>(eBase) - static_cast<size_t>(BASE_HOME));
    KXActor* pLeaves = eBase == BASE_HOME
                           ? cEngine.GetActorToNowHitter(false)
                           : cEngine.GetActorToAttacker(Single::GameState()->GetPlayerToMainSafeBase(eBase));
    SetOutPlayer(pLeaves, cEngine.GetTeamToAttack()->m_dicChangeToHitter);
    for (const auto& pEntry : bench)
        if (pLeaves && pEntry->m_pActor)
            pEntry->SetNotChangePlayer(
                !CheckToDefensePosition(pEntry->m_pActor->Info()->eGroupPosition(), pLeaves->Info()->eDefensePos));
}
bool KXUIChangePlayerToAttacker::GiveOrder() const {
    const eEnterOrder eBench = m_pSelectInPlayer->Info()->eOrderID;
    return m_eBase == BASE_HOME ? IngameUI::Port().ChangeHitter(eBench)
                                : IngameUI::Port().ChangeRunner(m_eBase, eBench);
}

bool KXUIChangePlayerToAttacker::CheckToDefensePosition(eGroupPosition eGroup, eDefensePosition ePosition) {
    switch (ePosition) {
    case eDefensePosition::DESIGNATED_HITTER: return true;
    case eDefensePosition::CATCHER: return eGroup == eGroupPosition::Catcher;
    case eDefensePosition::BASE1:
    case eDefensePosition::BASE2:
    case eDefensePosition::BASE3:
    case eDefensePosition::SHORTSTOP: return eGroup == eGroupPosition::InFielder;
    default: return eGroup == eGroupPosition::OutFielder && KXHardKXT::IsOutFieldDefender(ePosition);
    }
}

DESCRIBE(KXUIChangePlayerToAttacker)
