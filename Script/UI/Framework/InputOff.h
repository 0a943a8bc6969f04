#pragma once
#include "Script/UI/Framework/KXUIManager.h"

// Turns the screens' input off for as long as it lives: in a routine, until that ends or is stopped.
struct InputOff {
    InputOff() { KXUIManager::Instance()->SetActiveInput(false); }
    InputOff(const InputOff&) = delete;
    InputOff& operator=(const InputOff&) = delete;
    ~InputOff() {
        if (!KXUIManager::IsNull()) KXUIManager::Instance()->SetActiveInput(true);
    }
};
