#include "Script/Data/KXVibrateKXT.h"

#include "Script/Data/KXGlobalKXT.h"
#include "Script/Framework/Single.h"
#include "engine/app/Machine.h"

KXVibrateKXT* Single::Vibrate() { return KXVibrateKXT::Instance(); }

void KXVibrateKXT::SetVibrateForOutGame() {
    if (m_bIsOn && GameData::Instance().m_Vibrate()) TheMachine().Vibrate();
}
