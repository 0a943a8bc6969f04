#include "Script/UI/InGame/Batting/KXUIFXBlur.h"

#include "Script/Match/Presentation/KXCameraManagerKXT.h"
#include "engine/render/Display.h"

void KXUIFXBlur::OnCreate() {
    IngameUI::OnCreate();
    EventManager::Instance().AddHandler<OnRadialBlurEvent>(::Call<&KXUIFXBlur::OnBlur>(this));
}
void KXUIFXBlur::OnBlur(const OnRadialBlurEvent&) { Object().SetActive(true); }

void KXUIFXBlur::OnFrame() {
    if (_timeblur <= 0) return Object().SetActive(false);
    const float part = _timeblur / timeToBlur;
    TheDisplay().effects.sampleDist = FSampleDist * part;
    TheDisplay().effects.sampleStrength = FSampleStrength * part;
    _timeblur -= Time().Delta();
}
void KXUIFXBlur::ReSetToOriginSetting() { TheDisplay().effects.sampleDist = TheDisplay().effects.sampleStrength = 0; }

INGAME_UI(KXUIFXBlur)
