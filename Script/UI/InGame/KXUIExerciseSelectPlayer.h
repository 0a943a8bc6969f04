#pragma once
// Who meets whom in a batting practice: two wheels of players, pitchers and batters, each with a filter by grade. Who
// stands in a wheel's middle is chosen. The practice waits.
#include "Script/UI/InGame/PausingPopup.h"

class KXActor;
class KXUISimplePlayerInfo;
namespace engine {
class Label;
}

class KXUIExercisePlayerWheel : public engine::Control {
public:
    void Open(const std::vector<KXActor*>& listRoster, const KXActor* pNow);
    void Click(int iRow);                 // from 1: that row turns to the middle
    void ClickGrade(eCardGrade eGrade);   // one is always on, and never leaves the wheel empty
    void Exclude(const KXActor* pOther);  // nobody meets himself
    KXActor* Selected() const { return m_listPlayer.empty() ? nullptr : m_listPlayer[m_iSelected]; }
    const std::vector<KXActor*>& Players() const { return m_listPlayer; }

    std::vector<Ref<KXUISimplePlayerInfo>> m_arrPlayer;                  // an odd number of rows
    std::vector<Ref<SceneObject>> m_arrGradeOn;                          // by grade, the common one first
    Ref<engine::Label> m_labelSkillName, m_labelSkillInfo, m_labelInfo;  // of who is chosen
    Ref<engine::Label> place;                                            // "12 / 140"
    FIELDS_AFTER(engine::Control, place, m_arrPlayer, m_arrGradeOn, m_labelSkillName, m_labelSkillInfo, m_labelInfo)
    METHODS(Click, ClickGrade)

private:
    bool IsOn(eCardGrade eGrade) const { return m_iGrades >> static_cast<int>(eGrade) & 1; }
    std::vector<KXActor*> Filtered() const;
    void Sort(const KXActor* pSelect);
    void ShowRows();
    void ShowSelected();

    std::vector<KXActor*> m_listRoster, m_listPlayer;
    const KXActor* m_pExcluded = nullptr;
    int m_iGrades = 0;  // bits
    size_t m_iSelected = 0;
};

class KXUIExerciseSelectPlayer : public PausingPopup {
public:
    static constexpr UIInfoAttribute UIInfo{
        .Path = "UI/Prefab/InGame/Panels/Panel - ExerciseSelectPlayer", .UIType = eUIType::Modeless, .depthGroup = 2};
    void OpenSample() override;
    void OnFrame() override;

    void OpenExerciseSelectPlayerPopup();
    void Close() { ClosePopup(); }
    void Ok();

    Ref<KXUIExercisePlayerWheel> m_pPitcherWheel, m_pHitterWheel;
    FIELDS(m_pPitcherWheel, m_pHitterWheel)
    METHODS(Close, Ok)

private:
    ePauseReason Reason() const override;
};
