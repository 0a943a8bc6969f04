#pragma once
// Runs by inning, then runs, hits and errors. The last column of innings holds all that follow, too.
#include "engine/ui/Control.h"

class KXTeam;
namespace engine {
class Label;
class Sprite;
}  // namespace engine

class KXUIEndGameResultManager_Inning : public engine::Control {
public:
    static constexpr int LastInning = 12;
    void OnEnable() override;

    KXTeam *m_cHomeTeam = nullptr, *m_cAwayTeam = nullptr;
    Ref<engine::Sprite> m_spriteAwayEmblem, m_spriteHomeEmblem;
    Ref<engine::Label> m_labelAwayTeamName, m_labelHomeTeamName;
    std::vector<Ref<engine::Label>> m_arrLabelInning;  // the numbers above
    std::vector<Ref<engine::Label>> m_arrLabelAwayScoreByInningList, m_arrLabelHomeScoreByInningList;
    Ref<engine::Label> m_labelAway_R, m_labelAway_H, m_labelAway_E, m_labelHome_R, m_labelHome_H, m_labelHome_E;
    int width = 290, widest = 44;  // of all innings, of one: from the left, in units
    FIELDS_AFTER(engine::Control, m_spriteAwayEmblem, m_spriteHomeEmblem, m_labelAwayTeamName, m_labelHomeTeamName,
                 m_arrLabelInning, m_arrLabelAwayScoreByInningList, m_arrLabelHomeScoreByInningList, m_labelAway_R,
                 m_labelAway_H, m_labelAway_E, m_labelHome_R, m_labelHome_H, m_labelHome_E, width, widest)

private:
    void SetInnings(const std::vector<Ref<engine::Label>>& labels, KXTeam& team) const;
    void PlaceInnings() const;
};
