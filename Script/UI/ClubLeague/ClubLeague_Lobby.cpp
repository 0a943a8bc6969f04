#include "Script/UI/ClubLeague/ClubLeague_Lobby.h"

#include "Script/Data/Tables/KFSLocalization.h"
#include "Script/Data/Texts/KXUtil_Look.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Presentation/SoundManagerKXT.h"
#include "Script/Platform/Analytics/Analytics.h"
#include "Script/UI/Club/Club_Main.h"
#include "Script/UI/ClubLeague/ClubLeagueAccess.h"
#include "Script/UI/ClubLeague/ClubLeagueGameStart.h"
#include "Script/UI/ClubLeague/ClubLeagueResult.h"
#include "Script/UI/ClubLeague/ClubLeagueStadium.h"
#include "Script/UI/ClubLeague/ClubLeagueStart.h"
#include "Script/UI/ClubLeague/ClubLeagueUp.h"
#include "Script/UI/ClubLeague/Control_ClubStadiumBase.h"
#include "Script/UI/Controls/ClubMarks.h"
#include "Script/UI/Controls/RankColor.h"
#include "Script/UI/InGame/MatchEnd/AfterMatch.h"
#include "Script/UI/Kit/UICRPlaySound.h"
#include "Script/UI/Rewards/Reward_Boxes_Temp.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"

AFTER_MATCH(ClubLeague, ClubLeague_Lobby)

using namespace ClubUI;
using ClubLeagueRules::Announcement;
using PacketData::eClubLeagueState;
using StaticData::sd_ClubLeague;

namespace {

template<class T> T& Open() { return *KXUIManager::Instance()->OpenUI<T>(); }

// The table's order decides, since tier I is the highest of its league.
void ReportResult(const sd_ClubLeague& before, const sd_ClubLeague& now, int rank) {
    const int climb = now.ClubLeagueUIDN - before.ClubLeagueUIDN;
    const char* movement = climb > 0 ? "promoted" : climb < 0 ? "demoted" : "unchanged";
    Platform::Analytics::CustomEvent("leaderboards", "club_leagues", Format("{0}_{1}", NameOf(now.League), now.Tire),
                                     movement, rank, std::to_string(OwnClub().club_idx));
}

}  // namespace

// ---- coming and going

void ClubLeague_Lobby::Focus(bool isNew) {
    BaseUI::Focus(isNew);
    if (!Joined().IsJoin()) return Hide();  // the player was removed meanwhile
    League().AddHandler_ChangeClubLeagueState(Call<&ClubLeague_Lobby::CheckSeason>(this));
    League().AddHandler_EnalbePlay(Call<&ClubLeague_Lobby::ShowPlayButton>(this));
    Joined().AddHandler_Reconnect(Call<&ClubLeague_Lobby::ReloadAndCheckSeason>(this));
    Relations().AddHandler_KickClub(Call<&ClubLeague_Lobby::OnKicked>(this));
    Start(CoNextStateTimer());
    Start(CoBetaTimer());
    Single::Sound()->PlaySoundMainBGM(eSoundID::SoundBGM_clubleague_lobby_01);

    if (!m_seasonCheck.Running()) {  // else a presentation may hold the stadium
        const int trophies = Extensions::Get_DisplayClubLeagueTrophy(OwnClub(), &League());
        ShowHead(trophies);
        ShowStadium(LeagueOf(trophies));
    }
    mCratedFullStadium->Init();
    ChangeState(eState::None, false);
    if (isNew) ReloadAndCheckSeason();
    else CheckSeason();
}

void ClubLeague_Lobby::OutFocus(bool isHide) {
    BaseUI::OutFocus(isHide);
    GameDataManager::RemoveOwner(this);
    if (isHide) Single::Sound()->PlaySoundMainBGM(eSoundID::SoundBGM_lobby_01);
}

void ClubLeague_Lobby::Hide() {
    m_seasonCheck.Stop();
    BaseUI::Hide();
    Control_ClubStadiumBase::Return(mStadium);
    ReturnPool_ClubLeagueReward();
    if (!KXUIManager::Instance()->CurrentBaseUI()) Open<Club_Main>();
}

