/*
 * Gathers the league's data and the player's limits into a Situation, derives one state from it
 * and shows that state's look. A refresh, made on focus and on changes of the league's data, sets
 * the state and restarts the timer that keeps the time left current. A click goes by the state
 * shown, but checks the limits anew.
 */
#include "Script/UI/Ranked/VexorLeagueLobbyButton.h"

#include "Script/ClientGameData/SeasonInfo.h"
#include "Script/Data/Texts/Extensions.h"
#include "Script/Session/ServerInfo.h"
#include "Script/UI/Framework/PopupManager.h"
#include "Script/UI/Ranked/RankedAccess.h"
#include "Script/UI/Ranked/VexorLeague_Open.h"
#include "Script/UI/Ranked/VexorLobby.h"
#include "engine/render/Theme.h"
#include "engine/ui/Label.h"
#include "engine/ui/StateLooks.h"

using ClientGameData::GameDataManager;
using ClientGameData::VexorLeague;
using E_STATE = VexorLeagueLobbyButton::E_STATE;

int VexorLeagueLobbyButton::CheckOpenLimit() {
    const PacketData::pd_VexorLeague& rules = *Ranked::League().m_Data;
    const auto pitchers = std::ssize(Ranked::Cards().GetPlayerDataByPosition(eGroupPosition::Pitcher));
    const int tier = Ranked::Model<ClientGameData::SeasonInfo>().Get_MyHighLeagueTier();
    // Both bits can be set, which gives 3; a player exactly at a minimum meets it.
    return (pitchers < rules.minimum_pitchers ? PichterCount : None) | (tier < rules.minimum_league ? League : None);
}

VexorLeagueLobbyButton::Situation VexorLeagueLobbyButton::Now() {
    const VexorLeague& league = Ranked::League();
    return {.limits = CheckOpenLimit(),
            .isOnSeason = league.IsOnSeason(),
            .isCalculating = league.IsCalculateTime(),
            .isBeta = league.GetNextSeasonType() == eVexorLeagueSeasonType::Beta,
            .hasReward = league.IsReward(),
            .isFirstEnter = league.FirstEnter()};
}

E_STATE VexorLeagueLobbyButton::GetState(const Situation& now) {
    const bool mayEnter = now.limits == None;
    // A reward goes before the beta lock, so it can be fetched between seasons, but not while
    // results are being calculated.
    if (mayEnter && now.hasReward && !now.isCalculating) return E_STATE::Vexor_Reward;
    if (now.isBeta && !(now.isOnSeason && mayEnter)) return E_STATE::Vexor_Beta_Lock;
    // Outside a beta, unmet limits still give Vexor_Unlock; the click then tells which limit is
    // missing.
    return mayEnter && now.isFirstEnter ? E_STATE::VexorOpen_Ready : E_STATE::Vexor_Unlock;
}

void VexorLeagueLobbyButton::Focus() {
    GameDataManager::AddHandle<VexorLeague>(Call<&VexorLeagueLobbyButton::OnRefresh>(this));
    // The handler only answers later changes, so the first look is set here.
    OnRefresh();
}

void VexorLeagueLobbyButton::OutFocus() { GameDataManager::RemoveOwner(this); }

void VexorLeagueLobbyButton::OnRefresh() {
    Object().SetActive(!Ranked::League().IsLeagueClose());
    if (!Active()) return;
    const Situation now = Now();
    m_goBeta->SetActive(now.isBeta);
    SetAniState(GetState(now));
    // Without this each refresh would leave one more loop running.
    m_timer.Stop();
    m_timer = Start(co_Timer());
}

void VexorLeagueLobbyButton::SetAniState(E_STATE state) {
    m_State = state;
    m_Animator->Set(NameOf(state));
}

// Only the beta lock follows the clock; the other states wait for the next refresh.
Routine<> VexorLeagueLobbyButton::co_Timer() {
    for (;;) {
        m_label_RemainingTime->SetText(Ranked::League().CalculateSeasonTimeToString());
        const E_STATE due = GetState(Now());
        // Acts only when the lock comes or goes. During the opening m_State is VexorOpen_On while
        // the due state may be VexorOpen_Ready; neither is the lock, so the opening look stays.
        if ((due == E_STATE::Vexor_Beta_Lock) != (m_State == E_STATE::Vexor_Beta_Lock)) SetAniState(due);
        co_await RealSeconds(1);
    }
}

void VexorLeagueLobbyButton::OnClick_VexorLeague() {
    // The running entry blocks further clicks, so a double click during the opening doesn't enter
    // twice.
    if (ServerInfo::Instance()->m_ConnectAck && !m_entry.Running()) m_entry = Start(co_Process());
}

Routine<> VexorLeagueLobbyButton::co_Process() {
    const VexorLeague& league = Ranked::League();
    const int limits = CheckOpenLimit();
    PopupManager& popups = *PopupManager::Instance();
    // During a beta season the lock means an unmet limit, so the click falls through to the toasts
    // below.
    if (!league.IsOnSeason() && m_State == E_STATE::Vexor_Beta_Lock) {
        KXUIManager::Instance()->OpenUI<VexorLeague_Open>();
    } else if (limits & League) {
        popups.Open_Popup_Toast(Extensions::Format(eString::Vexor_Open_Limit, league.GetMinLeagueString()));
    } else if (limits & PichterCount) {
        popups.Open_Popup_Toast(Extensions::Format(eString::Vexor_Open_Limit2, league.m_Data->minimum_pitchers));
    } else if (m_State == E_STATE::VexorOpen_Ready) {
        SetAniState(E_STATE::VexorOpen_On);
        co_await RealSeconds(TimeOf("Ranked.Opening"));
        // Set before entering, so the button isn't left in its opening look.
        SetAniState(E_STATE::Vexor_Unlock);
        VexorLobby::Enter();
    } else if (m_State == E_STATE::Vexor_Lock || m_State == E_STATE::Vexor_Unlock || m_State == E_STATE::Vexor_Reward) {
        VexorLobby::Enter();
    }
}

DESCRIBE(VexorLeagueLobbyButton)
