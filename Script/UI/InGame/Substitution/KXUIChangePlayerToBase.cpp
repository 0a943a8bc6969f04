#include "Script/UI/InGame/Substitution/KXUIChangePlayerToBase.h"

#include "Script/Match/Action/KXActor.h"
#include "Script/UI/InGame/Substitution/KXUIInGameToPlayerInfo.h"
#include "Script/UI/InGame/Substitution/KXUIInGameToTraceTarget.h"
#include "Script/UI/Widgets/OptionalParts.h"

void KXUIChangePlayerToBase::SetOutPlayer(KXActor* actor, const OrderedMap<eEnterOrder, KXActor*>& substitutes) {
    m_pSelectOutPlayer = actor;
    m_pSelectInPlayer = nullptr;
    chosenMark->m_pTarget = nullptr;
    m_pOutPlayerInfo->SetActive(false);
    SetComparePlayer();
    for (const auto& entry : bench) entry->SetActive(false);
    size_t listed = 0;
    for (const auto& [orderID, candidate] : substitutes) {
        if (!actor || listed == bench.size()) break;
        bench[listed]->SetPlayerInfo(*candidate, nullptr);
        bench[listed++]->SetActive(true);
    }
    Show(m_pNonPlayer, listed == 0);
}
void KXUIChangePlayerToBase::OnInPlayer(int index) {
    if (index < 1 || index > std::ssize(bench)) return;
    const KXUIInGameToPlayerInfo& entry = *bench[static_cast<size_t>(index) - 1];
    m_pSelectInPlayer = entry.m_pActor;
    chosenMark->m_pTarget = &entry.Object();
    SetComparePlayer();
}

// The bars of a side that was hidden fill from 0.
void KXUIChangePlayerToBase::SetComparePlayer() const {
    const auto Fill = [](KXUIInGameToPlayerInfo& side, KXActor* actor, const KXActor* other) {
        if (side.m_pActor != actor) side.SetActive(false);
        if (actor) side.SetPlayerInfo(*actor, other);
        side.SetActive(actor != nullptr);
    };
    Fill(*m_pOutPlayerInfo, m_pSelectOutPlayer, m_pSelectInPlayer);
    Fill(*m_pInPlayerInfo, m_pSelectInPlayer, m_pSelectOutPlayer);
}

DESCRIBE(KXUIChangePlayerToBase)
