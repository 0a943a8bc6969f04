#pragma once
// One row of the ranked mode's ranking.
#include "Script/Records/Rankings.h"
#include "engine/ui/Screen.h"

class ExtensionIcon;
class PlayerNickName;
class RankBadge;
namespace engine {
class Label;
class Sprite;
}  // namespace engine

class VexorLeague_RankingSlot : public ScreenPart {
public:
    Ref<RankBadge> m_rank;
    Ref<Label> m_rankPercent, m_clubName, m_point;
    Ref<ExtensionIcon> m_exIcon;
    Ref<PlayerNickName> m_nickname;
    Ref<Sprite> m_clubIcon;
    FIELDS_AFTER(ScreenPart, m_rank, m_rankPercent, m_clubName, m_point, m_exIcon, m_nickname, m_clubIcon)

    void Set(const PacketData::pd_VexorLeagueRankingData& data);
};
