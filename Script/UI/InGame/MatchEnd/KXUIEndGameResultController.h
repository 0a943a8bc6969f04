#pragma once
// Both clubs with their runs.
#include "engine/ui/Control.h"

class KXTeam;
namespace engine {
class Label;
class Sprite;
}  // namespace engine

class KXUIEndGameResultController : public engine::Control {
public:
    void SetBBCode(bool hasWon);  // the colour of the next score
    void SetEmblem(const KXTeam& away, const KXTeam& home);
    void SetTotalScore(int awayScore, int homeScore);

    Ref<engine::Sprite> m_spriteEmblem_Away, m_spriteEmblem_Home, m_spriteBackPanel;
    Ref<engine::Label> m_labelTeamName_Away, m_labelScore_Away, m_labelTeamName_Home, m_labelScore_Home, m_labelBar;
    bool m_bIsMyTeam = false;
    std::string m_strBBCode = "ffffff";
    FIELDS_AFTER(engine::Control, m_spriteEmblem_Away, m_spriteEmblem_Home, m_spriteBackPanel, m_labelTeamName_Away,
                 m_labelScore_Away, m_labelTeamName_Home, m_labelScore_Home, m_labelBar)

    // Not called by the game itself.
    void SetHasMyTeam();
};
