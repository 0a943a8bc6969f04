#include "Script/UI/Kit/FieldLook.h"

#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"
#include "engine/ui/StateLooks.h"

void FieldLook::OnLate() {
    const auto* field = Object().Get<InputField>();
    if (!field) return;
    const bool empty = field->Value().empty() && !field->Selected();
    SetLookIfAny(Object(), empty ? "Empty" : refused ? "Refused" : field->Selected() ? "Typing" : "Filled");
    if (count)
        count->SetText(empty || field->limit == 0 ? "" : Format("{0}/{1}", Length16(field->Value()), field->limit));
}

DESCRIBE(FieldLook)
