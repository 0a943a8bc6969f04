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
        const auto base = static_cast<eBASE>(static_cast<size_t>(BASE_HOME) + i);
        leavers[i]->SetActive(!KXHardKXT::IsPvPMode() && Single::GameState()->IsMainSafeRunner(base));
    }
    OnOutPlayer(BASE_HOME);
}
void KXUIChangePlayerToAttacker::OnOutPlayer(eBASE base) {
    const KXGameEngineKXT& engine = *Single::Engine();
    m_eBase = base;
    leaverMark->m_pTarget = leavers.at(static_cast<size_t>(base) - static_cast<size_t>(BASE_HOME));
    KXActor* leaver = base == BASE_HOME ? engine.GetActorToNowHitter(false)
                                        : engine.GetActorToAttacker(Single::GameState()->GetPlayerToMainSafeBase(base));
    SetOutPlayer(leaver, engine.GetTeamToAttack()->m_dicChangeToHitter);
    for (const auto& entry : bench)
        if (leaver && entry->m_pActor)
            entry->SetNotChangePlayer(
                !CheckToDefensePosition(entry->m_pActor->Info()->eGroupPosition(), leaver->Info()->eDefensePos));
}
bool KXUIChangePlayerToAttacker::GiveOrder() const {
    const eEnterOrder substituteID = m_pSelectInPlayer->Info()->eOrderID;
    return m_eBase == BASE_HOME ? IngameUI::Port().ChangeHitter(substituteID)
                                : IngameUI::Port().ChangeRunner(m_eBase, substituteID);
}

bool KXUIChangePlayerToAttacker::CheckToDefensePosition(eGroupPosition group, eDefensePosition position) {
    switch (position) {
    case eDefensePosition::DESIGNATED_HITTER: return true;
    case eDefensePosition::CATCHER: return group == eGroupPosition::Catcher;
    case eDefensePosition::BASE1:
    case eDefensePosition::BASE2:
    case eDefensePosition::BASE3:
    case eDefensePosition::SHORTSTOP: return group == eGroupPosition::InFielder;
    default: return group == eGroupPosition::OutFielder && KXHardKXT::IsOutFieldDefender(position);
    }
}

DESCRIBE(KXUIChangePlayerToAttacker)
