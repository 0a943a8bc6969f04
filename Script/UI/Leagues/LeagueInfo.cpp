#include "Script/UI/Leagues/LeagueInfo.h"

#include "Script/ClientGameData/PlayersBaseInfo.h"
#include "Script/UI/Controls/Control_PlayerCard.h"
#include "Script/UI/Leagues/LeagueAccess.h"
#include "Script/UI/Leagues/LeaguePlayerCards.h"
#include "engine/ui/Grid.h"

void LeagueInfo::Set(const StaticData::sd_LeagueInfo& info, const Cards& cards, Actions actions) {
    LeagueInfo_Base::Set(info, cards, std::move(actions));
    m_LabelUpperLeagueDesc->SetActive(info.IsFirstUpperLeague());
    m_LabelWorldLeagueDesc->SetActive(info.IsMaterLeague());
    m_GoUpperLeagueDesc->SetActive(info.IsFirstUpperLeague() || info.IsMaterLeague());

    ReleaseCards();
    m_parentCard->SetActive(!cards.empty());
    m_moreBTN->SetActive(cards.size() > MAX_CARD_COUNT);
    const bool isAhead = LeagueUI::Season().Get_MyLeagueTier() < info.LeagueIDN;
    const auto& owned = LeagueUI::Model<ClientGameData::PlayersBaseInfo>();
    for (size_t i = 0; i < std::min(cards.size(), MAX_CARD_COUNT); ++i) {
        // Who has fallen below the league keeps its cards.
        const bool isLocked = isAhead && !owned.GetPlayerDataByIdn(cards[i]->CardUID);
        mCardList.emplace_back(&LeaguePlayerCards::TakeCard(*cards[i], m_cardGrid->Object()));
        mCardList.back()->SetLock(isLocked, !isLocked);
    }
    m_cardGrid->Reposition();
}

void LeagueInfo::Release() {
    LeagueInfo_Base::Release();
    ReleaseCards();
}

void LeagueInfo::ReleaseCards() {
    for (const Ref<Control_PlayerCard>& card : std::exchange(mCardList, {})) card->ReturnPool();
}

Vec3 LeagueInfo::ScrollPos() const { return m_cardGrid->Place().Position(); }

Routine<> LeagueInfo::CoPlayUnlockAni() {
    for (const auto& card : mCardList) card->SetLock(true, false);
    for (size_t i = 0; i < mCardList.size(); ++i) co_await Seconds(mCardList[i]->PlayUnlock());
}

void LeagueInfo::OnMoreClick() { m_actions.onMore(mLeagueInfo->LeagueIDN); }

DESCRIBE(LeagueInfo)
