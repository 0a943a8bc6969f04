#include "Script/Match/Action/KXActionHitter.h"

#include "Script/Data/Model/HardValueTable.h"
#include "Script/Framework/Ids/eCommonEffect.h"
#include "Script/Framework/Ids/eSoundID.h"
#include "Script/Framework/KXCoroutineKXT.h"
#include "Script/Framework/KXUtil.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Action/KXPlayerModel.h"
#include "Script/Match/Ball/KXBall.h"
#include "Script/Match/Ball/Skill/KXSkill.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXTeam.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Engine/Rules/KXJudge.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/Match/Presentation/EffectManagerKXT.h"
#include "Script/Match/Presentation/SoundManagerKXT.h"
#include "Script/Match/Step/KXGameStepManager.h"

KXActionHitter::KXActionHitter() = default;
KXActionHitter::~KXActionHitter() = default;

// ---- states

std::span<const StateRow> KXActionHitter::Rows() {
    using Self = KXActionHitter;
    static constexpr StateRow rows[] = {
#include "Script/Match/Action/States/Hitter.inc"
#include "Script/Match/Action/States/Runner.inc"
    };
    return rows;
}

void KXActionHitter::SetActionTable() {
    // His side of the plate comes first: the clips depend on it.
    const KXActor* pPitcher = Single::Engine()->GetActorToPitcher();
    SetHitterPosition(pPitcher ? pPitcher->Info()->eThrowingHand() : eDirection::None);
    KXAction::SetActionTable();
    AddForPreLoadAnimations(static_cast<int>(eStateToHitter::SwingStart));
}

namespace {
// The most special clip there is: the player's own, that of his build, the common one.
std::string ClipFor(const StateRow& row, bool bLeft, std::string_view strPlayer, eBodyType eBody) {
    std::string strBase = ClipOfHand(row.clip, bLeft);
    for (const std::string& strOwn : {std::string(strPlayer), NameOf(eBody)}) {
        if (strOwn.empty()) continue;
        std::string strClip = strBase + '_';
        strClip += strOwn;
        if (Clips().Find(strClip)) return strClip;
    }
    return strBase;
}
}  // namespace

std::string KXActionHitter::ToClip(const StateRow& row) const {
    if (row.id >= static_cast<int>(eStateToHitter::MaxHitterState)) return std::string(row.clip);
    return ClipFor(row, IsLeftHand(), Info()->strPlayerName(), Info()->GetBodyType());
}

void KXActionHitter::ChangeActor(KXAction* pOriAction) {
    const auto* pOld = dynamic_cast<KXActionHitter*>(pOriAction);
    if (!pOld) return;
    m_eBaseOfSafe(pOld->m_eBaseOfSafe());
    m_eBaseOfMainSafe(pOld->m_eBaseOfMainSafe());
}

void KXActionHitter::ChangeToState(eStateToHitter eState, float fFadeValue) {
    PreProcessingToChangeState(eState);
    if (KXSkill* pSkill = Info()->GetSkillObject()) eState = pSkill->ExchangeActionBySkill(Info(), eState);
    KXAction::ChangeToState(static_cast<int>(eState), fFadeValue);
}

void KXActionHitter::PreProcessingToChangeState(eStateToHitter eState) {
    using enum eStateToHitter;
    static constexpr StateSet Hits{
        {SwingInCenter, UpperSwingOutLow}, {HomerunInCenter, HomerunOutLow}, {BuntHit_CCenter, BuntHit_RLow}};
    if (eState == Idle_N) {
        if (Single::Engine()->IsNowHitter() && Single::Hard()->EmptyHitterStayEffect())
            Single::Hard()->PlayHitterAuraEffect(false);
    } else if (Hits.Has(eState)) {
        Single::Coroutine()->WaitTime(Call<&KXActionHitter::OnEventToDisable>(this), 0.5f);
    } else if (HitterSets::StateToDeadBall.Has(eState) || eState == FourBall) {
        OnEventToDisable();
    }
}

void KXActionHitter::OnEventToEnable() {
    if (Single::Engine()->IsNowHitter() &&
        Single::GameStep()->IsCurrentStep({eGameStep::EnterReady, eGameStep::InPlayReady}) &&
        Single::Hard()->EmptyHitterStartEffect() && Single::GameState()->IsInningFirstHitterAndNoPitch())
        Single::Hard()->PlayHitterAuraEffect(true);
}
void KXActionHitter::OnEventToDisable() { Single::Hard()->StopEffects(); }

