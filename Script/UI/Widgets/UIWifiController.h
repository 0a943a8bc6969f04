#pragma once
// How good a connection is, as up to four bars.
#include "engine/ui/Sprite.h"

class UIWifiController : public engine::Control {
public:
    enum eState { Best = 0, Good, NotGood, Bad, Count };
    struct State : engine::Record {
        Ref<engine::Sprite> m_Sprite;
        Color m_Color;  // of all bars in that state
        FIELDS(m_Sprite, m_Color)
    };
    State m_Bad, m_NotGood, m_Good, m_Best;
    FIELDS_AFTER(engine::Control, m_Bad, m_NotGood, m_Good, m_Best)

    void SetState(float ping);  // seconds
    void SetState(eState state);
};
