#include "Script/UI/InGame/Practice/KXUIExerciseController.h"

#include "Script/Data/Rules/CalcStatPlayer.h"
#include "Script/Data/Tables/KFSLocalization.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Control/PracticeOrders.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/UI/InGame/Pitching/KXUISelectPitchTypeButton.h"
#include "Script/UI/InGame/Practice/KXUIExercisePlayerCard.h"
#include "Script/UI/InGame/Practice/KXUIExerciseSelectPlayer.h"
#include "Script/UI/Widgets/OptionalParts.h"
#include "engine/scene/Component.h"
#include "engine/ui/Label.h"
#include "engine/ui/ProgressBar.h"
#include "engine/ui/Sprite.h"

void KXUIExerciseController::OnEnable() {
    if (!IsOpen()) return;
    m_pPitcher = m_pHitter = nullptr;
    ClosePopup();
}
void KXUIExerciseController::OnFrame() {
    const KXGameEngineKXT* engine = Single::Engine();
    const bool isNew = engine->GetActorToPitcher() != m_pPitcher || engine->GetActorToNowHitter(false) != m_pHitter;
    if (isNew && Port().IsOpen(eCtrlOrder::ExerciseLevels)) ResetInfo();
    SetExerciseBtns(IsStep(GameSteps::AtBat - StepSet{eGameStep::EnterReady}));  // READY begins the practice
}
void KXUIExerciseController::SetExerciseBtns(bool visible) {
    for (const auto& button : m_arrBtns) Show(button, visible);
    if (!visible) Show(m_goPitchPopup, false);
}

// The first two begin at their own levels; those chosen once hold for whoever comes in.
void KXUIExerciseController::ResetInfo() {
    m_pPitcher = Single::Engine()->GetActorToPitcher();
    m_pHitter = Single::Engine()->GetActorToNowHitter(false);
    Port().ExerciseGuide(GuideBall);
    Show(m_goGuideBallOn, GuideBall);
    if (m_pPitcher) pitcher->SetInfo(m_pPitcher->Info()->Card());
    if (m_pHitter) hitter->SetInfo(m_pHitter->Info()->Card());
    ReSetPitchType();
    if (!std::exchange(m_bLevelsPut, true)) {
        PutLevel(m_sliderPitcherLv, m_pPitcher);
        PutLevel(m_sliderHitterLv, m_pHitter);
    }
    SetLevels();
}

// ---- which pitch

void KXUIExerciseController::OpenPopup() { Show(m_goPitchPopup, m_goPitchPopup && !m_goPitchPopup->ActiveSelf()); }
void KXUIExerciseController::ClosePopup() {
    const ePitchType type = Single::Hard()->PitchType();
    Write(m_labelPitching, Upper(type == ePitchType::None ? KFSLocalization::Get("Ingame_Exercise_PitcherRandom")
                                                          : KXHardKXT::GetStrToPitchType(type)));
    pitchIcon->sprite = type == ePitchType::None ? "None" : KXUISelectPitchTypeButton::ArrowOf(type);
    Show(m_goPitchPopup, false);
}
void KXUIExerciseController::ClickPitchType(ePitchType type) {
    Port().ExercisePitch(type);
    ClosePopup();
    SetPitchBtnOnOff(type);
}
void KXUIExerciseController::ReSetPitchType() {
    const auto types = m_pPitcher ? m_pPitcher->m_pInfo->GetPitchType() : std::vector<ePitchType>();
    for (size_t i = 0; i < m_arrPitchType.size(); ++i) {
        KXUISelectPitchTypeButton* button = m_arrPitchType[i];
        if (!button) continue;
        button->SetActive(i < types.size());
        if (i < types.size()) button->SetButton(Call<&KXUIExerciseController::ClickPitchType>(this), {}, 0, types[i]);
    }
    constexpr int SlotHeight = 114, Border = 16, InRow = 3;  // the first slot is "any pitch"
    if (m_sprtieBackPan) m_sprtieBackPan->SetHeight(SlotHeight * (static_cast<int>(types.size()) / InRow + 1) + Border);
    // Another pitcher may not have it.
    const bool hasType = std::find(types.begin(), types.end(), Single::Hard()->PitchType()) != types.end();
    ClickPitchType(hasType ? Single::Hard()->PitchType() : ePitchType::None);
}
void KXUIExerciseController::SetPitchBtnOnOff(ePitchType type) {
    for (const auto& button : m_arrPitchType)
        if (button) button->SetState(type != ePitchType::None && button->m_ePitchType == type);
    Show(m_goRandomOn, type == ePitchType::None);
}

// ---- how good

int KXUIExerciseController::GetLevel(const Slider* slider) {
    return slider ? Clamp(ToInt(slider->Value() * TopCardLevel), 1, TopCardLevel) : 1;
}
void KXUIExerciseController::PutLevel(Slider* slider, const KXActor* actor) {
    constexpr float Middle = 0.5f;  // of the part of the track that gives the level
    if (slider && actor) slider->SetValue((static_cast<float>(actor->Info()->GetLevel(false)) + Middle) / TopCardLevel);
}
void KXUIExerciseController::ChagePitcherLv() { SetLevels(); }
void KXUIExerciseController::ChageHitterLv() { SetLevels(); }
void KXUIExerciseController::SetLevels() {
    const int pitcherLevel = GetLevel(m_sliderPitcherLv), hitterLevel = GetLevel(m_sliderHitterLv);
    Port().ExerciseLevels(pitcherLevel, hitterLevel);
    Write(m_labelLv, pitcherLevel);
    Write(m_labelHitterLv, hitterLevel);
}

void KXUIExerciseController::ToggleGuideBall() {
    GuideBall = !GuideBall;
    Port().ExerciseGuide(GuideBall);
    Show(m_goGuideBallOn, GuideBall);
    ClosePopup();
}
void KXUIExerciseController::ShowSelectPlayerPopup() {
    ClosePopup();
    KXUIManager::Instance()->ExcuteFunction<KXUIExerciseSelectPlayer>(
        [](KXUIExerciseSelectPlayer* popup) { popup->OpenExerciseSelectPlayerPopup(); });
}

INGAME_UI_ON(KXUIExerciseController, Practice)
