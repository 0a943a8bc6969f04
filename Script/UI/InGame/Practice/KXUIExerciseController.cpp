#include "Script/UI/InGame/Practice/KXUIExerciseController.h"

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
    const KXGameEngineKXT* pEngine = Single::Engine();
    const bool isNew = pEngine->GetActorToPitcher() != m_pPitcher || pEngine->GetActorToNowHitter(false) != m_pHitter;
    if (isNew && Port().IsOpen(eCtrlOrder::ExerciseLevels)) ResetInfo();
    SetExerciseBtns(IsStep(GameSteps::AtBat - StepSet{eGameStep::EnterReady}));  // READY begins the practice
}
void KXUIExerciseController::SetExerciseBtns(bool bVisible) {
    for (const auto& pButton : m_arrBtns) Show(pButton, bVisible);
    if (!bVisible) Show(m_goPitchPopup, false);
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
    const ePitchType eType = Single::Hard()->PitchType();
    Write(m_labelPitching, Upper(eType == ePitchType::None ? KFSLocalization::Get("Ingame_Exercise_PitcherRandom")
                                                           : KXHardKXT::GetStrToPitchType(eType)));
    pitchIcon->sprite = eType == ePitchType::None ? "None" : KXUISelectPitchTypeButton::ArrowOf(eType);
    Show(m_goPitchPopup, false);
}
void KXUIExerciseController::ClickPitchType(ePitchType eType) {
    Port().ExercisePitch(eType);
    ClosePopup();
    SetPitchBtnOnOff(eType);
}
void KXUIExerciseController::ReSetPitchType() {
    const auto listType = m_pPitcher ? m_pPitcher->m_pInfo->GetPitchType() : std::vector<ePitchType>();
    for (size_t i = 0; i < m_arrPitchType.size(); ++i) {
        KXUISelectPitchTypeButton* pButton = m_arrPitchType[i];
        if (!pButton) continue;
        pButton->SetActive(i < listType.size());
        if (i < listType.size())
            pButton->SetButton(Call<&KXUIExerciseController::ClickPitchType>(this), {}, 0, listType[i]);
    }
    constexpr int SlotHeight = 114, Border = 16, InRow = 3;  // the first slot is "any pitch"
    if (m_sprtieBackPan)
        m_sprtieBackPan->SetHeight(SlotHeight * (static_cast<int>(listType.size()) / InRow + 1) + Border);
    // Another pitcher may not have it.
    const bool bHas = std::find(listType.begin(), listType.end(), Single::Hard()->PitchType()) != listType.end();
    ClickPitchType(bHas ? Single::Hard()->PitchType() : ePitchType::None);
}
void KXUIExerciseController::SetPitchBtnOnOff(ePitchType eType) {
    for (const auto& pButton : m_arrPitchType)
        if (pButton) pButton->SetState(eType != ePitchType::None && pButton->m_ePitchType == eType);
    Show(m_goRandomOn, eType == ePitchType::None);
}

// ---- how good

int KXUIExerciseController::GetLevel(const Slider* pSlider) {
    return pSlider ? Clamp(ToInt(pSlider->Value() * PracticeOrders::HighestLevel), 1, PracticeOrders::HighestLevel) : 1;
}
void KXUIExerciseController::PutLevel(Slider* pSlider, const KXActor* pActor) {
    constexpr float Middle = 0.5f;  // of the part of the track that gives the level
    if (pSlider && pActor)
        pSlider->SetValue((static_cast<float>(pActor->Info()->GetLevel(false)) + Middle) /
                          PracticeOrders::HighestLevel);
}
void KXUIExerciseController::ChagePitcherLv() { SetLevels(); }
void KXUIExerciseController::ChageHitterLv() { SetLevels(); }
void KXUIExerciseController::SetLevels() {
    const int iPitcher = GetLevel(m_sliderPitcherLv), iHitter = GetLevel(m_sliderHitterLv);
    Port().ExerciseLevels(iPitcher, iHitter);
    Write(m_labelLv, iPitcher);
    Write(m_labelHitterLv, iHitter);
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
        [](KXUIExerciseSelectPlayer* pPopup) { pPopup->OpenExerciseSelectPlayerPopup(); });
}

INGAME_UI_ON(KXUIExerciseController, Practice)
