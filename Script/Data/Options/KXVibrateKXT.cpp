#include "Script/Data/Options/KXVibrateKXT.h"

#include "Script/Data/Options/KXGlobalKXT.h"
#include "Script/Framework/Single.h"
#include "engine/app/Machine.h"

KXVibrateKXT* Single::Vibrate() { return KXVibrateKXT::Instance(); }

void KXVibrateKXT::SetVibrateForOutGame() {
    if (m_bIsOn && GameData::Instance().m_Vibrate()) TheMachine().Vibrate();
}

template class MonoSingleton<KXVibrateKXT>;
