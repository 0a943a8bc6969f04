/*
 * Hides the screen that GetUp finds, and does nothing without one.
 */
#include "Script/UI/Kit/ScreenCloser.h"

#include "Script/UI/Framework/BaseUI.h"

void ScreenCloser::CloseScreen() {
    if (auto* screen = Object().GetUp<BaseUI>()) screen->Hide();
}

DESCRIBE(ScreenCloser)
