#include "Script/Match/Ball/Skill/KXSkill.h"

#include "Script/Data/Tables/Records/Play.h"
#include "Script/Data/Tables/SkillTable.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXAction.h"
#include "Script/Match/Control/KXActorCtrlManager.h"
#include "Script/Match/Control/SkillControls.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXGamePlayData.h"
#include "Script/Match/Engine/KXTimerKXT.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/Match/Players/MatchNow.h"
#include "Script/Match/Step/KXGameStepManager.h"
#include "Script/Network/Messages/Peer.h"

[[maybe_unused]] static const bool MakesSkills = SkillTable::SetMaker(KXSkill::Create);

std::string KXSkill::GetHiddenSkillDescription(const SkillData& data, eDefensePosition position) {
    return data.Skill ? data.Skill->HiddenSkillDescription(position) : std::string();
}

bool KXSkill::IsNowHitter(const KXPlayerInfo* info) { return info == MatchNow::Batter(); }
bool KXSkill::IsNowPitcher(const KXPlayerInfo* info) { return info == MatchNow::Pitcher(); }
bool KXSkill::IsExerciseMode() { return Single::GameInfo()->m_eGameMode == PacketData::eGameMode::ExerciseMode; }

namespace {
bool UserGivesOrders() { return !Single::GameStep()->IsStepType(eGameStepType::HitSimul); }
}  // namespace
bool KXSkill::IsUserBatting() { return UserGivesOrders() && Single::Engine()->IsAttackToUser(); }
bool KXSkill::IsUserFielding() { return UserGivesOrders() && !Single::Engine()->IsAttackToUser(); }
bool KXSkill::IsComputerBatting() { return !IsUserBatting() && !KXHardKXT::IsRealPvPMode(); }
bool KXSkill::IsComputerFielding() { return !IsUserFielding() && !KXHardKXT::IsRealPvPMode(); }

KXSkillRecordInfo& KXSkill::RecordOf(const KXAction* action) { return action->Info()->SkillRecordInfo; }
int KXSkill::Special(const KXPlayerInfo* info, int number) {
    const SkillData* skill = info->GetSkillData();
    return skill ? skill->Special(number) : 0;
}
float KXSkill::Share(const KXPlayerInfo* info, int number) { return static_cast<float>(Special(info, number)) * 0.01f; }
void KXSkill::MarkActive(KXPlayerInfo* info) { info->SkillRecordInfo.nSkillStateValue = info->Card().Skill1; }
bool KXSkill::IsMarkedActive(const KXPlayerInfo* info) {
    return info->SkillRecordInfo.nSkillStateValue == info->Card().Skill1;
}

SkillControls& KXSkill::Controls() { return Single::ActorCtrl()->Skills(); }
void KXSkill::Send(KXAction* batter, Tcp::PVP::C2C_SkillActiveInfo message) {
    message.iSeqID = batter->Info()->PlayerSeq;
    batter->Send(message);
}

Routine<bool> KXSkill::NextMatchTick(Ref<KXAction> action) {
    const int before = Single::Timer()->FrameCount();
    do {
        co_await NextTick();
        if (!action || !Single::GameState() || !action->IsCurrentAction()) co_return false;
    } while (Single::Timer()->FrameCount() == before);
    co_return true;
}
