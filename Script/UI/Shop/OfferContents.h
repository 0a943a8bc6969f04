#pragma once
// A line of tiles with what an offer gives (UI/Offers/Contents). The tiles share the line's width.
#include "Script/UI/Shop/OfferItem.h"
#include "engine/ui/Screen.h"

class OfferContents : public ScreenPart {
public:
    Ref<SceneObject> m_tile;  // the hidden pattern, with a Picture and an Amount
    int widestTile = 200;
    FIELDS_AFTER(ScreenPart, m_tile, widestTile)

    void Set(const std::vector<OfferItem>& items);

private:
    std::vector<Ref<SceneObject>> m_copies;
};