void ClubLeague_Lobby::OnKicked(const std::string& /*clubName*/) {
    KXUIManager::Instance()->ClearModeless();
    Hide();
}

// ---- the season check

// No notice tells of the group's wins, or that another member has entered the club.
void ClubLeague_Lobby::ReloadAndCheckSeason() {
    if (League().State == eClubLeagueState::Close) CheckSeason();
    else League().UpdateClubLeagueInfo(Call<&ClubLeague_Lobby::CheckSeason>(this));
}

// The check is not hosted by the screen: it must outlast a screen that covers the lobby during a presentation.
void ClubLeague_Lobby::CheckSeason() {
    if (!Active() || !Joined().IsJoin()) return;
    m_isCheckDue = true;
    if (!m_seasonCheck.Running()) m_seasonCheck = Run(InitState());
}

Routine<> ClubLeague_Lobby::InitState() {
    while (std::exchange(m_isCheckDue, false)) {
        Set_Navigator();
        if (IsResultDue()) co_await PresentResult();
        co_await PresentSeason();
    }
}

bool ClubLeague_Lobby::IsResultDue() const {
    return League().IsReward() || (League().IsShow_ResultLeague() && m_resultShownIn != League().m_ClubLeagueIdx);
}

Routine<> ClubLeague_Lobby::PresentResult() {
    m_resultShownIn = League().m_ClubLeagueIdx;
    ChangeState(eState::None, true);
    co_await League().IUpdate_LeagueReward();
    const auto reward = PendingReward();
    co_await League().IUpdate_PreLeagueGroupInfo(reward ? reward->clubleague_idx : League().m_ClubLeagueIdx - 1);
    if (League().m_PrevClubLeagueGroup.empty()) co_return co_await PresentReward();

    const bool showsOldLeague = Joined().Update_ClubLeagueTrophy(League().m_PrevClubLeagueGroup);
    const sd_ClubLeague &now = OwnLeague(), &before = LeagueOf(OwnClub().pre_clubleague_trophy);
    co_await Open<ClubLeagueResult>().ISet(showsOldLeague ? mStadium.Get() : nullptr);
    SetParent_Stadium();
    co_await PresentReward();
    if (reward) ReportResult(before, now, reward->rank);

    ShowHead(OwnClub().clubleague_trophy);
    ShowStadium(now);
    if (before.ClubLeagueUIDN < now.ClubLeagueUIDN) co_await Open<ClubLeagueUp>().IShow(*mStadium);
    SetParent_Stadium();
}

Routine<> ClubLeague_Lobby::PresentReward() {
    if (!PendingReward()) co_return;
    co_await Open<Reward_Boxes_Temp>().IShow(PendingReward());
    League().Update_LeagueReward(nullptr);
    while (!Active()) co_await NextFrame();
}

// The information comes first: it is the only way to learn that another member has entered the club.
Routine<> ClubLeague_Lobby::PresentSeason() {
    co_await League().IRequireClubLeagueInfo();
    if (m_isCheckDue && IsResultDue()) co_return;  // the week has turned meanwhile: its result first
    // In spite of their names, the three IsShow_ tell what the player has seen.
    const auto visit = ClubLeagueRules::PlanVisit({.state = League().State,
                                                   .isEntered = League().IsJoinLeague(),
                                                   .sawOpening = League().IsShow_NewLeague(),
                                                   .sawEntry = League().IsShow_EnterLeague(),
                                                   .sawStart = League().IsShow_StartLeague()});
    const int64_t leagueIdx = League().m_ClubLeagueIdx;
    if (visit.announcement == Announcement::EntriesOpen) {
        League().Update_SaveInfo_NewLeagueIdx();
        co_await Open<ClubLeagueStart>().IShow();
    } else if (visit.announcement == Announcement::PlayOpens) {
        co_await Open<ClubLeagueGameStart>().IShow();
    }
    if (leagueIdx == League().m_ClubLeagueIdx) ChangeState(visit.state, true);
}

// ---- what a state shows

