#include "Script/UI/InGame/MatchEnd/KXUIEndGameRewardItem.h"

#include "Script/Data/Tables/KFSLocalization.h"
#include "engine/ui/DrawShift.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/StateLooks.h"

void KXUIEndGameRewardItem::Set(const MatchOutcome::Reward& reward) {
    m_reward = reward;
    m_sprite->sprite = reward.icon;
    m_sprite->grey = reward.amount == 0 ? 1 : 0;
    m_name->SetText(reward.text);
    SetLookIfAny(Object(), reward.amount < 0 ? "Loss" : "Gain");
    badge->SetActive(false);
    motion->opacity = 0;
}

Routine<> KXUIEndGameRewardItem::PlayAni() {
    constexpr float UntilNext = 0.4f;
    motion->opacity = 1;
    motion->Enter(0);
    co_await Seconds(UntilNext);
}

void KXUIEndGameRewardItem::SetOdalisGold(int percent) {
    ShowBadge(Format(KFSLocalization::Get("Result_GoldBonus"), percent));
}

Routine<> KXUIEndGameRewardItem::PlayCounting(int boost, float seconds) {
    constexpr float BeforeCounting = 0.4f;
    ShowBadge(KFSLocalization::Get("Result_Boost"));
    co_await Seconds(BeforeCounting);
    for (float elapsed = 0; elapsed < seconds;) {
        co_await NextFrame();
        elapsed += Time().Delta();
        const int added = ToInt(std::ceil(static_cast<float>(boost) * Clamp01(elapsed / seconds)));
        m_name->SetText(Format("+{0}", m_reward.amount + added));
    }
}

void KXUIEndGameRewardItem::ShowBadge(std::string_view text) {
    badge->SetActive(true);
    badgeText->SetText(text);
}

DESCRIBE(KXUIEndGameRewardItem)
