#include "Script/UI/Club/PopupClubRequest.h"

#include "Script/ClientGameData/ModelEvents.h"
#include "Script/Data/Texts/KXUtil_Text.h"
#include "Script/UI/Club/ClubAccess.h"
#include "Script/UI/Controls/Control_PlayerCard.h"
#include "Script/UI/Framework/ScreenSample.h"
#include "Script/UI/Lobby/LobbyGetCardEffect.h"
#include "Script/UI/Lobby/LobbyUISet.h"
#include "Script/UI/Widgets/OptionalParts.h"
#include "Script/UI/Widgets/TimerUI.h"
#include "engine/ui/InputField.h"
#include "engine/ui/StateLooks.h"

using namespace ClubUI;

Answer<PopupClubRequest::ReturnInfo> PopupClubRequest::ShowBase(eType type) {
    StopRoutines();
    m_Type = type;
    mReturnEvent = eEvent::Cancel;
    Object().Get<StateLooks>()->Set(NameOf(type));
    m_answer.Set({});  // for an opener that still waits
    return m_answer = {};
}

Answer<PopupClubRequest::ReturnInfo> PopupClubRequest::ShowJoin() {
    m_InputMessage->Set(Extensions::Get(eString::Club_Apply_Info_DefaultMsg));
    return ShowBase(eType::Join);
}

Answer<PopupClubRequest::ReturnInfo> PopupClubRequest::ShowRecvieCard(const StaticData::sd_PlayerCard& card,
                                                                      int count) {
    const auto answer = ShowBase(eType::RecvieCard);
    if (!mControlPlayerCard) mControlPlayerCard = Control_Base::Get<Control_PlayerCard>(m_ParentCard);
    mControlPlayerCard->SetWidth(m_ParentCard->Get<Widget>()->Width());
    mControlPlayerCard->Set_Buy(card, count);
    return answer;
}

Answer<PopupClubRequest::ReturnInfo> PopupClubRequest::ShowResetRequest() {
    const auto answer = ShowBase(eType::ResetRequest);
    Start(CountDown());
    return answer;
}

Routine<> PopupClubRequest::CountDown() {
    while (TimeToNextCardRequest() > TimeSpan()) {
        WriteTimeLeft(*m_LabelTime, KXUtil::GetTimeSpanThree(TimeToNextCardRequest()));
        Write(m_LabelResetPrice, PriceOfNextCardRequest());
        co_await NextFrame();
    }
    Close(eEvent::Cancel);
}

void PopupClubRequest::Close(eEvent event) {
    mReturnEvent = event;
    Hide();
}

void PopupClubRequest::OutFocus(bool isHide) {
    BaseUI::OutFocus(isHide);
    m_answer.Set({mReturnEvent, m_ParentCard->place.Position(), m_Type == eType::Join ? m_InputMessage->Value() : ""});
}

// ---- the cards that came while the player was away

namespace {

Routine<> PresentReceivedCards(const StaticData::sd_PlayerCard* card, int count) {
    const auto closed = co_await KXUIManager::Instance()->OpenUI<PopupClubRequest>()->ShowRecvieCard(*card, count);
    if (LobbyUISet* lobby = LobbyUISet::InFront())
        lobby->m_LobbyGetCardEffect->Play(count, card->CardGrade, closed.m_EffectWorldPos);
}

void ConnectReceivedCards(ServerInfo& session) {
    EventManager::Instance().AddHandler<OnShowReceivedClubCards>(
        {&session, "PresentReceivedCards", [](const OnShowReceivedClubCards& received) {
             received.presentation = Run(PresentReceivedCards(received.card, received.count));
         }});
}

}  // namespace

SESSION_SETUP(ConnectReceivedCards)

DESCRIBE(PopupClubRequest)
SCREEN(PopupClubRequest, [](PopupClubRequest& popup) { popup.ShowJoin(); })
SCREEN_STATE(PopupClubRequest, cards, [](PopupClubRequest& popup) {
    popup.ShowRecvieCard(*Model<ClientGameData::PlayersBaseInfo>().mList.front()->Table(), 8);
})
SCREEN_STATE(PopupClubRequest, reset, [](PopupClubRequest& popup) {
    Relations().SetRequestCardTime(ServerInfo::ServerTime() + TimeSpan::Minutes(200), false);
    popup.ShowResetRequest();
})
