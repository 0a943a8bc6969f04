#include "Script/Match/Action/KXActionHitter.h"

#include "Script/Data/Rules/HardValueTable.h"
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
    const KXActor* pitcher = Single::Engine()->GetActorToPitcher();
    SetHitterPosition(pitcher ? pitcher->Info()->eThrowingHand() : eDirection::None);
    KXAction::SetActionTable();
    AddForPreLoadAnimations(static_cast<int>(eStateToHitter::SwingStart));
}

namespace {
// The most special clip there is: the player's own, that of his build, the common one.
std::string ClipFor(const StateRow& row, bool isLeft, std::string_view playerName, eBodyType bodyType) {
    std::string commonClip = ClipOfHand(row.clip, isLeft);
    for (const std::string& own : {std::string(playerName), NameOf(bodyType)}) {
        if (own.empty()) continue;
        std::string clipName = commonClip + '_';
        clipName += own;
        if (Clips().Find(clipName)) return clipName;
    }
    return commonClip;
}
}  // namespace

std::string KXActionHitter::ToClip(const StateRow& row) const {
    if (row.id >= static_cast<int>(eStateToHitter::MaxHitterState)) return std::string(row.clip);
    return ClipFor(row, IsLeftHand(), Info()->strPlayerName(), Info()->GetBodyType());
}

void KXActionHitter::ChangeActor(KXAction* replaced) {
    const auto* old = dynamic_cast<KXActionHitter*>(replaced);
    if (!old) return;
    m_eBaseOfSafe(old->m_eBaseOfSafe());
    m_eBaseOfMainSafe(old->m_eBaseOfMainSafe());
}

void KXActionHitter::ChangeToState(eStateToHitter state, float fadeValue) {
    PreProcessingToChangeState(state);
    if (KXSkill* skill = Info()->GetSkillObject()) state = skill->ExchangeActionBySkill(Info(), state);
    KXAction::ChangeToState(static_cast<int>(state), fadeValue);
}

