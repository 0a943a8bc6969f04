#include "Script/UI/ClubLeague/ClubLeagueResult.h"

#include "Script/Data/Texts/KXUtil_Look.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Presentation/SoundManagerKXT.h"
#include "Script/UI/ClubLeague/ClubLeagueAccess.h"
#include "Script/UI/ClubLeague/ClubLeagueRules.h"
#include "Script/UI/ClubLeague/ClubTrophyInfoController.h"
#include "Script/UI/ClubLeague/Control_ClubStadiumBase.h"
#include "Script/UI/Controls/ClubMarks.h"
#include "Script/UI/Kit/KeyMotion.h"
#include "Script/UI/Widgets/OptionalParts.h"
#include "engine/ui/DrawShift.h"
#include "engine/ui/Sprite.h"

using namespace ClubUI;

Routine<> ClubLeagueResult::ISet(Control_ClubStadiumBase* stadium) {
    Set(stadium);
    return WaitClose();
}

void ClubLeagueResult::Set(Control_ClubStadiumBase* stadium) {
    const int trophies = Joined().PrevClubLeagueTrophy();
    const StaticData::sd_ClubLeague& league = LeagueOf(trophies);
    Control_ClubStadiumBase::Return(mPrevStadium);
    if (stadium) stadium->SetParent(*Parent_Stadium, false);
    else mPrevStadium = Control_ClubStadiumBase::Get(league.League, league.Tire, *Parent_Stadium);
    ClubTrophy->Set(league.League, league.Tire);
    ClubTrophyInfoController->SetValue(trophies);
    Write(Label_ClubLeague, KFSLocalization::GetClubLeagueName(league));
    FillGroup(league);
    Go_Buttons->Object().SetActive(false);
    StopRoutines();
    Start(PlaySequence());
}

void ClubLeagueResult::FillGroup(const StaticData::sd_ClubLeague& league) {
    const auto& group = League().m_PrevClubLeagueGroup;
    mMyListIndex = 0;
    for (size_t i = 0; i < ListRankInfo.size(); ++i) {
        const RankInfo& row = *ListRankInfo[i];
        row.Object().SetActive(i < group.size());
        if (i >= group.size()) continue;
        const PacketData::pd_ClubLeagueGroup& club = *group[i];
        const int rank = Extensions::Get_ClubGroupRank(group, club);
        const bool isOwn = club.club_idx == OwnClub().club_idx;
        if (isOwn) mMyListIndex = i;
        row.Target->opacity = 0;
        row.Sprite_Rank->sprite = ClubLeagueRules::RankSprite(rank);
        row.ClubLogoUI->Set(static_cast<PacketData::eClubLogo>(club.club_thumb), league.League, league.Tire);
        row.ClubName->Set(club.club_name, league.League);
        row.ClubTrophy_LeaguePoint->Set(league.League, league.Tire);
        Write(row.Lable_VictoruPoint, club.win_count);
        Write(row.Label_LeaguePoint, KXUtil::GetClubLeaguePoint(league, rank, club.win_count));
        row.Go_MyBG->SetActive(isOwn);
        row.Go_YouBG->SetActive(!isOwn);
    }
}

Routine<> ClubLeagueResult::PlaySequence() {
    constexpr float SecondsPerRow = 0.45f;
    for (const std::string_view clip : {"ClubLeagueResult_Open", "ClubLeagueResult_Move"}) {
        mTab = false;
        mAnim->Play(clip);
        co_await WaitUnlessTapped(mAnim->Length(clip));
        mAnim->Finish();
    }
    // A tap during the last clip also skips the waits below.
    for (size_t place = ListRankInfo.size(); place > 0; --place) {
        DrawShift& row = *ListRankInfo[place - 1]->Target;
        if (!row.Object().ActiveSelf()) continue;
        row.opacity = 1;
        row.Enter(0);
        if (!mTab || place == 1) AnimEvent_PlaySound_Rank(place);
        co_await WaitUnlessTapped(SecondsPerRow);
    }
    AnimEvent_Show_Button();
    mAnim->Play("ClubLeagueResult_End");
}

Routine<> ClubLeagueResult::WaitUnlessTapped(float seconds) {
    for (; seconds > 0 && !mTab; seconds -= Time().Delta()) co_await NextFrame();
}

void ClubLeagueResult::AnimEvent_PlaySound_Rank(size_t rank) {
    Single::Sound()->PlayOneShotSoundEffect(rank == 1 ? eSoundID::Soundeffect_clubleague_result_final_01
                                                      : eSoundID::Soundeffect_clubleague_result_in_01,
                                            &Object());
}

void ClubLeagueResult::AnimEvent_Show_Button() {
    const int cur = OwnClub().clubleague_trophy, pre = OwnClub().pre_clubleague_trophy;
    const Vec3 start = ListRankInfo[mMyListIndex]->ClubTrophy_LeaguePoint->Place().Position();
    if (pre < cur) ClubTrophyInfoController->PlayAnim(LeagueOf(pre).League, pre, cur, start);
    else ClubTrophyInfoController->SetValue(cur);
    Go_Buttons->Object().SetActive(true);
    Go_Buttons->Play("ClubLeagueResult_Button");
    ShowMyWins();
}

// The chest is that of the reward's own rank, which holds also when it was earned with another club.
void ClubLeagueResult::ShowMyWins() {
    const auto reward = PendingReward();
    for (SceneObject* part : {Button_Reward, Go_Reward, Go_MyWin}) part->SetActive(reward != nullptr);
    for (SceneObject* part : {Button_Confirm, Label_WarnningReward}) part->SetActive(!reward);
    if (!reward) return;
    Sprite_RewardBox->sprite = ClubLeagueRules::ChestSprite(reward->rank);
    Write(Label_MyWinCount, reward->win_count);
    Write(Label_ChangeCount, Format("x{0}", reward->remain_refresh_count));
}

void ClubLeagueResult::OutFocus(bool isHide) {
    BaseUI::OutFocus(isHide);
    ClubTrophyInfoController->Refresh_Immediate();
    Control_ClubStadiumBase::Return(mPrevStadium);
}

DESCRIBE(ClubLeagueResult::RankInfo)
DESCRIBE(ClubLeagueResult)
