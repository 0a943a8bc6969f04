#include "Script/UI/Cards/CardMenu_LineUp.h"

#include "Script/ClientGameData/GameDataManager.h"
#include "Script/Data/Tables/KXTableData.h"
#include "Script/Data/Tables/SkillTable.h"
#include "Script/Framework/Single.h"
#include "Script/Records/Cards.h"
#include "Script/UI/Cards/Squad.h"
#include "Script/UI/Controls/Control_PlayerCard.h"
#include "Script/UI/Framework/BaseUI.h"

namespace {

constexpr size_t Nine = 9;

bool HasSkill(const CardMenu_LineUp::Card& card, eSkillCondition condition) {
    const SkillData* skill = card ? TableOf<SkillTable>().Get_SkillData(card->Table()->Skill1) : nullptr;
    return skill && skill->Condition == condition;
}

}  // namespace

const CardMenu_LineUp* CardMenu_LineUp::Open() {
    const BaseUI* screen = KXUIManager::Instance()->CurrentBaseUI();
    return screen ? screen->Object().GetDown<CardMenu_LineUp>() : nullptr;
}

void CardMenu_LineUp::Set(const Squad& squad, const CardMenu_Collection::Dresser& dress) {
    const auto* account = ClientGameData::GameDataManager::GetData<ClientGameData::PlayersBaseInfo>();
    const std::vector<int64_t> board = squad.Board();
    m_players.assign(LineUpCardPos.size(), nullptr);
    m_widgets.resize(LineUpCardPos.size());
    for (size_t i = 0; i < LineUpCardPos.size(); ++i) {
        if (i < board.size()) m_players[i] = account->GetPlayerDataBySeq(board[i]);
        if (!m_widgets[i]) m_widgets[i] = Control_Base::Get<Control_PlayerCard>(LineUpCardPos[i]);
        m_widgets[i]->SetWidth(Control_PlayerCard::SmallWidth);
        dress(*m_widgets[i], CollectedCard{m_players[i] ? m_players[i]->Table() : nullptr, m_players[i]});
    }
    SkillEffectsForPositionBuf->SetActive(false);
}

void CardMenu_LineUp::ReturnPool() {
    for (Control_PlayerCard* widget : std::exchange(m_widgets, {}))
        if (widget) widget->ReturnPool();
    m_players.clear();
}

// ---- who stands where

size_t CardMenu_LineUp::ExtraPitchers() const { return LineUpCardPos.size() - Nine; }

int CardMenu_LineUp::PlaceOf(int cardUID) const {
    for (size_t i = 0; i < m_players.size(); ++i)
        if (m_players[i] && m_players[i]->m_pd_PlayerData->player_idn == cardUID) return static_cast<int>(i);
    return -1;
}

Control_PlayerCard* CardMenu_LineUp::FindPlayerCard(int cardUID) const {
    const int place = PlaceOf(cardUID);
    return place < 0 ? nullptr : m_widgets[static_cast<size_t>(place)].Get();
}

int CardMenu_LineUp::GetIndexPlayerCard(int cardUID) const {
    const int place = PlaceOf(cardUID);
    return place < 0 ? -1 : std::max(place - static_cast<int>(ExtraPitchers()), 0);
}

CardMenu_LineUp::Card CardMenu_LineUp::PlayerAt(eDefensePosition position) const {
    return m_players.at(ExtraPitchers() + static_cast<size_t>(position) - 1);
}

// ---- skills that depend on the position

bool CardMenu_LineUp::isShowKeyStoneUI(const Card& first, const Card& second) const {
    const Card pair[] = {PlayerAt(eDefensePosition::BASE2), PlayerAt(eDefensePosition::SHORTSTOP)};
    return std::ranges::any_of(pair, [&](const Card& card) { return card == first || card == second; }) &&
           std::ranges::any_of(pair, [](const Card& card) { return HasSkill(card, eSkillCondition::SS2BStatUp); });
}

void CardMenu_LineUp::SetActivePositionBufEffect(const Card& first, const Card& second) {
    const Card& card = HasSkill(first, eSkillCondition::PositionBuff) ? first : second;
    if (!HasSkill(card, eSkillCondition::PositionBuff)) return;
    const int id = card->Table()->CardUID;
    const eDefensePosition position = PacketData::pd_Lineup::GetDefensePosition(GetIndexPlayerCard(id));
    if (position < eDefensePosition::BASE1 || position > eDefensePosition::SHORTSTOP) return;
    SkillEffectsForPositionBuf->place.SetPosition(FindPlayerCard(id)->Place().Position());
    SkillEffectsForPositionBuf->SetActive(true);
}

DESCRIBE(CardMenu_LineUp)
