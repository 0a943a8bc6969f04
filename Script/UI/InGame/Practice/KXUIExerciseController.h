#pragma once
// What a batting practice is set with: the levels of batter and pitcher, the pitch he throws, the ring that shows where
// it arrives, and who the two are. It tells how far a hit flies.
#include "Script/UI/InGame/IngameUI.h"

class KXActor;
class KXUIExercisePlayerCard;
class KXUISelectPitchTypeButton;
namespace engine {
class Label;
class Slider;
class Sprite;
}  // namespace engine

class KXUIExerciseController : public IngameUI {
public:
    static constexpr UIInfoAttribute UIInfo{.Path = "UI/Prefab/InGame/Panels/Panel - Controller_ExeMode",
                                            .UIType = eUIType::Modeless};
    void OnEnable() override;
    void OnFrame() override;

    void ResetInfo();  // for the present pitcher and batter
    void SetExerciseBtns(bool visible);

    void OpenPopup();  // of the pitches
    void ClosePopup();
    void ClickRandom() { ClickPitchType(ePitchType::None); }
    void ClickPitchType(ePitchType type);
    void ChagePitcherLv();
    void ChageHitterLv();
    void ToggleGuideBall();
    void ShowSelectPlayerPopup();

    bool GuideBall = true;
    std::vector<Ref<KXUISelectPitchTypeButton>> m_arrPitchType;
    Ref<SceneObject> m_goPitchPopup, m_goRandomOn, m_goGuideBallOn;
    std::vector<Ref<SceneObject>> m_arrBtns;
    Ref<Label> m_labelPitching, m_labelLv, m_labelHitterLv;
    Ref<Sprite> m_sprtieBackPan, pitchIcon;
    Ref<KXUIExercisePlayerCard> pitcher, hitter;
    Ref<Slider> m_sliderPitcherLv, m_sliderHitterLv;
    FIELDS(m_arrPitchType, m_goPitchPopup, m_sprtieBackPan, m_goRandomOn, m_goGuideBallOn, m_arrBtns, m_labelPitching,
           m_labelLv, m_labelHitterLv, m_sliderPitcherLv, m_sliderHitterLv, pitchIcon, pitcher, hitter)
    METHODS(OpenPopup, ClosePopup, ClickRandom, ChagePitcherLv, ChageHitterLv, ToggleGuideBall, ShowSelectPlayerPopup)

private:
    void ReSetPitchType();
    void SetPitchBtnOnOff(ePitchType type);
    void SetLevels();
    static int GetLevel(const Slider* slider);
    static void PutLevel(Slider* slider, const KXActor* actor);

    const KXActor *m_pPitcher = nullptr, *m_pHitter = nullptr;  // whom it shows; only compared
    bool m_bLevelsPut = false;
};
