#include "Script/UI/InGame/Pitching/Fx_SuviPitchButton.h"

#include "Script/UI/Widgets/OptionalParts.h"

void Fx_SuviPitchButton::SetUndefined(bool undefined) {
    Show(on, undefined);
    Show(off, !undefined);
}

DESCRIBE(Fx_SuviPitchButton)
