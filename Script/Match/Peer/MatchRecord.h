#pragma once
// The state of the running match as the relay keeps it between two pitches: read out as a snapshot, and put back from
// the relay's record.
#include "Script/Game.h"

namespace PacketData {
struct pd_PlayerGlobalSkill;
}
namespace Tcp::PVP {
struct C2S_PlayDebugInfo;
struct JoinAck;
struct S2C_GameContinueInfo;
}  // namespace Tcp::PVP

namespace MatchRecord {

using SkillsByTeam = OrderedMap<int64_t, std::vector<std::shared_ptr<PacketData::pd_PlayerGlobalSkill>>>;

Tcp::PVP::C2S_PlayDebugInfo GetDebugInfo(int64_t snapshotVersion);
// After a lost link: the substitutions that the relay has granted meanwhile. They are made with the next record.
void NoteMissedSubstitutions(const Tcp::PVP::JoinAck& answer);
// Sets half, scores, pitchers, runners, batters and count, and makes the controllers anew. No play may be running.
void Apply(const Tcp::PVP::S2C_GameContinueInfo& record);
void SkillSetting(const SkillsByTeam& skills);  // what the skills have counted or drawn

}  // namespace MatchRecord
