#pragma once
// A present that a member's purchase has brought to the club, which each of the others may claim once.
#include "Script/UI/Club/ClubChatListItem_Base.h"

class MenuButton;
namespace engine {
class Label;
class Sprite;
}  // namespace engine

class ClubChatListItem_Gift : public ClubChatListItem_Base {
public:
    Ref<PlayerNickName> m_NickNameGift;
    Ref<Label> m_LabelGetGiftItem, m_LabelGiftDescription, m_RewardCount;
    Ref<Sprite> m_SpriteRewardIcon;
    Ref<SceneObject> m_GoReward, m_GoRewardCheck;
    Ref<MenuButton> m_GoClaim;
    FIELDS_AFTER(ClubChatListItem_Base, m_NickNameGift, m_LabelGetGiftItem, m_LabelGiftDescription, m_RewardCount,
                 m_SpriteRewardIcon, m_GoReward, m_GoRewardCheck, m_GoClaim)
    METHODS(OnClick_ReceiveGift)

    void Refresh() override;
    void OnClick_ReceiveGift() { OnClickAction(*this, eEvent::ReceiveGift); }
};
