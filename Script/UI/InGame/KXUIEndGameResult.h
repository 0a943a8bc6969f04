#pragma once
// The pages of a finished match: the line score, the result with both clubs' patches, a ranking whose rows move into
// place, and the way on. A result screen places those that it needs; KXUI_EndGameResult is the one of a match against
// the computer.
#include "Script/Framework/KXEvent.h"
#include "Script/UI/InGame/IngameUI.h"

class KXTeam;
class PlayerNickName;
namespace engine {
class Button;
class Label;
class Sprite;
}  // namespace engine

// Runs by inning, then runs, hits and errors. The last column of innings holds all that follow, too.
class KXUIEndGameResultManager_Inning : public engine::Control {
public:
    static constexpr size_t Innings = 12;
    void OnEnable() override;

    KXTeam *m_cHomeTeam = nullptr, *m_cAwayTeam = nullptr;
    Ref<engine::Sprite> m_spriteAwayEmblem, m_spriteHomeEmblem;
    Ref<engine::Label> m_labelAwayTeamName, m_labelHomeTeamName;
    std::vector<Ref<engine::Label>> m_arrLabelInning;  // the numbers above
    std::vector<Ref<engine::Label>> m_arrLabelAwayScoreByInningList, m_arrLabelHomeScoreByInningList;
    Ref<engine::Label> m_labelAway_R, m_labelAway_H, m_labelAway_E, m_labelHome_R, m_labelHome_H, m_labelHome_E;
    int width = 290, widest = 44;  // of all innings, of one: from the left, in units
    FIELDS_AFTER(engine::Control, m_spriteAwayEmblem, m_spriteHomeEmblem, m_labelAwayTeamName, m_labelHomeTeamName,
                 m_arrLabelInning, m_arrLabelAwayScoreByInningList, m_arrLabelHomeScoreByInningList, m_labelAway_R,
                 m_labelAway_H, m_labelAway_E, m_labelHome_R, m_labelHome_H, m_labelHome_E, width, widest)

private:
    void SetInnings(const std::vector<Ref<engine::Label>>& arrLabel, KXTeam& cTeam) const;
    void PlaceInnings() const;
};

// Both clubs with their runs.
class KXUIEndGameResultController : public engine::Control {
public:
    void SetBBCode(bool bWinner);  // the colour of the next score
    void SetHasMyTeam();
    void SetEmblem(const KXTeam& cAway, const KXTeam& cHome);
    void SetTotalScore(int iAway, int iHome);

    Ref<engine::Sprite> m_spriteEmblem_Away, m_spriteEmblem_Home, m_spriteBackPanel;
    Ref<engine::Label> m_labelTeamName_Away, m_labelScore_Away, m_labelTeamName_Home, m_labelScore_Home, m_labelBar;
    bool m_bIsMyTeam = false;
    std::string m_strBBCode = "ffffff";
    FIELDS_AFTER(engine::Control, m_spriteEmblem_Away, m_spriteEmblem_Home, m_spriteBackPanel, m_labelTeamName_Away,
                 m_labelScore_Away, m_labelTeamName_Home, m_labelScore_Home, m_labelBar)
};

// A club of a ranking.
class KXUIEndGameResultRankController : public engine::Control {
public:
    void CheckMyTeam(const KXTeam&) { m_bIsMyTeam = false; }
    void SetRankLabel();
    void AnimationFinish(int iRank);  // the row's movement ends with it
    void SetIsMyRanking();
    void SetClubEmblem(const KXTeam& cTeam);
    void SetCountWin(int iCount) { WriteBold(m_labelCountWin, Format("{0}", iCount)); }
    void SetCountDraw(int iCount) { WriteBold(m_labelCountDraw, Format("{0}", iCount)); }
    void SetCountLose(int iCount) { WriteBold(m_labelCountLose, Format("{0}", iCount)); }
    void SetWinDifference(float fGames) { WriteBold(m_labelWinDifference, Format("{0:F1}", fGames)); }

    Ref<engine::Label> m_labelRank, m_labelClubName, m_labelCountWin, m_labelCountDraw, m_labelCountLose,
        m_labelWinDifference;
    Ref<engine::Sprite> m_spriteMyRanking, m_spriteClubEmblem;
    bool m_bIsMyTeam = false, m_bActionFinish = false;
    FIELDS_AFTER(engine::Control, m_labelRank, m_labelClubName, m_labelCountWin, m_labelCountDraw, m_labelCountLose,
                 m_labelWinDifference, m_spriteMyRanking, m_spriteClubEmblem)
    METHODS(AnimationFinish)

private:
    static void WriteBold(engine::Label* pLabel, std::string_view strText);
};

// Shows the way on once every row has come to rest.
class KXUIEndGameResultManager_Ranking : public engine::Control {
public:
    void OnEnable() override;
    Routine<> CheckAnimationFinish();

    std::vector<Ref<KXUIEndGameResultRankController>> m_listEndGameResultRankController;
    std::vector<Vec3> rankPositionList;  // of 10 rows at most
    Ref<SceneObject> m_goNextButton;
    FIELDS_AFTER(engine::Control, m_listEndGameResultRankController, m_goNextButton)
};

// Tells its listener that the player wants to go on.
class KXUIEndGameResultManager_Step2 : public engine::Control {
public:
    void AddEvent(KXEventHandler pHandler) { m_Event.Add(std::move(pHandler)); }
    void DelEvent(const KXEventHandler& pHandler) { m_Event.Del(pHandler); }
    void OnUIEventNext();
    void OnDisable() override { m_Event.Clear(); }

    KXEvent m_Event;
    FIELDS_AFTER(engine::Control)
    METHODS(OnUIEventNext)
};

class KXUI_EndGameResult : public IngameUI {
public:
    static constexpr UIInfoAttribute UIInfo{.Path = "UI/Prefab/InGame/Panels/Panel - EndGameResult",
                                            .UIType = eUIType::Modeless};
    std::optional<bool> IsWanted() const override { return IsStep({eGameStep::EndGameScore}); }
    void OnEnable() override;
    void OnNext(Tracked* pSender, const KXEventArgs* pArgs);

    Ref<engine::Label> m_pOutcome;
    Ref<SceneObject> m_pWon;  // shown with a victory alone
    Ref<KXUIEndGameResultController> m_pResult;
    Ref<KXUIEndGameResultManager_Step2> m_pStep2;
    FIELDS(m_pOutcome, m_pWon, m_pResult, m_pStep2)
};
