/*
 * Adds a plate for a price in goods to what MenuButton shows. OnFrame compares the plate with
 * NeedsPlate, so a change of the goods or the state is caught without a call from outside. Show
 * then lays out the price again.
 */
#include "Script/UI/Kit/PriceButton.h"

#include "engine/render/Theme.h"
#include "engine/ui/Label.h"
#include "engine/ui/Strip.h"

bool PriceButton::NeedsPlate() const {
    return Style() == ButtonStyle::Sun && State() != ButtonState::Disabled && goods->Object().ActiveSelf() &&
           !goods->Blank();
}

// The goods' picture is written from outside.
void PriceButton::OnFrame() {
    MenuButton::OnFrame();
    if (plate->ActiveSelf() != NeedsPlate()) Show();
}

void PriceButton::Show() {
    constexpr float PaddingAtEnds = 0.4f;  // of the caption's size
    constexpr int RoomAroundGoods = 10;
    // Runs first, since it sets the caption's colour, which the plate's cream must replace.
    MenuButton::Show();
    const bool isOnPlate = NeedsPlate();
    plate->SetActive(isOnPlate);
    cost->padding = isOnPlate ? PaddingAtEnds * static_cast<float>(caption->fontSize) : 0;
    cost->Object().Get<Widget>()->SetHeight(std::max(goods->Height(), caption->fontSize) + RoomAroundGoods);
    if (isOnPlate) caption->color = ColorOf("Cream");
}

DESCRIBE(PriceButton)
