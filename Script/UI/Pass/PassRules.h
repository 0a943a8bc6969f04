#pragma once
// The decisions of the season pass's screens, as functions of the account's pass and the season's steps.
#include "Script/Data/Tables/NewSeasonPassTable.h"
#include "Script/UI/Shop/TrackStep.h"

enum class eString : int32_t;

namespace PassRules {

using Pass = PacketData::pd_SeasonPassData;
using Reward = PacketData::pd_SeasonPassNewRewardInfo;
using Rewards = NewSeasonPassTable::Steps;

// What the lobby's button shows. Each name is also a look of its template.
NAMED_ENUM(E_STATE, GAUGE = 0, GET_REWARD, COMPLETED, GET_PASS)

int BonusNumber(const Reward& reward);  // from 1; 0 for any other step
bool CheckRewarded(const Pass& pass, const Reward& reward);
StepState StateOf(const Pass& pass, const Reward& reward);

// The first step that the player may take and hasn't passed. -1 without one.
int FirstIndex(const Pass& pass, const Rewards& rewards);
// The step at which the track opens: the first that can be claimed, else FirstIndex, else the last one reached.
int OpeningIndex(const Pass& pass, const Rewards& rewards);
// The first highlighted step from that index on, else the season's last. None when no step is highlighted.
std::optional<int> HighlightIndex(const Rewards& rewards, int from);

bool IsClaim(const Pass& pass, const Rewards& rewards);  // some step can be claimed
E_STATE LobbyState(const Pass& pass, const Rewards& rewards, int tier);
float GaugeValue(int balls);                         // 0 to 1, for the points within a tier
std::optional<eString> EndingNotice(TimeSpan left);  // none until the season's last three days

}  // namespace PassRules
