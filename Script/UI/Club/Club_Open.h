#pragma once
// Introduces the clubs at the player's first visit, and tells the server that they are open to him.
#include "Script/UI/Club/AnsweringUI.h"

class Club_Open : public AnsweringUI<bool> {
public:
    static constexpr UIInfoAttribute UIInfo{.Path = "UI/Prefab/Club/Club_Open", .UIType = eUIType::Modeless};

    float m_DelayTime_Sound = 0;  // seconds
    FIELDS(m_DelayTime_Sound)
    METHODS(OnClick_Touch)

    Answer<bool> Show();
    void OnClick_Touch();  // closes it, once the request has ended

private:
    Routine<> PlaySounds();

    bool m_isAsking = false, m_isTouched = false;
};
