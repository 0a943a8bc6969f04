#pragma once
// A card with the legendary chest of the player's league and the best card of the running promotion.
#include "Script/UI/Shop/Shop_CardBase.h"

class Shop_GoldBox : public Shop_CardBase {
public:
    Ref<Sprite> sprite_promtionCharacter;
    Ref<Label> label_promotionName;
    FIELDS_AFTER(Shop_CardBase, sprite_promtionCharacter, label_promotionName)

private:
    void Fill() override;
};
