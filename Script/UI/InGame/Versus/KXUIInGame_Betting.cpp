#include "Script/UI/InGame/Versus/KXUIInGame_Betting.h"

#include "Script/ClientGameData/GameDataManager.h"
#include "Script/ClientGameData/Goods.h"
#include "Script/Data/Tables/KFSLocalization.h"
#include "Script/Framework/GameEvents.h"
#include "Script/Framework/Ids/eString.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Peer/PanelFacts.h"
#include "Script/Match/Presentation/SoundManagerKXT.h"
#include "Script/Network/Messages/Relay.h"
#include "Script/Platform/Analytics/Analytics.h"
#include "Script/Platform/Analytics/CorexPlatform.h"
#include "Script/Platform/Analytics/EventRecords.h"
#include "Script/Records/LoginRecord.h"
#include "Script/UI/InGame/Versus/TalkBubble.h"
#include "Script/UI/Widgets/OptionalParts.h"
#include "engine/ui/StateLooks.h"

using namespace Tcp::PVP;

namespace {

pd_BettingData BetOf(const S2C_BettingPointNotify& notice, int64_t account) {
    const auto bet = notice.betting_info.Get(account);
    return bet ? *bet : pd_BettingData();
}

}  // namespace

KXUIInGame_Betting::Display KXUIInGame_Betting::DisplayOf(const Notice& notice, int64_t account) {
    using enum eBettingState;
    const pd_BettingData own = BetOf(notice, account);
    const int stake = own.my_betting_value;
    switch (notice.betting_state) {
    case Betting: return {own.is_last_betting ? "Waiting" : "Challenged", stake, 2 * stake};
    case BettingNotEnoughWait:
    case BettingOnlyCall: return {"Waiting", stake, 2 * stake};
    case BettingBoth: return {"Waiting", stake, 4 * stake};
    case BettingNotEnough: return {"Waiting", stake};
    case BettingMax: return {"Waiting", stake, std::nullopt, true};
    default: return {"Open", stake};
    }
}

std::optional<eString> KXUIInGame_Betting::NoteOf(const Notice& notice, int64_t account, int64_t gold) {
    const auto whoLacks = [&](int64_t stakes) {
        return gold < stakes * BetOf(notice, account).my_betting_value
                   ? eString::Vexor_Ingame_Betting_Noti_My_Lack
                   : eString::Vexor_Ingame_Betting_Noti_Opponent_Lack;
    };
    switch (notice.betting_state) {
    case eBettingState::BettingNotEnoughWait: return whoLacks(4);
    case eBettingState::BettingNotEnough: return whoLacks(2);
    case eBettingState::BettingMax: return eString::Vexor_Ingame_Betting_Noti_MaxBetting;
    default: return std::nullopt;
    }
}

void KXUIInGame_Betting::OnCreate() {
    IngameUI::OnCreate();
    EventManager::Instance().AddHandler<OnBettingEvent>(Call<&KXUIInGame_Betting::OnBetting>(this));
}

void KXUIInGame_Betting::Present(bool shown) {
    IngameUI::Present(shown);
    if (!shown || !m_notice) return;
    const bool isOpen = Port().IsOpen(eCtrlOrder::Bet);
    looks->Set(isOpen ? DisplayOf(*m_notice, Single::Login()->AccountIdx).look : "Waiting");
}

void KXUIInGame_Betting::OnBettingClick() {
    if (!Facts().betAsked && !Port().Bet()) OnClickBubbleBox();
}

void KXUIInGame_Betting::OnClickBubbleBox() {
    const int64_t gold = ClientGameData::Model<ClientGameData::Goods>().GetGoodsValue(eGoodsType::GOLD);
    const auto note = m_notice ? NoteOf(*m_notice, Single::Login()->AccountIdx, gold) : std::nullopt;
    if (!note) return m_bubble->Object().SetActive(false);
    Write(m_bubbleText, KFSLocalization::Get(*note));
    m_bubble->Play();
}

void KXUIInGame_Betting::OnBetting(const OnBettingEvent& event) {
    const Notice& notice = *event.noti;
    const bool isOwnBet =
        Single::Login()->IsThatMe(notice.request_account_idx) &&
        (notice.response_betting_type == eBettingType::Betting || notice.response_betting_type == eBettingType::Raise);
    if (m_notice && m_notice->betting_seq == notice.betting_seq) return;
    if (m_notice && isOwnBet) ReportBet();
    m_notice = std::make_shared<Notice>(notice);
    UpdateUI();
}

void KXUIInGame_Betting::ReportBet() const {
    const KXGameState& state = *Single::GameState();
    Platform::GameBetting report;
    report.betState = m_notice->betting_state == eBettingState::Betting ? "BETTING" : "BETTING_WAITING";
    report.betPotmoney = BetOf(*m_notice, Single::Login()->AccountIdx).my_betting_value;
    report.ballCount = Format("{0}S{1}", state.m_iStrikeCount, state.m_iBallCount);
    report.outCount = Format("{0}OUT", state.m_iOutCount);
    report.inningState = state.m_bIsUserAttacker;
    report.inningInfo = Platform::CorexPlatform::GetParam_InningInfo(state.m_iInningCount);
    Platform::Analytics::CustomEvent_Corex(report);
}

void KXUIInGame_Betting::UpdateUI() {
    const Display display = DisplayOf(*m_notice, Single::Login()->AccountIdx);
    Write(m_point, Format("{0:n0}", display.stake));
    const eString when =
        Single::GameState()->IsLastInning() ? eString::Vexor_Bet_State_Final : eString::Vexor_Bet_State_Next_Inning;
    Write(m_description, display.nextStake   ? Format("{0} {1:n0}", KFSLocalization::Get(when), *display.nextStake)
                         : display.isHighest ? KFSLocalization::Get(eString::Vexor_Bet_State_Betting_Max)
                                             : KFSLocalization::Get("Ranked_Stake"));
    m_bubble->Object().SetActive(false);
    if (display.isHighest) OnClickBubbleBox();

    if (m_notice->response_betting_type == eBettingType::Raise)
        Single::Sound()->PlayOneShotSoundEffect(eSoundID::Soundeffect_betting_raise, Vec3{});
    if (m_notice->response_betting_type == eBettingType::Betting)
        Single::Sound()->PlayOneShotSoundEffect(eSoundID::Soundeffect_betting_bet, Vec3{});
}

void KXUIInGame_Betting::OpenSample() {
    PlaySampleUntil([] { return Port().IsOpen(eCtrlOrder::Bet); });
}

INGAME_UI_ON(KXUIInGame_Betting, Ranked)
