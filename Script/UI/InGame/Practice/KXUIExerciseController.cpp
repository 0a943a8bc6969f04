#include "Script/UI/InGame/Practice/KXUIExerciseController.h"

#include "Script/ClientGameData/OwnedCardStats.h"
#include "Script/Data/Tables/KFSLocalization.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXGamePlayData.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Engine/Zone/KXUIStrikeZone.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/Network/Messages/Login.h"
#include "Script/Records/Account.h"
#include "Script/Records/LoginRecord.h"
#include "Script/UI/InGame/Pitching/KXUISelectPitchTypeButton.h"
#include "Script/UI/InGame/Practice/KXUIExercisePlayerCard.h"
#include "Script/UI/InGame/Practice/KXUIExerciseSelectPlayer.h"
#include "Script/UI/Widgets/OptionalParts.h"
#include "engine/scene/Component.h"
#include "engine/ui/Label.h"
#include "engine/ui/ProgressBar.h"
#include "engine/ui/Sprite.h"

INGAME_UI_ON(KXUIExerciseController, Practice)

namespace {
constexpr int HighestLevel = 14;
}  // namespace

void KXUIExerciseController::OnEnable() {
    if (!IsOpen()) return;
    m_pPitcher = m_pHitter = nullptr;
    ClosePopup();
}
void KXUIExerciseController::OnFrame() {
    const KXGameEngineKXT* pEngine = Single::Engine();
    if (pEngine->GetActorToPitcher() != m_pPitcher || pEngine->GetActorToNowHitter(false) != m_pHitter) ResetInfo();
    SetExerciseBtns(IsStep(GameSteps::AtBat));
}
void KXUIExerciseController::SetExerciseBtns(bool bVisible) {
    for (const auto& pButton : m_arrBtns) Show(pButton, bVisible);
    if (!bVisible) Show(m_goPitchPopup, false);
}

// The levels chosen once hold for whoever comes in.
void KXUIExerciseController::ResetInfo() {
    m_pPitcher = Single::Engine()->GetActorToPitcher();
    m_pHitter = Single::Engine()->GetActorToNowHitter(false);
    Single::StrikeZone()->m_bGuideBall = GuideBall;
    Show(m_goGuideBallOn, GuideBall);
    if (m_pPitcher) pitcher->SetInfo(m_pPitcher->Info()->Card());
    if (m_pHitter) hitter->SetInfo(m_pHitter->Info()->Card());
    ReSetPitchType();
    ChagePitcherLv();
    ChageHitterLv();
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
    Single::Hard()->m_ePitchType = eType;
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
    return pSlider ? Clamp(ToInt(pSlider->Value() * HighestLevel), 1, HighestLevel) : 1;
}
void KXUIExerciseController::SetLevel(KXActor* pActor, int iLevel) {
    if (!pActor || !pActor->m_pInfo->m_pServerPlayerInfo) return;
    const auto& pAccount = Single::Login()->m_ConnectAck;
    const int iUserLevel = pAccount && pAccount->user_info ? pAccount->user_info->UserLevel : 1;
    ObscuredPlayerInfo& info = *pActor->m_pInfo->m_pServerPlayerInfo;
    info.Data->player_level = static_cast<int16_t>(iLevel);
    info.Stats =
        std::make_shared<ClientGameData::ObscuredPlayerStatData>(CalcStatPlayer(*info.Data, iUserLevel, false));
}
void KXUIExerciseController::ChagePitcherLv() {
    const int iLevel = GetLevel(m_sliderPitcherLv);
    SetLevel(Single::Engine()->GetActorToPitcher(), iLevel);
    Write(m_labelLv, Format("{0}", iLevel));
}
void KXUIExerciseController::ChageHitterLv() {
    const int iLevel = GetLevel(m_sliderHitterLv);
    SetLevel(Single::Engine()->GetActorToNowHitter(false), iLevel);
    Write(m_labelHitterLv, Format("{0}", iLevel));
}

void KXUIExerciseController::ToggleGuideBall() {
    GuideBall = !GuideBall;
    Single::StrikeZone()->m_bGuideBall = GuideBall;
    Show(m_goGuideBallOn, GuideBall);
    ClosePopup();
}
void KXUIExerciseController::ShowSelectPlayerPopup() {
    ClosePopup();
    KXUIManager::Instance()->ExcuteFunction<KXUIExerciseSelectPlayer>(
        [](KXUIExerciseSelectPlayer* pPopup) { pPopup->OpenExerciseSelectPlayerPopup(); });
}
