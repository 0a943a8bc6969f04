#include "Script/UI/InGame/KXUIExerciseSelectPlayer.h"

#include "Script/Data/Tables/KFSLocalization.h"
#include "Script/Data/Tables/Records/Play.h"
#include "Script/Data/Tables/Records/PlayerCards.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXHardKXT.h"
#include "Script/Match/Engine/KXTeam.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/UI/InGame/KXUISimplePlayerInfo.h"
#include "Script/UI/Widgets/OptionalParts.h"
#include "engine/scene/Component.h"
#include "engine/ui/Label.h"

DESCRIBE(KXUIExercisePlayerWheel)
void KXUIExerciseSelectPlayer::OpenSample() {
    PlaySampleUntil([] { return IsStep({eGameStep::EnterReady}); });
    OpenExerciseSelectPlayerPopup();
}

INGAME_UI_ON(KXUIExerciseSelectPlayer, Practice)

namespace {
int64_t KeyOf(const KXActor* pActor) {  // by grade, then by card
    constexpr int64_t MostCards = 10000000;
    return static_cast<int64_t>(pActor->m_pInfo->m_pCardData->CardGrade) * MostCards + pActor->m_pInfo->CardUID;
}
bool IsSamePlayer(const KXActor* a, const KXActor* b) { return a && b && a->m_pInfo->CardUID == b->m_pInfo->CardUID; }
}  // namespace

// ---- a wheel

void KXUIExercisePlayerWheel::Open(const std::vector<KXActor*>& listRoster, const KXActor* pNow) {
    m_listRoster = listRoster;
    m_pExcluded = nullptr;
    m_iGrades = 0;
    for (const eCardGrade eGrade : {eCardGrade::Common, eCardGrade::Rare, eCardGrade::Epic, eCardGrade::Legendary})
        m_iGrades |= 1 << static_cast<int>(eGrade);
    Sort(pNow);
}
std::vector<KXActor*> KXUIExercisePlayerWheel::Filtered() const {
    std::vector<KXActor*> list;
    for (KXActor* pActor : m_listRoster)
        if (IsOn(pActor->m_pInfo->m_pCardData->CardGrade) && !IsSamePlayer(pActor, m_pExcluded)) list.push_back(pActor);
    return list;
}
void KXUIExercisePlayerWheel::Sort(const KXActor* pSelect) {
    m_listPlayer = Filtered();
    std::stable_sort(m_listPlayer.begin(), m_listPlayer.end(),
                     [](const KXActor* a, const KXActor* b) { return KeyOf(a) < KeyOf(b); });
    m_iSelected = 0;
    for (size_t i = 0; i < m_listPlayer.size(); ++i)
        if (IsSamePlayer(m_listPlayer[i], pSelect)) m_iSelected = i;
    ShowRows();
}
void KXUIExercisePlayerWheel::Exclude(const KXActor* pOther) {
    if (m_pExcluded == pOther) return;
    const KXActor* pSelected = Selected();
    m_pExcluded = pOther;
    Sort(pSelected);
}
void KXUIExercisePlayerWheel::ShowRows() {
    const size_t iRows = m_arrPlayer.size(), iCount = m_listPlayer.size();
    for (size_t i = 0; i < iRows; ++i) {
        const size_t iFromMiddle = i > iRows / 2 ? i - iRows / 2 : iRows / 2 - i;
        const bool bShown = iFromMiddle * 2 < iCount;  // a short wheel shows nobody twice
        if (m_arrPlayer[i])
            m_arrPlayer[i]->SetPlayerInfo(bShown ? m_listPlayer[(m_iSelected + iCount * iRows + i - iRows / 2) % iCount]
                                                 : nullptr);
    }
    for (size_t i = 0; i < m_arrGradeOn.size(); ++i)
        if (m_arrGradeOn[i]) m_arrGradeOn[i]->SetActive(IsOn(static_cast<eCardGrade>(i + 1)));
    Write(place, Format("{0} / {1}", std::min(m_iSelected + 1, iCount), iCount));
    ShowSelected();
}
void KXUIExercisePlayerWheel::ShowSelected() {
    const KXActor* pActor = Selected();
    const SkillData* pSkill = pActor ? pActor->m_pInfo->Get_MySkillData() : nullptr;
    Write(m_labelSkillName, pSkill ? KFSLocalization::Get(pSkill->Name) : std::string());
    Write(m_labelSkillInfo, pSkill ? KFSLocalization::Get(pSkill->Description) : std::string());
    if (!pActor) return Write(m_labelInfo, {});
    const KXPlayerInfo& info = *pActor->m_pInfo;
    std::string strInfo;
    if (info.IsHitter()) {
        strInfo = Format("{0}, {1} cm, {2} kg", KFSLocalization::GetBatting(info.eBattingHand()), info.Card().Height,
                         info.Card().Weight);
    } else {
        for (const ePitchType eType : info.GetPitchType())
            strInfo += (strInfo.empty() ? "" : ", ") + KXHardKXT::GetStrToPitchType(eType);
    }
    Write(m_labelInfo, strInfo);
}
void KXUIExercisePlayerWheel::Click(int iRow) {
    const int iRows = static_cast<int>(m_arrPlayer.size()), iCount = static_cast<int>(m_listPlayer.size());
    if (iCount == 0 || iRow < 1 || iRow > iRows) return;
    m_iSelected = static_cast<size_t>((static_cast<int>(m_iSelected) + iCount * iRows + iRow - 1 - iRows / 2) % iCount);
    ShowRows();
}
void KXUIExercisePlayerWheel::ClickGrade(eCardGrade eGrade) {
    const KXActor* pSelected = Selected();
    const int iBefore = std::exchange(m_iGrades, m_iGrades ^ 1 << static_cast<int>(eGrade));
    if (Filtered().empty()) m_iGrades = iBefore;
    Sort(pSelected);
}

// ---- the popup

ePauseReason KXUIExerciseSelectPlayer::Reason() const { return ePauseReason::ChangePlayer; }
void KXUIExerciseSelectPlayer::OpenExerciseSelectPlayerPopup() {
    if (!m_pPitcherWheel || !m_pHitterWheel || !OpenPopup()) return;
    const KXGameEngineKXT* pEngine = Single::Engine();
    m_pPitcherWheel->Open(pEngine->TeamOpponent()->m_ChangeToExerciseList, pEngine->GetActorToPitcher());
    m_pHitterWheel->Open(pEngine->TeamUser()->m_ChangeToExerciseList, pEngine->GetActorToNowHitter(false));
}
void KXUIExerciseSelectPlayer::OnFrame() {
    if (m_pPitcherWheel && m_pHitterWheel) m_pHitterWheel->Exclude(m_pPitcherWheel->Selected());
}
void KXUIExerciseSelectPlayer::Ok() {
    if (!IsUp()) return;
    KXActor *pPitcher = m_pPitcherWheel ? m_pPitcherWheel->Selected() : nullptr,
            *pHitter = m_pHitterWheel ? m_pHitterWheel->Selected() : nullptr;
    const bool bPitcher = pPitcher && !IsSamePlayer(pPitcher, Single::Engine()->GetActorToPitcher());
    const bool bHitter = pHitter && !IsSamePlayer(pHitter, Single::Engine()->GetActorToNowHitter(false));
    Close();
    if (bPitcher || bHitter)
        Port().ChangeExercisePlayers(bPitcher ? pPitcher->m_pInfo->CardUID : 0,
                                     bHitter ? pHitter->m_pInfo->CardUID : 0);
}
