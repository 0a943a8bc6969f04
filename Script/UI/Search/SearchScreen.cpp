#include "Script/UI/Search/SearchScreen.h"

#include "Script/Data/Texts/KXUtil_Look.h"
#include "Script/Framework/GameEvents.h"
#include "Script/Match/Peer/KXPvPMgr.h"
#include "Script/Match/Peer/RelayReports.h"
#include "Script/Network/Messages/Login.h"
#include "Script/Network/Messages/Matches.h"
#include "Script/Records/Account.h"
#include "Script/Records/GameConfig.h"
#include "Script/Session/ServerInfo.h"
#include "Script/UI/Framework/BackKeyManager.h"
#include "Script/UI/Kit/MenuButton.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"

namespace Game = Tcp::Session::Game;

void SearchScreen::ShowOwnTeam(Sprite& picture) {
    picture.sprite = "Team." + KXUtil::Get_UniformName(ServerInfo::Instance()->m_ConnectAck->user_info->UseUniformIDN);
}

std::string SearchScreen::ClockText(int seconds) { return Format("{0:D2}:{1:D2}", seconds / 60, seconds % 60); }

void SearchScreen::OnCreate() {
    BaseUI::OnCreate();
    btn_Cancel->onClick.Add(Call<&SearchScreen::OnClick_Back>(this));
    btn_aimatch_home->onClick.Add(Call<&SearchScreen::OnClick_AIMatchHome>(this));
    btn_aimatch_away->onClick.Add(Call<&SearchScreen::OnClick_AIMatchAway>(this));
    EventManager::Instance().AddHandler<OnMatchCancelEvent>(Call<&SearchScreen::OnCancelNotice>(this));
    ServerInfo::Instance()->OnCompleteReconect.Add(Call<&SearchScreen::OnReconnected>(this));
    KXPvPMgr::Instance()->OnEnterGame.Add(Call<&SearchScreen::OnOpponentFound>(this));
    KXPvPMgr::Instance()->OnGoOutGame.Add(Call<&SearchScreen::OnBack>(this));
}

void SearchScreen::Focus(bool isNew) {
    BaseUI::Focus(isNew);
    developerButtons->SetActive(GameConfig::IsDevOption());
    ShowOwnTeam(*team);
    BackKeyManager::Instance()->Add_BackKeyAction(Call<&SearchScreen::OnBackKey>(this));
    // It ended when another screen came above this one, as the answer to a purchase can bring.
    if (!isNew && matchFlag == eMatchStep::PingCheck) Start(CheckPing());
}

void SearchScreen::OutFocus(bool isHide) {
    if (isHide) matchFlag = eMatchStep::None;
    BackKeyManager::Del_BackKeyActionOf(this);
    BaseUI::OutFocus(isHide);
}

// ---- the search

void SearchScreen::StartSearch(PacketData::eGameMode mode) {
    m_mode = mode;
    m_seconds = 0;
    matchFlag = eMatchStep::PingCheck;
    btn_Cancel->SetEnabled(false);
    RelayReports::OnSearchBegun();
    ShowClock();
    StopRoutines();
    Start(CheckPing());
}

int SearchScreen::PingTimeout() const { return ServerInfo::DefaultPingTimeout; }

Routine<> SearchScreen::CheckPing() {
    co_await ServerInfo::Instance()->CheckPing(PingTimeout());
    if (CheckRelays()) MatchAdd();
}

void SearchScreen::MatchAdd() {
    matchFlag = eMatchStep::Match;
    Game::MatchAdd request;
    request.matching_type = m_mode;
    request.server_info = ServerInfo::Instance()->m_ConnectAck->pvp_server_list;
    ServerInfo::C2S_SendSession(
        request, {.owner = this,
                  .show = [this](const auto&) { btn_Cancel->SetEnabled(matchFlag == eMatchStep::Match); },
                  .end =
                      [this] {
                          const bool wasRefused = matchFlag == eMatchStep::Match && !btn_Cancel->Enabled();
                          if (wasRefused) Hide();
                      }});
}

void SearchScreen::MatchWithAI(PacketData::eAIMatchPickHomeAway side) {
    if (!ServerInfo::CanSend()) return;
    developerButtons->SetActive(false);
    Game::MatchWithAI request;
    request.ai_match_pick_home_away = side;
    ServerInfo::C2S_Send(request);
}

void SearchScreen::OnFrame() {
    if (matchFlag != eMatchStep::PingCheck && matchFlag != eMatchStep::Match) return;
    m_seconds += Time().UnscaledDelta();
    ShowClock();
}

void SearchScreen::ShowClock() { label_processTime->SetText(ClockText(ToInt(m_seconds))); }

// ---- its ends

void SearchScreen::OnClick_Back() {
    if (btn_Cancel->Enabled()) Cancel([this] { OnCanceled(); });
}

// Requests are sent in order, so this cancel also ends a search that the server has yet to accept.
void SearchScreen::OnAppPause(bool paused) {
    if (paused && matchFlag == eMatchStep::Match) Cancel([this] { OnCanceled(); });
}

void SearchScreen::Cancel(std::function<void()> confirmed) {
    if (!ServerInfo::CanSend() || std::exchange(m_isCanceling, true)) return;
    ServerInfo::C2S_Send(Game::MatchCancel(), {.owner = this,
                                               .show =
                                                   [this, confirmed](const Game::MatchCancelAck& answer) {
                                                       if (answer.canceled && IsOpen()) confirmed();
                                                   },
                                               .end = [this] { m_isCanceling = false; }});
}

void SearchScreen::OnCancelNotice(const OnMatchCancelEvent&) {
    if (matchFlag == eMatchStep::Match) OnMatchCancel();
}

void SearchScreen::OnReconnected(const Game::ReconnectAck& answer) {
    const bool wasQueued = matchFlag == eMatchStep::Match && btn_Cancel->Enabled();
    if (wasQueued && !answer.matching) Hide();
}

void SearchScreen::OnOpponentFound() {
    if (!IsOpen()) return;
    matchFlag = eMatchStep::Complete;
    btn_Cancel->SetEnabled(false);
}

void SearchScreen::OnBack() { Hide(); }

DESCRIBE(SearchScreen)
