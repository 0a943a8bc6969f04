#pragma once
// The page of the substitution popup that brings a reliever in.
#include "Script/UI/InGame/Substitution/KXUIChangePlayerToBase.h"

class KXUIChangePlayerToDefender : public KXUIChangePlayerToBase {
public:
    void Open() override;
    bool GiveOrder() const override;
    FIELDS_AFTER(KXUIChangePlayerToBase)
};
