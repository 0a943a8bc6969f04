#include "Script/UI/Pass/PassRules.h"

#include "Script/ClientGameData/SeasonInfo.h"
#include "Script/Framework/Ids/eString.h"

namespace PassRules {

using ClientGameData::SeasonInfo;
using PacketData::eSeasonPassRewardType;

namespace {

bool NeedsMissingPass(const Pass& pass, const Reward& reward) {
    if (pass.is_platinumpass || reward.RewardType() == eSeasonPassRewardType::Default) return false;
    return !pass.is_goldenpass || reward.RewardType() == eSeasonPassRewardType::Platinum;
}

PacketData::eSeasonPassRewardFlag TakenFlags(const Pass& pass, eSeasonPassRewardType track) {
    if (track == eSeasonPassRewardType::Platinum) return pass.platinumpass_progress_idn;
    return track == eSeasonPassRewardType::Golden ? pass.goldenpass_progress_idn : pass.seasonpass_progress_idn;
}

}  // namespace

int BonusNumber(const Reward& reward) {
    return reward.IsBonusReward ? reward.Sequence - SeasonInfo::BonusRewardStartTier : 0;
}

bool CheckRewarded(const Pass& pass, const Reward& reward) {
    if (reward.IsBonusReward) return pass.plus_rewarded_count >= BonusNumber(reward);
    const auto flag = static_cast<int64_t>(NewSeasonPassTable::GetRewardFlag(reward.Sequence));
    return (static_cast<int64_t>(TakenFlags(pass, reward.RewardType())) & flag) == flag;
}

StepState StateOf(const Pass& pass, const Reward& reward) {
    return TrackStep{.progress = pass.score_point,
                     .threshold = reward.SeasonLP,
                     .isTaken = CheckRewarded(pass, reward),
                     .isLocked = NeedsMissingPass(pass, reward)}
        .State();
}

int FirstIndex(const Pass& pass, const Rewards& rewards) {
    const auto first = std::ranges::find_if(rewards, [&](const auto& reward) {
        return !NeedsMissingPass(pass, *reward) && reward->SeasonLP >= pass.score_point;
    });
    return first == rewards.end() ? -1 : static_cast<int>(first - rewards.begin());
}

int OpeningIndex(const Pass& pass, const Rewards& rewards) {
    const auto waiting =
        std::ranges::find_if(rewards, [&](const auto& reward) { return StateOf(pass, *reward) == StepState::Ready; });
    if (waiting != rewards.end()) return static_cast<int>(waiting - rewards.begin());
    const int next = FirstIndex(pass, rewards);
    if (next >= 0) return next;
    const auto isReached = [&](const auto& reward) { return reward->SeasonLP <= pass.score_point; };
    return static_cast<int>(std::ranges::count_if(rewards, isReached)) - 1;
}

std::optional<int> HighlightIndex(const Rewards& rewards, int from) {
    std::optional<int> found;
    for (int i = 0; i < std::ssize(rewards) && !(found && *found >= from); ++i)
        if (rewards[static_cast<size_t>(i)]->IsHighlight) found = i;
    return found;
}

bool IsClaim(const Pass& pass, const Rewards& rewards) {
    return std::ranges::any_of(rewards, [&](const auto& reward) { return StateOf(pass, *reward) == StepState::Ready; });
}

E_STATE LobbyState(const Pass& pass, const Rewards& rewards, int tier) {
    if (IsClaim(pass, rewards)) return E_STATE::GET_REWARD;
    if (!pass.is_goldenpass) return tier >= SeasonInfo::BonusRewardStartTier ? E_STATE::GET_PASS : E_STATE::GAUGE;
    if (rewards.empty() || pass.score_point < rewards.back()->SeasonLP) return E_STATE::GAUGE;
    return pass.is_platinumpass ? E_STATE::COMPLETED : E_STATE::GET_PASS;
}

float GaugeValue(int balls) { return static_cast<float>(balls) / SeasonInfo::ScoreThreshold; }

std::optional<eString> EndingNotice(TimeSpan left) {
    constexpr int toastMessageDay = 3;
    if (left > TimeSpan::Days(toastMessageDay)) return {};
    if (left > TimeSpan::Days(2)) return eString::SeasonPass_2nd_Lobby_Toast_72;
    return left > TimeSpan::Days(1) ? eString::SeasonPass_2nd_Lobby_Toast_48 : eString::SeasonPass_2nd_Lobby_Toast_24;
}

}  // namespace PassRules
