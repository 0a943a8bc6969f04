#pragma once
// The picture and the count of a pass reward, on a ticket or in the box of the next prize.
#include "Script/UI/Pass/PassRules.h"
#include "Script/UI/Shop/OfferItem.h"
#include "engine/ui/Screen.h"

namespace engine {
class Label;
class Sprite;
}  // namespace engine

class SeasonPassRewardIconUI : public ScreenPart {
public:
    Ref<Sprite> spriteItem;
    Ref<Label> labelCount;
    FIELDS_AFTER(ScreenPart, spriteItem, labelCount)

    static OfferItem ItemOf(const PassRules::Reward& reward);
    void SetItem(const PassRules::Reward& reward) const;
};
