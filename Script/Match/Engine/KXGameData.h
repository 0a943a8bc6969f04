#pragma once
// What the match scene shares: the stadium, the maker of balls and umpires, and the gaps that turn a player's stat into
// speeds, delays and error chances of this match.
#include "Script/Match/Engine/Stadium/KXStadiumController.h"

class KXBall;
class KXDynamicText;
class KXObjects;

class KXGameData {
public:
    KXGameData();
    ~KXGameData();

    KXStadiumController* Stadium() const { return m_cStadiumController.get(); }
    KXObjects* Object() const { return m_KXObjects.get(); }
    std::vector<std::unique_ptr<KXBall>> BallList();  // new ones at every call
    std::unique_ptr<KXBall> CreateBall(std::string_view suffix);
    OrderedMap<eJudge, SceneObject*> Judges();

    // On the ground. With isRandom a little beside the base, where a runner steps who comes back.
    Vec3 GetPositionToBase(eBASE baseID, bool isRandom = false) const;

    // A gap is a line from stat to value: w the weakest stat of the match, y the strongest, x the value at the weakest,
    // z the rise to the strongest.
    Vec4 m_vRunMinMaxGap, m_vRunMinMaxGapOut;        // runners; "Out": players of the outfield
    Vec4 m_vDefRunMinMaxGap, m_vDefRunMinMaxGapOut;  // running fielders
    Vec4 m_vDefThrowMinMaxGap, m_vDefThrowMinMaxGapOut;
    Vec4 m_vInfielderDefThrowErrorMinMaxGap, m_vOutfielderDefThrowErrorMinMaxGap;
    Vec4 m_vInfieldDefErrorMinMaxGap, m_vOutfieldDefErrorMinMaxGap;
    Vec4 m_vDefDelayCatchMinMaxGap;
    Vec4 m_vDefInfieldCatchSpeedMinMaxGap, m_vDefInfieldThrowSpeedMinMaxGap;
    Vec4 m_vDefOutfieldCatchSpeedMinMaxGap, m_vDefOutfieldThrowSpeedMinMaxGap;

    eOrderHitters m_eSelectOnePlayer = eOrderHitters::Hitter_2;  // the player the user controls in the one-player mode

private:
    std::unique_ptr<KXStadiumController> m_cStadiumController;
    std::unique_ptr<KXObjects> m_KXObjects;

public:
    // Not called by the game itself.
    SceneObject* GetRootBall() const;
    KXDynamicText* DynamicText();
    void Dispose();
};