// ---- a plate appearance

void KXActionHitter::InitHitterInfo() {
    m_pHitterInfo.Initialize();
    m_pHitInfo = nullptr;
    m_bHitSwing = false;
    m_iSamePitchTypeCount = m_iBeforeSamePitchTypeCount = 0;
    m_eBeforePitchType = ePitchType::None;
}

void KXActionHitter::BeforeInitBattingReady() { Info()->iBuffSpeed = 0; }

void KXActionHitter::InitBattingReady() {
    m_pHitterInfo.Initialize();
    m_bHitSwing = false;
    Actor->RecordToHitter.InitToHitterInPlayReady();
    const KXActor* pOwnPitcher = MyTeam() ? MyTeam()->GetActorToDefenseID(eDefensePosition::PITCHER) : nullptr;
    KXPlayerInfo* pPitcher = pOwnPitcher ? pOwnPitcher->Info() : nullptr;
    if (!pPitcher || !pPitcher->IsOnCondition(eSkillCondition::AllRunSpeedUp)) return;
    pPitcher->SoundPlayAllRunSpeedUp();
    pPitcher->EffectAllRunSpeedUp(this);
}

void KXActionHitter::SetAnimToEnterHitter() { ChangeToState(GetStateToEnterBox(), 0); }
eStateToHitter KXActionHitter::GetStateToEnterBox() {
    static const std::vector Entries{eStateToHitter::EnterBox01, eStateToHitter::EnterBox02,
                                     eStateToHitter::EnterBox03};
    return KXUtil::RandomN(Entries);
}

void KXActionHitter::CheckSamePitchType(ePitchType ePitchType) {
    if (ePitchType == m_eBeforePitchType) {
        m_iBeforeSamePitchTypeCount = 0;
        ++m_iSamePitchTypeCount;
    } else {
        m_iBeforeSamePitchTypeCount = m_eBeforePitchType == ::ePitchType::None ? 0 : m_iSamePitchTypeCount + 1;
        m_iSamePitchTypeCount = 0;
    }
    m_eBeforePitchType = ePitchType;
}

// ---- his side of the plate

KXTeam* KXActionHitter::MyTeam() { return Single::Engine()->GetTeamToAttack(); }
eDirection KXActionHitter::GetDirectionToHand() const { return Info()->eBattingDir; }

eDirection KXActionHitter::GetBattingDirection(eDirection ePitcherHand) const {
    switch (Info()->eBattingHand()) {
    case eDirectionBatting::Left: return eDirection::Left;
    case eDirectionBatting::Right: return eDirection::Right;
    case eDirectionBatting::Switch: return ePitcherHand == eDirection::Left ? eDirection::Right : eDirection::Left;
    default: return eDirection::None;
    }
}

void KXActionHitter::SetHitterPosition(eDirection ePitcherHand) {
    Info()->eBattingDir = GetBattingDirection(ePitcherHand);
    const HardValueTable* pHardValue = Single::HardValue();
    Actor->SetPosition(IsLeftHand() ? pHardValue->v_LeftHitterPos : pHardValue->v_RightHitterPos);
    Actor->SetRotation(Axis::Forward, false);
    if (Model()) Model()->ReAttachGuardHitter();
}

void KXActionHitter::ChangeBattingDirection(eDirection eDir) {
    if (eDir == GetDirectionToHand()) return;
    Info()->eBattingDir = eDir;
    Info()->OwnCard().BattingHand = eDir == eDirection::Left ? eDirectionBatting::Left : eDirectionBatting::Right;
    SetHitterPosition(eDirection::None);
}

// ---- what the batter's sources share

bool KXActionHitter::IsSkillStateOf(eSkillCondition eCondition) const {
    const SkillData* pSkill = Info()->GetSkillData(Info()->SkillRecordInfo.nSkillStateValue);
    return pSkill && pSkill->Condition == eCondition;
}
void KXActionHitter::SetFace(eFaceExpression eExpression) {
    if (Model()) Model()->SetFaceExpression(eExpression);
}
bool KXActionHitter::IsArrivedAtCatcher() {
    const KXBall* pBall = Single::Judge()->GetCurrentBall();
    return pBall && pBall->IsAttach();
}

// ---- not called by the game itself

