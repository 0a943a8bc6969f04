#include "Script/UI/Cards/SquadEditor.h"

#include "Script/ClientGameData/GameDataManager.h"
#include "Script/ClientGameData/PlayersBaseInfo.h"
#include "Script/ClientGameData/PlayersStatInfo.h"
#include "Script/Session/ServerInfo.h"
#include "Script/UI/Cards/CardMenu_Keystone.h"
#include "Script/UI/Cards/CardMenu_LineUp.h"
#include "Script/UI/Cards/CardMenu_Replace.h"
#include "Script/UI/Cards/LineUpRules.h"
#include "Script/UI/Cards/PlayerCardInfo.h"
#include "Script/UI/Controls/Control_PlayerCard.h"
#include "Script/UI/Controls/Control_SelectPlayerCard.h"
#include "Script/UI/Emoji/EmojiInvenUI.h"
#include "Script/UI/Framework/BackKeyManager.h"
#include "Script/UI/Uniforms/UniformInvenUI.h"
#include "Script/UI/Widgets/UIScrollViewBound.h"
#include "engine/anim/Curve.h"
#include "engine/render/Theme.h"
#include "engine/ui/Button.h"

using ClientGameData::GameDataManager;
using ClientGameData::PlayersStatInfo;
using PacketData::eLineupType;

namespace {

constexpr float JumpStrength = 8, NudgeStrength = 6;  // of the view's spring
constexpr float SelectCardAddMovePos = 20;            // kept free beside a selected card
constexpr int SelectedDepth = 110;

int64_t SeqOf(const SquadEditor::Card& card) { return card->m_pd_PlayerData->player_seq; }
int IdOf(const SquadEditor::Card& card) { return card->m_pd_PlayerData->player_idn; }

}  // namespace

void SquadEditor::OnCreate() {
    BaseUI::OnCreate();
    m_leave->onClick.Set(Call<&SquadEditor::OnClick_Back>(this));
    m_order->onClick.Set(Call<&SquadEditor::OnClick_BatterOrder>(this));
    m_uniform->onClick.Set(Call<&SquadEditor::OnClick_Uniform>(this));
    m_emoji->onClick.Set(Call<&SquadEditor::OnClick_Emoji>(this));
    m_CardMenu_Replace->Action_Cancel.Add(Call<&SquadEditor::Off_SelectCard>(this));
    m_CardMenu_Collection->OnSorting.Add(Call<&SquadEditor::Off_SelectCard>(this));
    m_CardMenu_Replace->CardInfoTypeChange.Add(Call<&SquadEditor::Redraw>(this));
}

void SquadEditor::Focus(bool isNew) {
    BaseUI::Focus(isNew);
    if (isNew) {
        BackKeyManager::Instance()->Add_BackKeyAction(Call<&SquadEditor::OnClick_Back>(this));
        FitView();
        View->ResetPosition();
    }
    m_GoAlramEmoji->SetActive(ServerInfo::Instance()->NewItem().IsAlramEmoji());
    m_GoAlramUniform->SetActive(ServerInfo::Instance()->NewItem().IsAlramUniform());
    GameDataManager::AddHandle<PlayersStatInfo>(Call<&SquadEditor::RefreshPlayerCard>(this));
}

// The squad holds a swap from its first moment, so one that is cut short here is saved as well.
void SquadEditor::OutFocus(bool isHide) {
    BaseUI::OutFocus(isHide);
    if (isHide) BackKeyManager::Del_BackKeyActionOf(this);
    GameDataManager::RemoveOwner(this);
    ComeToRest();
    if (CurLineUpIDN != eLineupType::None) Save();
    if (isHide) CurLineUpIDN = eLineupType::None;
    if (mSelectObject) std::exchange(mSelectObject, nullptr)->ReturnPool();
    m_CardMenu_Collection->ReturnPool();
    m_CardMenu_LineUp->ReturnPool();
}

void SquadEditor::ComeToRest() {
    StopRoutines();
    Deselect();
    SetState(eState::None);
    KeyStoneUI->Close();
    for (Control_PlayerCard* card : m_flights->AllDown<Control_PlayerCard>(true)) card->ReturnPool();
}

// ---- drawing

void SquadEditor::Edit(eLineupType lineUp, Squad squad) {
    ComeToRest();
    CurLineUpIDN = lineUp;
    m_squad = std::move(squad);
    const bool ownLevels = lineUp != eLineupType::EventMode_FullCount && lineUp != eLineupType::VexorLeague;
    m_CardMenu_Collection->Set(m_squad, ownLevels, Call<&SquadEditor::Dress>(this));
    FitView();
    Redraw();
}

