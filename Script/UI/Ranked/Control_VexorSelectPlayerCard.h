#pragma once
// The selection frame and menu in the ranked mode's colours.
#include "Script/UI/Controls/Control_SelectPlayerCard.h"

class Control_VexorSelectPlayerCard : public Control_SelectPlayerCard {
public:
    static constexpr std::string_view PoolKey = "Control_VexorSelectPlayerCard",
                                      Path = "UI/Prefab/VexorLeague/Control_SelectPlayerCard_Vexor";
    FIELDS_AFTER(Control_SelectPlayerCard)
};
