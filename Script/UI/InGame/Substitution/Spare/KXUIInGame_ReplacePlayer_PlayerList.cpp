#include "Script/UI/InGame/Substitution/Spare/KXUIInGame_ReplacePlayer_PlayerList.h"

#include "Script/Data/Tables/KFSLocalization.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/UI/Controls/Control_PlayerCard.h"
#include "Script/UI/InGame/MatchFacts.h"
#include "Script/UI/InGame/Substitution/Spare/KXUIInGame_ReplacePlayer_Info.h"
#include "Script/UI/Kit/ListBox.h"
#include "Script/UI/Widgets/OptionalParts.h"
#include "engine/ui/Sprite.h"

void KXUIInGame_ReplacePlayer_PlayerList::Set(const KXActor& outgoing, std::vector<Candidate> candidates,
                                              Callback<int> onReplace) {
    m_outgoing = &outgoing;
    m_candidates = std::move(candidates);
    m_selectedCallback = std::move(onReplace);
    m_selectedPlayer = nullptr;
    m_currentToggleIndex = 0;
    m_isAscending = false;
    SetSort();
}

void KXUIInGame_ReplacePlayer_PlayerList::OnClickSortBtn(int toggle) {
    const auto index = static_cast<size_t>(toggle);
    if (!m_outgoing) return;
    m_isAscending = std::exchange(m_currentToggleIndex, index) == index && !m_isAscending;
    SetSort();
}

void KXUIInGame_ReplacePlayer_PlayerList::SetSort() {
    const auto stats = KXUIInGame_ReplacePlayer_Info::StatsOf(*m_outgoing);
    for (size_t i = 0; i < m_toggles.size(); ++i) {
        const SortToggle& toggle = m_toggles[i];
        Show(toggle.tile, i < stats.size());
        if (i < stats.size()) Write(toggle.caption, KFSLocalization::Get(stats[i].name));
        Show(toggle.on, i == m_currentToggleIndex);
        Show(toggle.upDownImage, i == m_currentToggleIndex);
        toggle.upDownImage->Get<Sprite>()->sprite = m_isAscending ? "Up" : "Down";
    }
    std::ranges::stable_sort(m_candidates, {}, [&](const Candidate& candidate) {
        const float value = (*candidate.player->Info().*stats[m_currentToggleIndex].value)();
        return std::pair(candidate.from, m_isAscending ? value : -value);
    });
    cards->Fill<Control_PlayerCard>(m_candidates.size(), [this](Control_PlayerCard& card, size_t i) {
        const bool isUsed = m_candidates[i].from == Candidate::From::Used;
        MatchFacts::ShowCard(card, *m_candidates[i].player->Info());
        card.SetDisable(isUsed);
        card.SetOnClickCard(isUsed ? Control_PlayerCard::ClickAction()
                                   : Call<&KXUIInGame_ReplacePlayer_PlayerList::OnClickPlayer>(this));
        Show(card.Object().Child("Chosen"), m_candidates[i].player == m_selectedPlayer);
    });
    Show(m_selectUI, m_selectedPlayer != nullptr);
}

void KXUIInGame_ReplacePlayer_PlayerList::OnClickPlayer(Control_PlayerCard& card) {
    for (const Candidate& candidate : m_candidates)
        if (candidate.player->Info()->CardUID == card.m_sd_PlayerCard->CardUID) m_selectedPlayer = candidate.player;
    SetSort();
    Write(m_selectName, MatchFacts::PlayerName(*m_selectedPlayer->Info()));
    MatchFacts::ShowSkill(*m_selectedPlayer->Info(), *m_skillIcon, *m_selectDec);
}

void KXUIInGame_ReplacePlayer_PlayerList::OnClickReplace() {
    const Callback<int> onReplace = m_selectedCallback;  // a copy: it fills this list anew
    if (m_selectedPlayer) onReplace(m_selectedPlayer->Info()->CardUID);
}

DESCRIBE(KXUIInGame_ReplacePlayer_PlayerList::SortToggle)
DESCRIBE(KXUIInGame_ReplacePlayer_PlayerList)