void ClubLeague_Lobby::ChangeState(eState state, bool changeBusState) {
    using enum ClubLeagueRules::eLobbyState;
    const bool showsGroup = ClubLeagueRules::ShowsGroup(state);
    const bool isNewMember = showsGroup && League().IsNewPlayer();
    mState = state;
    Button_Enter->Object().SetActive(state == Ready);
    Button_Ready->Object().SetActive(state == Enter || state == Wait || state == WaitStart);
    Button_Close->Object().SetActive(state == NoJoin);
    Button_Play->Object().SetActive(showsGroup && !isNewMember);
    Button_ClubProgress->SetEnabled(state != Disable && !isNewMember);
    Go_NewUser->SetActive(isNewMember);
    Go_LeagueOff->SetActive(state == Disable);
    Go_Reward->SetActive(!showsGroup && state != Disable);
    Go_RewardRank->SetActive(showsGroup && OwnGroupRank() > 0);
    ClubLogoUI->Set_GrayScale(state == Disable);
    if (showsGroup) ShowGroupStanding();

    if (state == Enter) League().Update_SaveInfo_EnterLeagueIdx();
    if (state == eState::Start) League().Update_SaveInfo_StartLeagueIdx();
    if (changeBusState) Component::Start(mCratedFullStadium->CoChangeBusState(state));
}

void ClubLeague_Lobby::ShowGroupStanding() {
    ShowPlayButton();
    const int rank = OwnGroupRank();
    if (rank == 0) return;
    Sprite_Rank->sprite = ClubLeagueRules::RankSprite(rank);
    Sprite_RewardBox->sprite = ClubLeagueRules::ChestSprite(rank);
}

// The button only looks disabled, so that a tap can tell why.
void ClubLeague_Lobby::ShowPlayButton() {
    const bool isOpen = League().State == eClubLeagueState::Playable;
    Go_FinishPlay->SetActive(!isOpen);
    Label_PlayCount->Object().Parent()->SetActive(isOpen);
    Label_PlayCount->SetText(Fraction(League().m_BlockPlayTime ? 0 : 1, 1));
    Button_Play->SetState(League().MayPlay() ? ButtonState::Normal : ButtonState::Disabled);
    UICRPlaySound_Play->sound = League().MayPlay() ? AudioClip_PlayEnable : AudioClip_PlayDisable;
}

void ClubLeague_Lobby::ShowHead(int trophies) {
    const sd_ClubLeague& league = LeagueOf(trophies);
    ClubLogoUI->Set(OwnClub().logo, league.League, league.Tire);
    ClubTrophy->Set(league.League, league.Tire);
    Label_LeagueName->SetText(KFSLocalization::GetClubLeagueName(league));
    Label_LeaguePoint->SetText(Format("{0}", trophies));
    Label_LeaguePoint->Object().Get<ClubLeagueColor>()->SetColor(league.League);
}

// Keeps the grounds and the model that are those of the league already.
void ClubLeague_Lobby::ShowStadium(const sd_ClubLeague& league) {
    if (std::exchange(m_stadiumLeague, league.ClubLeagueUIDN) != league.ClubLeagueUIDN)
        Control_ClubStadiumBase::Return(mStadium);
    const std::string name = Format("FullStadium_{0}", NameOf(league.League));
    if (!mCratedFullStadium || mCratedFullStadium->Object().name != name) {
        if (mCratedFullStadium) Destroy(&mCratedFullStadium->Object());
        mCratedFullStadium = KXUtil::Get_GameObjectCloneFromResources<ClubLeagueStadium>(
            "UI/Prefab/ClubLeague/Stadiums/" + name, mParentFullStadium);
        mCratedFullStadium->Object().name = name;
        StretchBelow(*mParentFullStadium);
        mCratedFullStadium->Init();
    }
    if (!mStadium)
        mStadium = Control_ClubStadiumBase::Get(league.League, league.Tire, *mCratedFullStadium->m_ParentStadium);
}

void ClubLeague_Lobby::SetParent_Stadium() {
    SceneObject& place = *mCratedFullStadium->m_ParentStadium;
    if (mStadium && mStadium->Object().Parent() != &place) mStadium->SetParent(place, false);
}

DESCRIBE(ClubLeague_Lobby)
