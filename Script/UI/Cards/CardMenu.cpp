/*
 * Edits one line-up at a time on top of SquadEditor, as a working copy in m_squad that is compared
 * with the stored line-up. Refresh_UI loads the copy, and Check_DiffandSend writes it back and
 * sends it when the two differ. Each switch to another line-up therefore has to save before it
 * loads. BatterOrder gets the batting part and returns it through SaveBatterOrder.
 */
#include "Script/UI/Cards/CardMenu.h"

#include "Script/ClientGameData/GameDataManager.h"
#include "Script/ClientGameData/LineUpInfo.h"
#include "Script/ClientGameData/UserInfo.h"
#include "Script/Framework/KXUtil.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Presentation/SoundManagerKXT.h"
#include "Script/Network/Messages/Cards.h"
#include "Script/Session/ServerInfo.h"
#include "Script/UI/Cards/BatterOrder.h"
#include "Script/UI/Cards/CardMenu_LineUp.h"
#include "Script/UI/Cards/PlayerCardInfo.h"
#include "Script/UI/Controls/CardFace.h"
#include "Script/UI/Controls/Control_PlayerCard.h"
#include "Script/UI/Framework/ScreenSample.h"
#include "Script/UI/Widgets/UIScrollViewBound.h"
#include "engine/ui/StateLooks.h"

using namespace ClientGameData;
using PacketData::eLineupType;

void CardMenu::OnCreate() {
    SquadEditor::OnCreate();
    View->onDragStarted.Add(Call<&SquadEditor::Off_SelectCard>(this));
}

void CardMenu::Focus(bool isNew) {
    SquadEditor::Focus(isNew);
    Single::Sound()->PlaySoundMainBGM(eSoundID::SoundBGM_lobby_01);
    // Back in front, the screen reloads from the stored line-up. A new one is left alone, since
    // Set has yet to choose its line-up.
    if (!isNew && CurLineUpIDN != eLineupType::None) Refresh_UI(CurLineUpIDN);
}

void CardMenu::Set(eKind kind) {
    KXUtil::Log("set : {0}", kind);
    Check_DiffandSend();  // the screen may have been open already
    Refresh_UI(kind == eKind::League ? Model<LineUpInfo>().SelectedLineup() : eLineupType::EventMode_FullCount);
}

void CardMenu::Refresh_UI(eLineupType lineUp) {
    const auto stored = Model<LineUpInfo>().GetLineup(lineUp, true);
    Edit(lineUp, {stored->slot_player_seqs, stored->hitter_player_seqs});
    go_LeagueLineUp->SetActive(lineUp != eLineupType::EventMode_FullCount);
    // Siblings count from 0, so the first tab matches the line-up of value 1. The order of the
    // tabs must follow the values of eLineupType.
    for (const SceneObject* tab : go_LeagueLineUp->Children())
        SetLookIfAny(*tab, tab->Sibling() + 1 == static_cast<int>(lineUp) ? "On" : "Off");
}

void CardMenu::OnClick_LineUp123(int number) {
    // Line-ups can't be switched in the middle of another editing state.
    if (State() != eState::None) return;
    // Must come before Refresh_UI, which replaces both the edited squad and the current line-up;
    // the changes would be lost otherwise.
    Check_DiffandSend();
    Refresh_UI(static_cast<eLineupType>(number));
}

// ---- rules

// The pitcher and the catcher have nobody on the board to change places with.
bool CardMenu::CanReplace(Control_PlayerCard& card) const {
    const bool isAlone =
        card.m_GroupPosition == eGroupPosition::Pitcher || card.m_GroupPosition == eGroupPosition::Catcher;
    // A pitcher or catcher outside the line-up may still be chosen to replace the one in it. A
    // banned card is refused wherever it is.
    return !(isAlone && m_CardMenu_LineUp->IsContainLineUP(card.m_sd_PlayerCard->CardUID)) &&
           !card.Face().Shown(eCardMark::Ban);
}

// Only the other card has to be in the line-up here; the selected one may come from the
// collection. Both need the same group, so an infielder changes places only with an infielder.
bool CardMenu::CanSwap(const Card& selected, const Card& other) const {
    return m_squad.Plays(other->m_pd_PlayerData->player_seq) &&
           selected->Table()->GroupPosition == other->Table()->GroupPosition;
}

