#pragma once
// The lobby's tile of the first linked promotion, with its time left and a dot while the next reward is free.
#include "engine/ui/Screen.h"

#include "Script/Game.h"

class TimerUI;
namespace engine {
class Sprite;
}

class LinkedPromtionLobbyButton : public ScreenPart {
public:
    void Set(Callback<> onEndTime);  // shows or hides it; the action runs when it has hidden itself at the chain's end
    void Relase() { OnEndTime = {}; }
    void OnClick();

    Ref<Sprite> m_Sprite;
    Ref<TimerUI> m_ends;
    Ref<SceneObject> m_OpenParticle, m_Alram;
    FIELDS_AFTER(ScreenPart, m_Sprite, m_ends, m_OpenParticle, m_Alram)
    METHODS(OnClick)

private:
    void OnUpdateLinkedPromotion();
    void OnTimeOver();

    int m_LinkedPromotionIDN = 0;
    Callback<> OnEndTime;
};
