#pragma once
// The form of the local consent SDK: allow, or don't.
#include "Script/UI/Platform/StandInSheet.h"

class ConsentSheet : public StandInSheet {
public:
    static constexpr UIInfoAttribute UIInfo = InfoOf("UI/Prefab/Platform/ConsentSheet");

    FIELDS_AFTER(StandInSheet)
};
