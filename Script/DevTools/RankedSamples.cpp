// The samples of the ranked mode's screens: a player with 47 wins among the computer-run teams.
#include "Script/App/SampleAccount.h"
#include "Script/Data/Texts/Extensions.h"
#include "Script/Network/Messages/Matches.h"
#include "Script/Records/SampleWorld.h"
#include "Script/Session/ServerInfo.h"
#include "Script/UI/Framework/ScreenSample.h"
#include "Script/UI/Ranked/RankedAccess.h"
#include "Script/UI/Ranked/RankedSquad.h"
#include "Script/UI/Ranked/Spare/Control_VexorPlayerCard.h"
#include "Script/UI/Ranked/Spare/VexorLeaguePlayerCard.h"
#include "Script/UI/Ranked/VexorBatterOrder.h"
#include "Script/UI/Ranked/VexorCardMenu.h"
#include "Script/UI/Ranked/VexorLeague_Open.h"
#include "Script/UI/Ranked/VexorLeague_Ranking.h"
#include "Script/UI/Ranked/VexorLeague_RankingReward.h"
#include "Script/UI/Ranked/VexorLeague_SeasonResult.h"
#include "Script/UI/Ranked/VexorLobby.h"
#include "Script/UI/Ranked/VexorPlayerCardInfo.h"
#include "Script/UI/Ranked/VexorPlayerLvInfoUI.h"
#include "Script/UI/Ranked/Vexor_MSG_Popup.h"
#include "engine/scene/Loop.h"
#include "engine/scene/Template.h"

using namespace Ranked;
using namespace Tcp::Session::Game;

namespace {

template<class R> std::shared_ptr<typename R::Ack> Ask(R request) {
    std::shared_ptr<typename R::Ack> answer;
    ServerInfo::C2S_SendSession(request,
                                {.apply = [&](const auto& ack) { answer = std::make_shared<typename R::Ack>(ack); }});
    while (ServerInfo::IsWaiting()) TheLoop().Step();
    if (!answer) throw std::runtime_error("The sample server has refused a request");
    return answer;
}

// The second visit, which brings no presentations.
void VisitLobby() {
    Ask(VexorLeagueLobby());
    League().SetLobbyAck(Ask(VexorLeagueLobby()));
    League().MyRank = League().m_LobbyAck->current_rank;
    League().MyRankPoint = League().m_LobbyAck->current_rp;
}

void InSeason() {
    SampleWorld::Enter(SampleWorld::Scene::Club);
    VisitLobby();
}

void BeforeBetaSeason() {
    ChangeSampleAccount(Ranked::Table().m_Seasons->front().VexorLeagueSeasonEndTime + TimeSpan::Hours(9));
}

// The previous match's starter rests, and a slot of the bench is empty.
void WithSquad() {
    RankedSquad::Prepare(*Ask(VexorLeagueLobby()));
    Roster().PlayCount = 1;
    Roster().PrevUsedPlayerSeq = {Roster().LineUp->slot_pitcher_seqs.front()};
    Roster().BenchSlot->catcher_seqs = {};
}

SquadEditor::Card Starter() { return Cards().GetPlayerDataBySeq(Roster().StartPitchIerSeq()); }

void ShowCardForms(VexorCardMenu& menu) {
    constexpr int Width = 220, Step = 260;
    Instantiate(Load<Template>("UI/Menu/Ground"), menu.m_flights);
    const auto take = [&](int place) -> Control_VexorPlayerCard& {
        auto& card = *Control_Base::Get<Control_VexorPlayerCard>(menu.m_flights);
        card.SetWidth(Width);
        card.Place().SetLocalPosition({static_cast<float>(place * Step), 0, 0});
        return card;
    };
    take(-1).Set(Cards().GetPlayerDataBySeq(Roster().PrevUsedPlayerSeq.front()), {});
    Control_VexorPlayerCard& substitute = take(0);
    substitute.Set(Starter(), {});
    substitute.m_marks->SetActiveBenchMember(true);
    substitute.SetEnableRepalce(eGroupPosition::Pitcher);
    take(1).Set(*Starter()->Table(), true, {});
}

}  // namespace

SCREEN(VexorLobby, InSeason)
SCREEN(VexorLeague_Open, BeforeBetaSeason)
SCREEN(VexorLeague_Ranking, InSeason,
       [](VexorLeague_Ranking& screen) { screen.Set(*Ask(VexorLeagueSeasonRankingGet())); })
SCREEN(VexorLeague_RankingReward, InSeason)
SCREEN(
    VexorLeague_SeasonResult, [] { SampleWorld::Enter(SampleWorld::Scene::SeasonEnd); },
    [](VexorLeague_SeasonResult& screen) {
        screen.Set(*Ask(VexorLeagueLobby()));
        screen.OnClick_Continue();
    })

SCREEN(VexorCardMenu, WithSquad)
SCREEN_STATE(VexorCardMenu, replace, WithSquad, [](VexorCardMenu& menu) {
    menu.On_SelectCard(*menu.FindCard(Starter()->Table()->CardUID));
    menu.OnClick_Repleace();
})
SAMPLE("Control_VexorPlayerCard", [] { ScreenSample::Open<VexorCardMenu>(WithSquad, ShowCardForms); })
SCREEN(VexorBatterOrder, WithSquad, [](VexorBatterOrder& screen) { screen.Set(RankedSquad::Load().batting, {}); })
SCREEN(VexorPlayerCardInfo, WithSquad,
       [](VexorPlayerCardInfo& screen) { screen.Set(Starter(), PacketData::eLineupType::VexorLeague); })
SCREEN(VexorPlayerLvInfoUI)

SCREEN(Vexor_MSG_Popup, [](Vexor_MSG_Popup& popup) {
    const auto& slot = *Ranked::Table().NextOpenSlot({}, eVexorLeagueBenchSlotType::Goods);
    popup.Show_Purcahse(Extensions::Get(eString::Vexor_Card_Slot_Purchase_Popup), slot.GoodsType, slot.GoodsValue, {});
})
SCREEN_STATE(Vexor_MSG_Popup, gift, [](Vexor_MSG_Popup& popup) { popup.Show(*Ask(VexorLeagueLobby())->add_good); })