void KXActionHitter::PreProcessingToChangeState(eStateToHitter state) {
    using enum eStateToHitter;
    static constexpr StateSet Hits{
        {SwingInCenter, UpperSwingOutLow}, {HomerunInCenter, HomerunOutLow}, {BuntHit_CCenter, BuntHit_RLow}};
    if (state == Idle_N) {
        if (Single::Engine()->IsNowHitter() && Single::Hard()->EmptyHitterStayEffect())
            Single::Hard()->PlayHitterAuraEffect(false);
    } else if (Hits.Has(state)) {
        Single::Coroutine()->WaitTime(Call<&KXActionHitter::OnEventToDisable>(this), 0.5f);
    } else if (HitterSets::StateToDeadBall.Has(state) || state == FourBall) {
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
    const KXActor* ownPitcher = MyTeam() ? MyTeam()->GetActorToDefenseID(eDefensePosition::PITCHER) : nullptr;
    KXPlayerInfo* pitcherInfo = ownPitcher ? ownPitcher->Info() : nullptr;
    if (!pitcherInfo || !pitcherInfo->IsOnCondition(eSkillCondition::AllRunSpeedUp)) return;
    pitcherInfo->SoundPlayAllRunSpeedUp();
    pitcherInfo->EffectAllRunSpeedUp(this);
}

void KXActionHitter::SetAnimToEnterHitter() { ChangeToState(GetStateToEnterBox(), 0); }
eStateToHitter KXActionHitter::GetStateToEnterBox() {
    static const std::vector Entries{eStateToHitter::EnterBox01, eStateToHitter::EnterBox02,
                                     eStateToHitter::EnterBox03};
    return KXUtil::RandomN(Entries);
}

void KXActionHitter::CheckSamePitchType(ePitchType pitchType) {
    if (pitchType == m_eBeforePitchType) {
        m_iBeforeSamePitchTypeCount = 0;
        ++m_iSamePitchTypeCount;
    } else {
        m_iBeforeSamePitchTypeCount = m_eBeforePitchType == ::ePitchType::None ? 0 : m_iSamePitchTypeCount + 1;
        m_iSamePitchTypeCount = 0;
    }
    m_eBeforePitchType = pitchType;
}

// ---- his side of the plate

KXTeam* KXActionHitter::MyTeam() { return Single::Engine()->GetTeamToAttack(); }
eDirection KXActionHitter::GetDirectionToHand() const { return Info()->eBattingDir; }

eDirection KXActionHitter::GetBattingDirection(eDirection pitcherHand) const {
    switch (Info()->eBattingHand()) {
    case eDirectionBatting::Left: return eDirection::Left;
    case eDirectionBatting::Right: return eDirection::Right;
    case eDirectionBatting::Switch: return pitcherHand == eDirection::Left ? eDirection::Right : eDirection::Left;
    default: return eDirection::None;
    }
}

void KXActionHitter::SetHitterPosition(eDirection pitcherHand) {
    Info()->eBattingDir = GetBattingDirection(pitcherHand);
    const HardValueTable* values = Single::HardValue();
    Actor->SetPosition(IsLeftHand() ? values->v_LeftHitterPos : values->v_RightHitterPos);
    Actor->SetRotation(Axis::Forward, false);
    if (Model()) Model()->ReAttachGuardHitter();
}

void KXActionHitter::ChangeBattingDirection(eDirection direction) {
    if (direction == GetDirectionToHand()) return;
    Info()->eBattingDir = direction;
    Info()->OwnCard().BattingHand = direction == eDirection::Left ? eDirectionBatting::Left : eDirectionBatting::Right;
    SetHitterPosition(eDirection::None);
}

// ---- what the batter's sources share

bool KXActionHitter::IsSkillStateOf(eSkillCondition condition) const {
    const SkillData* skill = Info()->GetSkillData(Info()->SkillRecordInfo.nSkillStateValue);
    return skill && skill->Condition == condition;
}
void KXActionHitter::SetFace(eFaceExpression expression) {
    if (Model()) Model()->SetFaceExpression(expression);
}
bool KXActionHitter::IsArrivedAtCatcher() {
    const KXBall* ball = Single::Judge()->GetCurrentBall();
    return ball && ball->IsAttach();
}

// ---- not called by the game itself

std::string KXActionHitter::ToClipName(eStateToHitter state) const {
    return state < eStateToHitter::MaxHitterState ? ToClip(Rows()[static_cast<size_t>(state)]) : std::string();
}
std::string KXActionHitter::ToClipName(eStateToHitter state, const StaticData::sd_PlayerCard& card) {
    if (state >= eStateToHitter::MaxHitterState) return {};
    return ClipFor(Rows()[static_cast<size_t>(state)], card.BattingHand == eDirectionBatting::Left, card.PlayerName,
                   static_cast<eBodyType>(card.BodyType));
}
std::string KXActionHitter::ToClipName(eStateToRunner state) {
    return std::string(Rows()[static_cast<size_t>(state)].clip);
}
std::optional<HitFlyHistory> KXActionHitter::GetFlyHistory(int tic) const {
    if (!m_pHitInfo || !m_pHitInfo->m_pSimulInfo) return std::nullopt;
    return m_pHitInfo->m_pSimulInfo->GetFlyHistory(tic);
}

void KXActionHitter::SetEventFrameToBatChangeTwo() {
    const char* handBone = Info()->eBattingHand() == eDirectionBatting::Left ? "Bip01 L Hand" : "Bip01 R Hand";
    auto Hand = [handBone](int frame, Vec3 pos, Vec3 rotate) { return BoneInfo{frame, handBone, pos, rotate}; };
    auto Prop = [](int frame) { return BoneInfo{frame, "Bip01 Prop1", {}, {}}; };
    auto Add = [this](std::string clipName, std::vector<BoneInfo> list) {
        m_dicEventFrameToBatChangeTwo.emplace_back(std::move(clipName), ParentBoneChangeInfo(std::move(list)));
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
        for (bool isLeft : {false, true}) Add(ClipOfHand(Rows()[static_cast<size_t>(i)].clip, isLeft), {Prop(23)});
}

void KXActionHitter::ChangeParentBoneToBat(int stateID, int frame) {
    const ActionState* state = GetStateInfo(stateID);
    if (!state || !Model()) return;
    for (auto& [clipName, change] : m_dicEventFrameToBatChangeTwo)
        if (clipName == state->m_strAnimClip && change.GetFream() == frame) {
            Model()->ChangeParentBone(ePlayerMesh::Bat, change.GetBoneInfo());
            return;
        }
}
