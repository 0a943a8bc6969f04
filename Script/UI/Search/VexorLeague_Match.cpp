#include "Script/UI/Search/VexorLeague_Match.h"

#include "Script/ClientGameData/GameDataManager.h"
#include "Script/ClientGameData/SeasonInfo.h"
#include "Script/ClientGameData/VexorLeague.h"
#include "Script/Data/Tables/KFSLocalization.h"
#include "Script/Data/Tables/KXTableData.h"
#include "Script/Data/Tables/LeagueTables.h"
#include "Script/Framework/GameEvents.h"
#include "Script/Framework/KXUtil.h"
#include "Script/Framework/Single.h"
#include "Script/Network/Messages/Login.h"
#include "Script/Platform/Analytics/Analytics.h"
#include "Script/Platform/Analytics/EventRecords.h"
#include "Script/Session/ServerInfo.h"
#include "Script/UI/Framework/PopupManager.h"
#include "Script/UI/Framework/ScreenSample.h"
#include "Script/UI/Kit/MenuButton.h"
#include "Script/UI/Search/SampleMatch.h"
#include "engine/scene/Loop.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/StateLooks.h"

using ClientGameData::Model;

namespace {

template<class Report> void SendWithStanding(Report report) {
    const auto* standing = Model<ClientGameData::SeasonInfo>().MatchInfo();
    report.userLevel = Single::Login()->m_ConnectAck->user_info->UserLevel;
    report.userScore = standing ? standing->elo_point : 0;
    Platform::Analytics::CustomEvent_Corex(report);
}

}  // namespace

eString VexorLeague_Match::SearchComment(float secondsLeft) {
    using enum eString;
    constexpr float SecondsEach = 10;
    constexpr eString Comments[] = {Vexor_Lobby_Matching_Loading,  Vexor_Lobby_Matching_Loading1,
                                    Vexor_Lobby_Matching_Loading2, Vexor_Lobby_Matching_Loading3,
                                    Vexor_Lobby_Matching_Loading4, Vexor_Lobby_Matching_Loading5};
    return Comments[Clamp(ToInt(std::ceil(secondsLeft / SecondsEach)), 1, static_cast<int>(std::size(Comments))) - 1];
}

void VexorLeague_Match::Show() {
    const auto points = static_cast<int>(Model<ClientGameData::VexorLeague>().MyRankPoint);
    const auto* rule = TableOf<VexorLeagueTable>().GetMatching(points);
    m_ExpirationSecond = rule->MatchingTimeMax * rule->MaxSearchCount;
    m_nextGiveUp = static_cast<float>(m_ExpirationSecond);
    looks->Set("Searching");
    UpdateToolTip();
    StartSearch(PacketData::eGameMode::VexorLeague);
}

void VexorLeague_Match::OnClick_ReMatch() {
    if (matchFlag == eMatchStep::Fail) Show();
}

// A relay that did not answer has the time-out as its ping.
bool VexorLeague_Match::CheckRelays() {
    constexpr auto LiveLog =
        static_cast<eLOG_STYLE>(static_cast<int>(eLOG_STYLE::LOG) | static_cast<int>(eLOG_STYLE::LOG_LIVE));
    const auto& relays = Single::Login()->m_ConnectAck->pvp_server_list;
    if (std::ranges::any_of(relays, [](const auto& relay) { return relay->ping < pingThreshold; })) return true;
    for (const auto& relay : relays) KXUtil::Log(eLOG_TITLE::VEXOR_LEAGUE, Format("ping : {0}", relay->ping), LiveLog);
    matchFlag = eMatchStep::None;
    const Callback<> close(this, "OnCanceled", [this] { OnCanceled(); });
    PopupManager::Instance()->Open_ForcePopupLocalization(PopupType::Type1_OneBtn, eString::None,
                                                          eString::Vexor_Lobby_Icon_Play_Alert_Ping, close, close);
    return false;
}

void VexorLeague_Match::ShowClock() {
    constexpr float RetrySeconds = 3;
    const float left = std::max(0.0f, static_cast<float>(m_ExpirationSecond) - SearchSeconds());
    label_processTime->SetText(ClockText(ToInt(std::ceil(left))));
    label_searchCommnet->SetText(KFSLocalization::Get(SearchComment(left)));
    if (SearchSeconds() < m_nextGiveUp) return;
    m_nextGiveUp = SearchSeconds() + RetrySeconds;
    OnMatchCancel();
}

void VexorLeague_Match::OnCanceled() {
    Platform::VexorLeagueMatchingCancel report;
    report.matchingCancelTime = ToInt(SearchSeconds());
    SendWithStanding(report);
    Hide();
}

void VexorLeague_Match::OnMatchCancel() {
    Cancel([this] {
        SendWithStanding(Platform::VexorLeagueMatchingFail());
        matchFlag = eMatchStep::Fail;
        looks->Set("Failed");
    });
}

void VexorLeague_Match::OnBackKey() { matchFlag == eMatchStep::Fail ? Hide() : OnClick_Back(); }

void VexorLeague_Match::UpdateToolTip() {
    constexpr int Tips = 7;
    int tip = KXUtil::RandomRange(1, currentTooltip ? Tips - 1 : Tips);
    if (currentTooltip && tip >= *currentTooltip) ++tip;
    currentTooltip = tip;
    label_tooltip->SetText(KFSLocalization::Get(Format("Vexor_Matching_Tip_Desc{0}", tip)));
}

DESCRIBE(VexorLeague_Match)
SCREEN(VexorLeague_Match, SampleMatch::PrepareRankedSquad, [](VexorLeague_Match& screen) { screen.Show(); })
SCREEN_STATE(VexorLeague_Match, failed, SampleMatch::PrepareRankedSquad, [](VexorLeague_Match& screen) {
    screen.Show();
    TheLoop().Steps(10);
    EventManager::Instance().TriggerEvent(OnMatchCancelEvent());
})