std::string KXActionHitter::ToClipName(eStateToHitter eState) const {
    return eState < eStateToHitter::MaxHitterState ? ToClip(Rows()[static_cast<size_t>(eState)]) : std::string();
}
std::string KXActionHitter::ToClipName(eStateToHitter eState, const StaticData::sd_PlayerCard& card) {
    if (eState >= eStateToHitter::MaxHitterState) return {};
    return ClipFor(Rows()[static_cast<size_t>(eState)], card.BattingHand == eDirectionBatting::Left, card.PlayerName,
                   static_cast<eBodyType>(card.BodyType));
}
std::string KXActionHitter::ToClipName(eStateToRunner eState) {
    return std::string(Rows()[static_cast<size_t>(eState)].clip);
}
std::optional<HitFlyHistory> KXActionHitter::GetFlyHistory(int iTic) const {
    if (!m_pHitInfo || !m_pHitInfo->m_pSimulInfo) return std::nullopt;
    return m_pHitInfo->m_pSimulInfo->GetFlyHistory(iTic);
}

void KXActionHitter::SetEventFrameToBatChangeTwo() {
    const char* strHand = Info()->eBattingHand() == eDirectionBatting::Left ? "Bip01 L Hand" : "Bip01 R Hand";
    auto Hand = [strHand](int iFrame, Vec3 vPos, Vec3 vRotate) { return BoneInfo{iFrame, strHand, vPos, vRotate}; };
    auto Prop = [](int iFrame) { return BoneInfo{iFrame, "Bip01 Prop1", {}, {}}; };
    auto Add = [this](std::string strClip, std::vector<BoneInfo> list) {
        m_dicEventFrameToBatChangeTwo.emplace_back(std::move(strClip), ParentBoneChangeInfo(std::move(list)));
    };
    m_dicEventFrameToBatChangeTwo.clear();

    Add("HitterR_Fourball", {Hand(25, {-0.1046f, 0.0055f, -0.2225f}, {-5.619f, -2.918f, -51.086f}), Prop(76)});
    Add("HitterR_Deadball", {Prop(32)});
    Add("HitterR_LookingOther_Out", {Hand(44, {0.17f, 0.137f, -0.277f}, {10.693f, -40.978f, -74.367f})});
    Add("HitterR_SwingAirInside_Out", {Hand(1, {-0.108f, 0.013f, -0.178f}, {-5.969f, -4.037f, -51.24f})});
    Add("HitterR_SwingAirOutside_Out", {Hand(44, {-0.108f, 0.013f, -0.178f}, {-5.969f, -4.037f, -51.24f})});
    Add("HitterR_SwingAirMidside_Out", {Hand(86, {0.002f, 0.052f, -0.145f}, {3.712f, -27.305f, -85.928f})});
    Add("HitterL_Fourball", {Hand(1, {-0.108f, 0.006f, 0.188f}, {-3.397f, -177.344f, -131.771f}), Prop(61)});
    Add("HitterL_Deadball", {Hand(1, {-0.108f, 0.006f, 0.188f}, {-3.397f, -177.344f, -131.771f}), Prop(20)});
    Add("HitterL_LookingOther_Out", {Hand(44, {0.16f, 0.137f, 0.286f}, {13.12f, -141.2f, -104.324f})});
    Add("HitterL_SwingAirInside_Out", {Hand(1, {-0.109f, 0.006f, 0.188f}, {-5.946f, -176.161f, -127.747f})});
    Add("HitterL_SwingAirOutside_Out", {Hand(44, {-0.109f, 0.006f, 0.188f}, {-5.946f, -176.161f, -127.747f})});
    Add("HitterL_SwingAirMidside_Out", {Hand(86, {-0.008f, 0.054f, 0.125f}, {3.417f, -145.863f, -88.694f})});
    for (int i = static_cast<int>(eStateToHitter::HomerunInCenter);
         i <= static_cast<int>(eStateToHitter::HomerunOutLow); ++i)
        for (bool bLeft : {false, true}) Add(ClipOfHand(Rows()[static_cast<size_t>(i)].clip, bLeft), {Prop(23)});
}

void KXActionHitter::ChangeParentBoneToBat(int iStateID, int iFrame) {
    const ActionState* pState = GetStateInfo(iStateID);
    if (!pState || !Model()) return;
    for (auto& [strClip, change] : m_dicEventFrameToBatChangeTwo)
        if (strClip == pState->m_strAnimClip && change.GetFream() == iFrame) {
            Model()->ChangeParentBone(ePlayerMesh::Bat, change.GetBoneInfo());
            return;
        }
}
