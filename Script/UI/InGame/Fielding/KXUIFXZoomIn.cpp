#include "Script/UI/InGame/Fielding/KXUIFXZoomIn.h"

#include "Script/Framework/Single.h"
#include "Script/Match/Ball/KXBall.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Presentation/KXCameraManagerKXT.h"
#include "engine/render/Display.h"
#include "engine/render/Theme.h"

bool KXUIFXZoomIn::IsWanted() const { return Single::Camera()->WaitsAtBase(); }
void KXUIFXZoomIn::OnEnable() {
    TheDisplay().effects.speedLines = 1;
    TheDisplay().effects.lineColour = ColorOf("Cream");
}
void KXUIFXZoomIn::OnDisable() { TheDisplay().effects.speedLines = 0; }

void KXUIFXZoomIn::OpenSample() {
    PlaySampleUntil([] {
        const KXBall* ball = Single::Engine()->GetCurrentBall();
        return IsStep({eGameStep::HitsPlay}) && ball && ball->IsState(eBallState::Throw);
    });
    Single::Camera()->SetCamera(eCameraStep::Base1View);
}

INGAME_UI(KXUIFXZoomIn)
