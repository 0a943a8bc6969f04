#include "Script/UI/Leagues/RankBadge.h"

#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"

void RankBadge::Set(int64_t rank, std::string_view text) {
    const bool hasRosette = rank >= 1 && rank <= 3;
    rosette->sprite = hasRosette ? Format("Rank_{0}", rank) : "None";
    Label_Rank->SetText(hasRosette ? "" : text);
}

DESCRIBE(RankBadge)