void SquadEditor::SetState(eState state) {
    m_State = state;
    // Some of this screen's own buttons test it too.
    m_LockMoneyUI = state == eState::CardMoving || state == eState::ActiveKeyStone;
    View->SetEnabled(!m_LockMoneyUI);
    m_CardMenu_Collection->Active_Top(!IsReplacing());
    if (!IsReplacing()) m_CardMenu_Replace->Close();
}

bool SquadEditor::IsReplacing() const {
    return m_State == eState::ChangePosition || m_State == eState::Repleace || m_State == eState::AddBench;
}

void SquadEditor::Redraw() {
    m_CardMenu_LineUp->Set(m_squad, Call<&SquadEditor::Dress>(this));
    m_CardMenu_Collection->Redraw();
    ShowSelection();
}

void SquadEditor::Dress(Control_PlayerCard& widget, const CollectedCard& card) {
    const auto onClick = Call<&SquadEditor::Set_SelectCard>(this);
    const bool isAway = (IsReplacing() || m_State == eState::CardMoving) && card.owned &&
                        (card.owned == mSelectedCard || card.owned == m_partner);
    widget.Set_UIScrollView(View);
    if (!card.row || isAway) return widget.Set_Normal(Card{});
    if (!card.owned) {
        widget.Set_CardMenuCollection(*card.row, onClick);
        return widget.SetLock(true, true);
    }
    ShowInLineUp(widget, card.owned, CurLineUpIDN, onClick);
    if (!IsReplacing()) {
        if (!widget.Update_NewPlayer(true)) widget.Update_NotiLevelUp(true);
    } else if (CanSwap(mSelectedCard, card.owned)) {
        widget.Set_Info(m_CardMenu_Replace->IsShowStat());
        widget.SetActive_Info(true, CurLineUpIDN == eLineupType::VexorLeague);
    } else {
        widget.SetDisable(true);
    }
}

// Any card may have changed: a level-up spends gold, and may lift the boosted cards.
void SquadEditor::RefreshPlayerCard() {
    if (CurLineUpIDN == eLineupType::None) return;
    Redraw();
    if (mSelectedCard && m_State == eState::None) On_SelectCard(*FindCard(IdOf(mSelectedCard)));
}

Control_PlayerCard* SquadEditor::FindCard(int cardUID) {
    Control_PlayerCard* onBoard = m_CardMenu_LineUp->FindPlayerCard(cardUID);
    return onBoard ? onBoard : m_CardMenu_Collection->FindLineupCard(cardUID);
}

// ---- the view

void SquadEditor::FitView(int extraWidth) {
    Widget& bound = *View->widget_Bound;
    const SceneObject& content = *bound.Object().Parent();
    const float screenWidth = View->GetPanel()->ViewSize().x;
    const float margin = (screenWidth - static_cast<float>(m_body->Width())) / 2;
    const float end = content.place.ToLocal(m_CardMenu_Collection->Object().Get<Widget>()->WorldCorners()[2]).x;
    bound.SetRect({-margin, 0, std::max(margin + end + static_cast<float>(extraWidth), screenWidth), 2});
    View->InvalidateBounds();
}

void SquadEditor::ScrollFromStart(float distance) {
    v_beforeCompellingPos = View->Place().LocalPosition();
    const Rect window = View->GetPanel()->View();
    const Bounds& content = View->ContentBounds();
    const float left = content.Min().x + std::min(distance, content.Size().x - window.width);
    View->MoveRelative({window.x - left, 0, 0}, JumpStrength);
}

void SquadEditor::ScrollIntoView(const Control_PlayerCard& card) {
    const Rect window = View->GetPanel()->View();
    const Corners corners = card.Object().Get<Widget>()->WorldCorners();
    const float overLeft = window.x - View->Place().ToLocal(corners[0]).x;
    const float overRight = View->Place().ToLocal(corners[2]).x - (window.x + window.width);
    if (overRight > 0) View->MoveRelative({-overRight - SelectCardAddMovePos, 0, 0}, NudgeStrength);
    else if (overLeft > 0) View->MoveRelative({overLeft + SelectCardAddMovePos, 0, 0}, NudgeStrength);
}

void SquadEditor::ScrollToCard(int cardUID) {
    if (const Control_PlayerCard* card = FindCard(cardUID)) ScrollIntoView(*card);
}

// ---- selecting

void SquadEditor::Set_SelectCard(Control_PlayerCard& card) {
    if (IsReplacing()) {
        if (card.mPlayerInfo && CanSwap(mSelectedCard, card.mPlayerInfo))
            Start(Exchange(card.mPlayerInfo, card.Place().Position()));
    } else if (m_State != eState::None || !card.m_sd_PlayerCard) {
        return;
    } else if (!card.mPlayerInfo) {
        OpenCardInfo()->Set(*card.m_sd_PlayerCard, 0);
    } else if (card.mPlayerInfo == mSelectedCard) {
        Deselect();
    } else {
        On_SelectCard(card);
        ScrollIntoView(card);
    }
}

