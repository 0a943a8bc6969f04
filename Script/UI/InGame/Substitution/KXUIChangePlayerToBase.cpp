#include "Script/UI/InGame/Substitution/KXUIChangePlayerToBase.h"

#include "Script/Match/Action/KXActor.h"
#include "Script/UI/InGame/Substitution/KXUIInGameToPlayerInfo.h"
#include "Script/UI/InGame/Substitution/KXUIInGameToTraceTarget.h"
#include "Script/UI/Widgets/OptionalParts.h"

void KXUIChangePlayerToBase::SetOutPlayer(KXActor* pActor, const OrderedMap<eEnterOrder, KXActor*>& dicBench) {
    m_pSelectOutPlayer = pActor;
    m_pSelectInPlayer = nullptr;
    chosenMark->m_pTarget = nullptr;
    m_pOutPlayerInfo->SetActive(false);
    SetComparePlayer();
    for (const auto& pEntry : bench) pEntry->SetActive(false);
    size_t iListed = 0;
    for (const auto& [eOrder, pCandidate] : dicBench) {
        if (!pActor || iListed == bench.size()) break;
        bench[iListed]->SetPlayerInfo(*pCandidate, nullptr);
        bench[iListed++]->SetActive(true);
    }
    Show(m_pNonPlayer, iListed == 0);
}
void KXUIChangePlayerToBase::OnInPlayer(int iEntry) {
    if (iEntry < 1 || iEntry > std::ssize(bench)) return;
    const KXUIInGameToPlayerInfo& entry = *bench[static_cast<size_t>(iEntry) - 1];
    m_pSelectInPlayer = entry.m_pActor;
    chosenMark->m_pTarget = &entry.Object();
    SetComparePlayer();
}

// The bars of a side that was hidden fill from 0.
void KXUIChangePlayerToBase::SetComparePlayer() const {
    const auto Fill = [](KXUIInGameToPlayerInfo& side, KXActor* pActor, const KXActor* pOther) {
        if (side.m_pActor != pActor) side.SetActive(false);
        if (pActor) side.SetPlayerInfo(*pActor, pOther);
        side.SetActive(pActor != nullptr);
    };
    Fill(*m_pOutPlayerInfo, m_pSelectOutPlayer, m_pSelectInPlayer);
    Fill(*m_pInPlayerInfo, m_pSelectInPlayer, m_pSelectOutPlayer);
}

DESCRIBE(KXUIChangePlayerToBase)
