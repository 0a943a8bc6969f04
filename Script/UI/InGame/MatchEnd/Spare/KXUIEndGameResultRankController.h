#pragma once
// A club of a ranking.
#include "engine/base/Text.h"
#include "engine/ui/Control.h"

class KXTeam;
namespace engine {
class Label;
class Sprite;
}  // namespace engine

class KXUIEndGameResultRankController : public engine::Control {
public:
    void AnimationFinish(int rank);  // the row's movement ends with it
    void CheckMyTeam(const KXTeam&) { m_bIsMyTeam = false; }
    void SetRankLabel();
    void SetIsMyRanking();
    void SetClubEmblem(const KXTeam& team);
    void SetCountWin(int count) { WriteBold(m_labelCountWin, Format("{0}", count)); }
    void SetCountDraw(int count) { WriteBold(m_labelCountDraw, Format("{0}", count)); }
    void SetCountLose(int count) { WriteBold(m_labelCountLose, Format("{0}", count)); }
    void SetWinDifference(float games) { WriteBold(m_labelWinDifference, Format("{0:F1}", games)); }

    Ref<engine::Label> m_labelRank, m_labelClubName, m_labelCountWin, m_labelCountDraw, m_labelCountLose,
        m_labelWinDifference;
    Ref<engine::Sprite> m_spriteMyRanking, m_spriteClubEmblem;
    bool m_bIsMyTeam = false, m_bActionFinish = false;
    FIELDS_AFTER(engine::Control, m_labelRank, m_labelClubName, m_labelCountWin, m_labelCountDraw, m_labelCountLose,
                 m_labelWinDifference, m_spriteMyRanking, m_spriteClubEmblem)
    METHODS(AnimationFinish)

private:
    static void WriteBold(engine::Label* label, std::string_view text);
};
