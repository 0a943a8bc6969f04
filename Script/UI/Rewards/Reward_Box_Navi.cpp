#include "Script/UI/Rewards/Reward_Box_Navi.h"

#include "Script/Data/Texts/KXUtil_Look.h"
#include "Script/UI/Kit/KeyMotion.h"
#include "engine/ui/Sprite.h"

void Reward_Box_Navi::Set(eChestType type, int index) {
    m_Animator->Play("Package_box_idle");
    m_SpriteBox->sprite = KXUtil::Get_CloseBoxSpriteName(KXUtil::PicturedChest(type));
    Set_Next(false);
    Place().SetLocalPosition({static_cast<float>(index) * -BetweenDistance, 0, 0});
}

void Reward_Box_Navi::Box_ComeIn() { m_Animator->Play("Package_box_move"); }

Routine<> Reward_Box_Navi::Box_WaitMove() {
    constexpr float SlideSeconds = 0.5f;
    const float start = Place().LocalPosition().x;
    for (float part = 0; part < 1;) {
        co_await NextFrame();
        part += Time().Delta() / SlideSeconds;
        Place().SetLocalPosition({start + BetweenDistance * Ease(EaseKind::EaseInOut, part), 0, 0});
    }
}

DESCRIBE(Reward_Box_Navi)
