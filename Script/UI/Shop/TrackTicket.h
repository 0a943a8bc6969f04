#pragma once
// A step of a reward track as a ticket on a rail (UI/Offers/Ticket).
#include "Script/UI/Shop/OfferItem.h"
#include "Script/UI/Shop/TrackStep.h"
#include "engine/ui/Screen.h"

class MenuButton;
namespace engine {
class Label;
class Sprite;
}  // namespace engine

class TrackTicket : public ScreenPart {
public:
    Ref<Sprite> stub, picture, passed;
    Ref<Label> kind, amount, reason, count;
    Ref<SceneObject> step;
    Ref<MenuButton> claim;  // a price button, shown while the step is ready: see OfferPrice::ShowOn
    FIELDS_AFTER(ScreenPart, stub, picture, passed, kind, amount, reason, count, step, claim)
    METHODS(OnClick_Claim)

    // `why` stands in place of the button while the step is locked or not reached.
    void Set(const OfferItem& item, StepState state, std::string_view why = {});
    // `part` of the ticket's stretch of the rail is passed; the step's disc stands at 0.5.
    void SetRail(int number, float part, bool isCurrent);
    void OnClick_Claim() { onClaim(); }

    Callback<> onClaim;
};