// ---- other screens

PlayerCardInfo* CardMenu::OpenCardInfo() const { return KXUIManager::Instance()->OpenUI<PlayerCardInfo>(); }

void CardMenu::OpenBatterOrder() {
    // BatterOrder works on its own copy, so m_squad keeps the old batting order unless
    // SaveBatterOrder is called.
    KXUIManager::Instance()->OpenUI<BatterOrder>()->Set(CurLineUpIDN, m_squad.batting,
                                                        Call<&CardMenu::SaveBatterOrder>(this));
}

void CardMenu::Set_TutorialSelectCard(int cardUID, bool isLineUp) {
    Control_PlayerCard* card =
        isLineUp ? m_CardMenu_LineUp->FindPlayerCard(cardUID) : m_CardMenu_Collection->FindLineupCard(cardUID);
    if (card) Set_SelectCard(*card);
}

void CardMenu::On_SelectCardAndLevelUp(int cardUID) {
    Control_PlayerCard* card = FindCard(cardUID);
    if (!card) return;
    Set_SelectCard(*card);
    // A card without player info is still selected, but opens no info screen.
    // On_SelectCardAndReplace is stricter and leaves such a card untouched.
    if (card->mPlayerInfo) OnClick_Info(*card);
}

void CardMenu::On_SelectCardAndReplace(int cardUID) {
    Control_PlayerCard* card = m_CardMenu_Collection->FindLineupCard(cardUID);
    if (!card || !card->mPlayerInfo) return;
    On_SelectCard(*card);
    OnClick_Repleace();
}

// ---- saving

void CardMenu::SaveBatterOrder(const std::vector<int64_t>& order) {
    // An unchanged order returns before the comparison, so other edits of the squad wait for a
    // later save.
    if (order == m_squad.batting) return;
    m_squad.batting = order;
    Check_DiffandSend();
}

// Without a connection nothing is stored either, so that the stored line-ups stay the server's.
void CardMenu::Check_DiffandSend() {
    if (!ServerInfo::CanSend()) return;
    const auto stored = Model<LineUpInfo>().GetLineup(CurLineUpIDN);
    if (!stored || m_squad == Squad{stored->slot_player_seqs, stored->hitter_player_seqs}) return;
    // Writes into the stored line-up itself, so the next comparison finds no difference and the
    // same change isn't sent twice.
    stored->slot_player_seqs = m_squad.slots;
    stored->hitter_player_seqs = m_squad.batting;
    Tcp::Session::Game::LineupSet request;
    // The request gets its own copy of the whole line-up, so later edits of the stored one don't
    // reach it.
    request.lineup = std::make_shared<PacketData::pd_Lineup>(*stored);
    ServerInfo::C2S_Send(request);
}

void CardMenu::Save() {
    if (!ServerInfo::CanSend()) return;
    // Sends the line-up's content before the message that selects it. The event's line-up is never
    // made the selected one, and one that is selected already needs no second message.
    Check_DiffandSend();
    if (CurLineUpIDN == eLineupType::EventMode_FullCount || CurLineUpIDN == Model<LineUpInfo>().SelectedLineup())
        return;
    // The choice is stored at once, without waiting for the server's answer.
    Model<UserInfo>().Data().SelectedLineupIDN = CurLineUpIDN;
    Tcp::Session::Game::LineupSelect request;
    request.lineup_idn = CurLineUpIDN;
    ServerInfo::C2S_Send(request);
}

DESCRIBE(CardMenu)
SCREEN(CardMenu, [](CardMenu& menu) {
    menu.Set(CardMenu::eKind::League);
    menu.Set_TutorialSelectCard(menu.m_CardMenu_LineUp->PlayerAt(eDefensePosition::SHORTSTOP)->Table()->CardUID, true);
})
SCREEN_STATE(CardMenu, replace, [](CardMenu& menu) {
    menu.Set(CardMenu::eKind::League);
    // Takes the first infielder of the collection and returns, so the sample shows a single
    // replacement in progress.
    for (const CollectedCard& card : menu.m_CardMenu_Collection->Cards())
        if (card.row->GroupPosition == eGroupPosition::InFielder)
            return menu.On_SelectCardAndReplace(card.row->CardUID);
})
