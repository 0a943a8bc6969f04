#pragma once
// Lets the handset vibrate, if the player likes that.
#include "Script/Framework/MonoSingleton.h"

class KXVibrateKXT : public MonoSingleton<KXVibrateKXT> {
public:
    void OnInitialize() override { SetDontDestroy(); }
    void SetVibrate() { SetVibrateForOutGame(); }
    void SetVibrateForOutGame();

    bool m_bIsOn = true;
};

extern template class MonoSingleton<KXVibrateKXT>;
