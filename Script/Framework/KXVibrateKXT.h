#pragma once
// Asks the handset to vibrate, if the player likes that. Whoever drives one listens.
#include "Script/Framework/MonoSingleton.h"

class KXVibrateKXT : public MonoSingleton<KXVibrateKXT> {
public:
    void OnInitialize() override { SetDontDestroy(); }
    void SetVibrate() { SetVibrateForOutGame(); }
    void SetVibrateForOutGame();

    bool m_bIsOn = true;
    Event<> EventToVibrate;
};
