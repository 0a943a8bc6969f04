/*
 * Shows the balls left and, for a short time, the banner of a bonus. Enabling the widget restores
 * all balls and hides the banner, so counts are set after that.
 */
#include "Script/UI/Challenge/KXChallengeDecisionController.h"

#include "Script/Data/Tables/KFSLocalization.h"

namespace {

constexpr struct {
    eChallengeHitBonus bonus;
    const char *text, *icon;
} Banners[] = {
    {eChallengeHitBonus::FlyScoreX2, "Challenge_Bonus_Score", "be_icon_Bonus"},
    {eChallengeHitBonus::PowerUP, "Challenge_Bonus_Power", "be_icon_Power"},
    {eChallengeHitBonus::ContactUP, "Challenge_Bonus_Contact", "be_icon_Contact"},
};

}  // namespace

void KXChallengeDecisionController::OnEnable() {
    constexpr int Balls = 10;
    Write(m_labelCurrentBallCount, Balls);
    for (const Ref<SceneObject>& ball : m_goListBall) Show(ball, true);
    Show(m_goBonus, false);
}

void KXChallengeDecisionController::OnFrame() {
    // The time runs only while it is positive, so the banner is hidden once, in the frame that
    // uses it up.
    if (m_bonusLeft > 0 && (m_bonusLeft -= Time().Delta()) <= 0) Show(m_goBonus, false);
}

void KXChallengeDecisionController::setCurrentBall(int usedCount, int maxCount) {
    // With 3 of 10 used, balls 0 to 2 go dark and the label says 7. A count beyond the list
    // darkens none, but the label is still written.
    if (usedCount <= std::ssize(m_goListBall))
        for (int i = 0; i < usedCount; ++i) Show(m_goListBall[static_cast<size_t>(i)], false);
    Write(m_labelCurrentBallCount, maxCount - usedCount);
}

void KXChallengeDecisionController::ActiveBonusPanel(eChallengeHitBonus bonus) {
    for (const auto& banner : Banners) {
        // A bonus without a row here leaves the panel and its remaining time as they were.
        if (banner.bonus != bonus) continue;
        Write(m_labelBonus, KFSLocalization::Get(banner.text));
        m_pIconBonus->sprite = banner.icon;
        Show(m_goBonus, true);
        m_bonusLeft = bonusSeconds;
    }
}

DESCRIBE(KXChallengeDecisionController)
