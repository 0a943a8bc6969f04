#include "Script/Match/Ball/Skill/KXSkillDirectionDistanceUp.h"

#include "Script/Framework/KXUtil.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXAction.h"
#include "Script/Match/Ball/Skill/StatPanel.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXGamePlayData.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Players/KXPlayerInfo.h"

namespace {

// Two clients have no dice in common, so they make the seed from what both know.
int SeedOfDraw(const KXSkillRecordInfo& record) {
    const int64_t group = Single::GameInfo()->m_iGame_groupIdx;
    if (group == 0) return record.Randomvalue;
    const auto seed = static_cast<int32_t>(group + Single::GameState()->m_iInningCount);
    return Single::Engine()->IsAttackToHome() ? seed : ~seed;
}

}  // namespace

void KXSkillDirectionDistanceUp::StepListener(KXAction* action, eGameStep, eGameStep next) {
    if (!IsNowHitter(action->Info())) return;
    if (next == eGameStep::EnterHitter && Single::GameInfo()->m_iGame_groupIdx == 0)
        RecordOf(action).Randomvalue = KXUtil::RandomRange(0, INT32_MAX - 1);
    if (next == eGameStep::InPlayReady && SelectDirection(action) != NoDirection) StatPanel::SetSimplePlayerInfo();
}

KXSkillDirectionDistanceUp::Direction KXSkillDirectionDistanceUp::SelectDirection(KXAction* batter) {
    static constexpr std::string_view Icons[] = {"icon_arrow_left", "icon_arrow_forward", "icon_arrow_right"};
    KXSkillRecordInfo& record = RecordOf(batter);
    const auto weight = [batter](int number) { return static_cast<float>(Special(batter->Info(), number)); };
    const float weights[] = {weight(2), weight(3), weight(4)};
    KXUtil::InitCustomRandom(SeedOfDraw(record));
    const Direction direction = KXUtil::CustomRandomOneW(std::vector{Left, Forward, Right}, weights);
    record.SetSkillRecord(eSkillRecord::DirectionDistanceUp_Dir, direction);
    if (direction != NoDirection) record.iCustomIcon = Icons[direction - Left];
    return direction;
}

float KXSkillDirectionDistanceUp::GetPowerSkillActivate(const KXAction* batter) { return 1 + Share(batter->Info(), 5); }
