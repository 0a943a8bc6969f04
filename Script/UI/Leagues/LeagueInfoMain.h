#pragma once
// The league screen: one road that scrolls sideways through all leagues with their cards and rewards, and ends at the
// world ranking.
#include "Script/UI/Framework/BaseUI.h"
#include "Script/UI/Leagues/LeagueInfo_Base.h"

class Control_WinningReward;
class LeagueInfo;
class LeagueInfo_RankingList;
class LeagueInfo_RewardList;
class LeagueInfo_World;
class LeaguePlayerCards;
class LeagueTrophy;
class MenuButton;
class Mono_SpeechBubble;
class OfferContents;
class RankerView;
class TimerUI;
namespace engine {
class Layout;
class ScrollView;
class Tween;
}  // namespace engine

class LeagueInfoMain : public BaseUI {
public:
    static constexpr UIInfoAttribute UIInfo{.Path = "UI/Prefab/Pvp/PvpLeague_Info_21NEW", .UIType = eUIType::MainUI};
    using Targets = std::vector<Ref<SceneObject>>;

    static std::string FundProductID();  // the league fund's in the store; empty when it is not on sale

    // ---- what other screens run after opening this one
    Routine<> Set_Coroutine();     // celebrates a promotion; ends when the screen has been closed
    Routine<> CoOpenWorldClass();  // celebrates the arrival in the world league
    Routine<> ShowUntil_UnLock();  // celebrates a league fund that was delivered late, and closes the screen
    void MoveScrollToReward(int trophyRewardIdn);

    // ---- for the world-class tutorial: each scrolls, and then answers what it has brought into view
    Routine<Targets> IScroll_TuorialWorldClass_LeagueInfo();
    Routine<Targets> IScroll_TuorialWorldClass_Reward();

    const std::vector<Ref<LeagueInfo_Base>>& Entries() const { return mlstLeague; }

    void OnClick_Back();
    void OnLeagueInfoClick();
    void OnInfoClick(int leagueIDN);
    void OnInfoCloseClick();
    void OnMoreClick(int leagueIDN);
    void OnClick_CloseLeaguePlayerCard();
    void OnClick_GrowthfundPopup();
    void OnClick_GrowthfundBuy();
    void OnClick_HallOfFame();
    void OnClick_Trophy();

    void Focus(bool isNew) override;
    void OutFocus(bool isHide) override;
    void OnLate() override;

    // The road.
    Ref<ScrollView> m_leagueScroll;
    Ref<Layout> m_leagueGrid;
    Ref<LeagueInfo> m_origin;  // the hidden pattern of the ordinary entries
    Ref<LeagueInfo_World> m_worldLeague;
    Ref<LeagueInfo_RankingList> m_LeagueInfoRankingList;
    Ref<LeagueInfo_RewardList> m_LeagueInfoRewardList;
    Ref<LeagueTrophy> m_trophy;
    Ref<SceneObject> m_GoRewardStadium, m_trophyLeft, m_trophyRight;
    Ref<TimerUI> chestBoostInfo;
    // The header and the foot.
    Ref<TimerUI> m_ResetSeasonTimer;
    Ref<RankerView> m_topRanker;
    Ref<SceneObject> m_topRight, m_goAlramHallofFame, m_trophyBuyBtn;
    Ref<Label> m_helpDescription;
    // The popups.
    Ref<Mono_SpeechBubble> m_leagueInfo;
    Ref<Control_WinningReward> m_rewardPopup;
    Ref<LeaguePlayerCards> m_playerCard;
    Ref<SceneObject> m_SPTrophyBuyPopup;
    Ref<OfferContents> m_fundContents;
    Ref<MenuButton> m_costGrowthFund;
    Ref<Tween> m_unlockAni;
    FIELDS(m_leagueScroll, m_leagueGrid, m_origin, m_worldLeague, m_LeagueInfoRankingList, m_LeagueInfoRewardList,
           m_trophy, m_GoRewardStadium, m_trophyLeft, m_trophyRight, chestBoostInfo, m_ResetSeasonTimer, m_topRanker,
           m_topRight, m_goAlramHallofFame, m_trophyBuyBtn, m_helpDescription, m_leagueInfo, m_rewardPopup,
           m_playerCard, m_SPTrophyBuyPopup, m_fundContents, m_costGrowthFund, m_unlockAni)
    METHODS(OnClick_Back, OnLeagueInfoClick, OnInfoCloseClick, OnClick_CloseLeaguePlayerCard, OnClick_GrowthfundPopup,
            OnClick_GrowthfundBuy, OnClick_HallOfFame, OnClick_Trophy)

private:
    enum class Move { AtOnce, Spring };

    bool ClosePopups();  // false: none was open
    void GroupCards();
    void FillEntries();
    void ShowChestBoost();
    void HideChestBoost();
    void OnChangeUserInfo();
    Routine<> LoadRanking();
    void ShowTopRanker();
    Routine<> OpenHallOfFame();
    void Anim_Return();
    Routine<> CoPlayUnlockAni();

    // LeagueInfoMain_Scroll.cpp
    void SetScrollPos(int leagueIDN);
    void ScrollToPos(Vec3 worldPoint, Move move = Move::Spring);
    Routine<> ScrollAndWait(Vec3 worldPoint);
    void UpdateArrows() const;
    void PlaceSeasonText() const;
    Routine<> CoScrollAni();
    Routine<> ScrollToReward(int trophyRewardIdn);

    std::vector<Ref<LeagueInfo_Base>> mlstLeague;              // in the order of the league table
    std::unordered_map<int, LeagueInfo_Base::Cards> mDicCard;  // by the league that unlocks them
    Ref<LeagueInfo_Base> mCurrentLeague;
    RoutineHandle m_scrolling, m_openingHall;
};
