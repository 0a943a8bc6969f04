#pragma once
// A button with a price. On the Sun style a price in goods stands on a dark plate, since a gold coin can't be told from
// the button there.
#include "Script/UI/Kit/MenuButton.h"

namespace engine {
class Strip;
}

class PriceButton : public MenuButton {
public:
    Ref<engine::Strip> cost;    // holds the goods' picture and the caption
    Ref<engine::Widget> goods;  // blank for a price in money
    Ref<engine::SceneObject> plate;
    FIELDS_AFTER(MenuButton, cost, goods, plate)

    void OnFrame() override;

protected:
    void Show() override;

private:
    bool NeedsPlate() const;
};
