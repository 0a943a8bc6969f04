/*
 * Fills the result board from two sources: the bonuses and coins come in the reward, the four
 * figures from the running match's state. Figures and coins count up through a helper component on
 * each label, while the bonuses are written at once. The counters share a static delay switch,
 * which is set before the first of them starts and cleared when the board is disabled or clicked.
 */
#include "Script/UI/Challenge/KXChallengeHomerunBonusManager.h"

#include "Script/Data/Tables/KFSLocalization.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Engine/KXGamePlayData.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Session/KXSceneManagerKXT.h"
#include "Script/UI/Widgets/KXLabelNumberAction.h"

namespace {

void CountUpTo(Label& label, int value, std::string format = "[b]{0:N0}[-]") {
    auto* counter = label.Object().Get<KXLabelNumberAction>();
    // The component is added on first use and found again later, so a label that is filled twice
    // keeps a single counter.
    if (!counter) counter = label.Object().Add<KXLabelNumberAction>();
    counter->initial(&label, std::move(format));
    counter->setNumber(value, false);
}

}  // namespace

// Zero and negative bonuses look the same: the off mark and a plain 0. A bonus of 1500 gives the
// on mark and "+1,500".
void KXChallengeHomerunModeExpBonusController::SetInfo(int bonus) {
    Show(m_goOn, bonus > 0);
    Show(m_goOff, bonus <= 0);
    Write(m_Exp, bonus > 0 ? Format("+{0:N0}", bonus) : "0");
}

// Once set, the flag survives later showings, even if the game's own flag has been cleared by
// then.
void KXChallengeHomerunBonusManager::OnEnable() { m_bClear |= Single::GameInfo()->m_bIsFirstClearOnCurrnetDifficulty; }
void KXChallengeHomerunBonusManager::OnDisable() { KXLabelNumberAction::setSerializeDelayOff(); }

void KXChallengeHomerunBonusManager::setReward(const Reward& reward) {
    KXLabelNumberAction::setSerializeDelay();
    SetChallengeHomerunResult();
    m_cBestScoreBonus->SetInfo(reward.bestScoreBonus);
    m_cMaxHomerunDistanceBonus->SetInfo(reward.maxHomerunDistanceBonus);
    m_cMaxHomerunBonus->SetInfo(reward.maxHomerunBonus);
    m_cMaxConsecutionHomerunBonus->SetInfo(reward.maxConsecutionHomerunBonus);
    CountUpTo(*m_labelRewardGold, reward.rewardGP);
    CountUpTo(*m_labelTotalGold, reward.userGP);
    Write(m_labelReardDescription, DescriptionOf(reward));
    Show(m_goHotTIme, reward.fBoost > 0);
}

void KXChallengeHomerunBonusManager::SetChallengeHomerunResult() const {
    const KXGameState* state = Single::GameState();
    // Without a match state the four figures keep their text, and setReward still fills the rest.
    if (!state) return;
    CountUpTo(*m_labelHomerunCount, state->m_iCHMaxHomerun);
    CountUpTo(*m_labelMaxConsecutiveHomerun, state->m_iCHMaxComboHomerun);
    CountUpTo(*m_labelMaxDistance, state->m_iCHMaxToFly, "[b]{0:N0}M[-]");
    CountUpTo(*m_labelTotalScore, state->m_iCHTotalScore);
}

std::string KXChallengeHomerunBonusManager::DescriptionOf(const Reward& reward) {
    std::string records;
    // Names follow this order, not the size of the bonus. Bonuses of 0, 1500, 0 and 200 give the
    // distance and the streak, joined by a comma.
    for (const auto& [bonus, name] : {std::pair(reward.bestScoreBonus, "Challenge_Record_Score"),
                                      {reward.maxHomerunDistanceBonus, "Challenge_Record_Distance"},
                                      {reward.maxHomerunBonus, "Challenge_Record_Homeruns"},
                                      {reward.maxConsecutionHomerunBonus, "Challenge_Record_Streak"}})
        if (bonus > 0) records += (records.empty() ? "" : ", ") + KFSLocalization::Get(name);
    // With no record the sentence around the names is left out too, so the label is empty.
    return records.empty() ? records : Format(KFSLocalization::Get("Challenge_Records"), records);
}

void KXChallengeHomerunBonusManager::onClick() {
    // The switch is static and would outlast this board, so it is cleared before the scene
    // changes.
    KXLabelNumberAction::setSerializeDelayOff();
    Single::Hard()->StopEffects();
    Single::Scene()->GoTo(eSceneType::Lobby);
}

DESCRIBE(KXChallengeHomerunModeExpBonusController)
DESCRIBE(KXChallengeHomerunBonusManager)
