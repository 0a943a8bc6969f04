#include "Script/UI/Shop/OfferContents.h"

#include "engine/scene/Template.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/Strip.h"

void OfferContents::Set(const std::vector<OfferItem>& items) {
    while (m_copies.size() < items.size()) m_copies.emplace_back(Instantiate(*m_tile, &Object()));
    Widget& line = *Object().Get<Widget>();
    line.Stretch();
    const int count = std::max(static_cast<int>(items.size()), 1), gap = ToInt(Object().Get<Strip>()->gap);
    const int width = std::min((line.Width() - gap * (count - 1)) / count, widestTile);
    for (size_t i = 0; i < m_copies.size(); ++i) {
        SceneObject& tile = *m_copies[i];
        tile.SetActive(i < items.size());
        if (i >= items.size()) continue;
        tile.Get<Widget>()->SetSize(width, line.Height());
        tile.Below("Picture")->Get<Sprite>()->sprite = items[i].picture;
        tile.Below("Amount")->Get<Label>()->SetText(items[i].amount);
    }
}

DESCRIBE(OfferContents)
