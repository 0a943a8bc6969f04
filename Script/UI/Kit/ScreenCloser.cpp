#include "Script/UI/Kit/ScreenCloser.h"

#include "Script/UI/Framework/BaseUI.h"

DESCRIBE(ScreenCloser)

void ScreenCloser::CloseScreen() {
    if (auto* screen = Object().GetUp<BaseUI>()) screen->Hide();
}
