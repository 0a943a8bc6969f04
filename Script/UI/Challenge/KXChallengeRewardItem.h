#pragma once
// What a challenge gives: a piece of equipment, the next league, and the button that takes them back to the lobby.
#include "Script/UI/Widgets/OptionalParts.h"
#include "engine/scene/Routine.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/Widget.h"

class KXChallengeRewardItem : public engine::Control {
public:
    Ref<Sprite> m_spriteEquipment, m_spriteFlicker;
    Ref<Label> m_labelName;
    FIELDS_AFTER(engine::Control, m_spriteEquipment, m_spriteFlicker, m_labelName)

    void OnStart() override;
    void SetEquipment(int equipmentID);  // throws for one that doesn't exist
    void FlickerStart();

private:
    Routine<> ActionFlicker();
    Routine<> ActionFade(float target, float seconds);
};

class KXChallengeRewardButtonController : public engine::Control {
public:
    Ref<SceneObject> m_goOnButton;  // the pressed look
    FIELDS_AFTER(engine::Control, m_goOnButton)
    METHODS(onPressd, onReleased, onDragOut)

    void onPressd() { Show(m_goOnButton, true); }
    void onReleased();
    void onDragOut() { Show(m_goOnButton, false); }
};

class KXUIOpenNextChallengeLeagueManager : public engine::Control {
public:
    Ref<Sprite> m_spriteTrophy, m_spriteTrophy_dis;
    Ref<Label> m_labelOpenLeague;
    FIELDS_AFTER(engine::Control, m_spriteTrophy, m_spriteTrophy_dis, m_labelOpenLeague)
};
