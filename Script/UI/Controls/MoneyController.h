#pragma once
// Base of the screens that fly a flock of icons to a currency display.
#include "Script/UI/Framework/BaseUI.h"

class MoneyController : public BaseUI {
public:
    void CallbackRelease() { m_onEnd = m_onPiece = {}; }  // drops both actions without running them

protected:
    Callback<> m_onEnd, m_onPiece;  // after the last landing; after each
};
