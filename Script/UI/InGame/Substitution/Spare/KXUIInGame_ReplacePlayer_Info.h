#pragma once
// The details of the player who is selected on the timed substitution screen.
#include "Script/Game.h"
#include "engine/ui/Screen.h"

class KXActor;
class KXPlayerInfo;
class StatCell;
namespace engine {
class Label;
class Sprite;
}  // namespace engine

class KXUIInGame_ReplacePlayer_Info : public ScreenPart {
public:
    struct Stat {
        std::string_view name;  // the key of its text
        float (KXPlayerInfo::*value)() const;
    };
    static std::span<const Stat> StatsOf(const KXActor& player);  // those that count on the side that his team is on

    void Set(const KXActor& player, int battingSlot);

    Ref<Label> m_num, m_position, m_level, m_playerName, m_description, pitches;
    Ref<Sprite> m_playerImage, m_skillIcon;
    std::vector<Ref<StatCell>> stats;
    FIELDS_AFTER(ScreenPart, m_num, m_position, m_level, m_playerName, m_description, pitches, m_playerImage,
                 m_skillIcon, stats)
};