Control_SelectPlayerCard* SquadEditor::TakeSelectionMenu() {
    return Control_Base::Get<Control_SelectPlayerCard>(&Object());
}

void SquadEditor::On_SelectCard(Control_PlayerCard& card) {
    using eCondition = Control_SelectPlayerCard::eCondition;
    if (m_State != eState::None || !card.mPlayerInfo) return;
    if (!mSelectObject) {
        mSelectObject = TakeSelectionMenu();
        mSelectObject->OnAction_CardInfo = mSelectObject->OnAction_LevelUp = Call<&SquadEditor::OnClick_Info>(this);
        mSelectObject->OnAction_Replace = {this, "Replace", [this](Control_PlayerCard&) { OnClick_Repleace(); }};
    }
    mSelectedCard = card.mPlayerInfo;
    ClientGameData::Model<ClientGameData::PlayersBaseInfo>().MarkNew(*mSelectedCard, false);
    card.Update_NewPlayer(true);
    mSelectObject->OnSelect(card, CanReplace(card) ? eCondition::Replace : eCondition::None, SelectedDepth);
    ShowSelection();
}

void SquadEditor::Deselect() {
    if (mSelectObject) mSelectObject->OffSelect();
    mSelectedCard = m_partner = nullptr;
    ShowSelection();
}

void SquadEditor::Off_SelectCard() {
    if (m_LockMoneyUI) return;
    Deselect();
    if (!IsReplacing()) return;
    SetState(eState::None);
    Redraw();
    View->MoveTarget(v_beforeCompellingPos, JumpStrength);
}

// ---- swapping

void SquadEditor::OnClick_Repleace() {
    if (m_State != eState::None || !mSelectedCard) return;
    mSelectObject->OffSelect();
    m_CardMenu_Replace->Set(mSelectedCard, CurLineUpIDN, FindCard(IdOf(mSelectedCard))->Place().Position());
    SetState(m_squad.Holds(SeqOf(mSelectedCard)) ? eState::ChangePosition : eState::Repleace);
    ScrollFromStart(0);
    Redraw();
}

Routine<> SquadEditor::Exchange(Card partner, Vec3 partnerFrom) {
    const Card chosen = mSelectedCard;
    m_partner = partner;
    m_squad.Swap(SeqOf(chosen), SeqOf(partner));
    m_CardMenu_Collection->Repleace({chosen->Table(), chosen}, {partner->Table(), partner});
    SetState(eState::CardMoving);
    Redraw();
    Start(Fly(partner, partnerFrom));
    co_await Fly(chosen, m_CardMenu_Replace->tf_cardpos->place.Position());

    if (m_CardMenu_LineUp->isShowKeyStoneUI(chosen, partner)) {
        SetState(eState::ActiveKeyStone);
        Redraw();
        ScrollFromStart(0);
        co_await KeyStoneUI->Show(m_CardMenu_LineUp->PlayerAt(eDefensePosition::BASE2),
                                  m_CardMenu_LineUp->PlayerAt(eDefensePosition::SHORTSTOP), CurLineUpIDN);
    }
    Deselect();
    SetState(eState::None);
    Redraw();
    m_CardMenu_LineUp->SetActivePositionBufEffect(chosen, partner);
}

// A copy of the card flies to the card's place, which may be scrolling meanwhile.
Routine<> SquadEditor::Fly(Card card, Vec3 from) {
    auto* copy = Control_Base::Get<Control_PlayerCard>(m_flights);
    copy->SetWidth(Control_PlayerCard::SmallWidth);
    ShowInLineUp(*copy, card, CurLineUpIDN);
    for (float part = 0; part < 1; part += Time().UnscaledDelta() / TimeOf("Card.Flight")) {
        copy->Place().SetPosition(Mix(from, FindCard(IdOf(card))->Place().Position(), Ease(EaseKind::EaseOut, part)));
        co_await NextFrame();
    }
    copy->ReturnPool();
}

// ---- buttons

void SquadEditor::OnClick_Info(Control_PlayerCard& card) { OpenCardInfo()->Set(card.mPlayerInfo, CurLineUpIDN); }

void SquadEditor::OnClick_BatterOrder() {
    if (m_State == eState::None) OpenBatterOrder();
}

void SquadEditor::OnClick_Uniform() {
    if (!m_LockMoneyUI) KXUIManager::Instance()->OpenUI<UniformInvenUI>();
}

void SquadEditor::OnClick_Emoji() {
    if (!m_LockMoneyUI) KXUIManager::Instance()->OpenUI<EmojiInvenUI>();
}

void SquadEditor::OnClick_Back() {
    if (m_State == eState::None) Hide();
    else Off_SelectCard();
}

DESCRIBE(SquadEditor)
