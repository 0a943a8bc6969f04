#pragma once
// The model of a league's stadium, with a balloon that its users may show. It fills the widget that it stands in, which
// should be about 5 wide to 4 high.
#include "engine/ui/Screen.h"

namespace StaticData {
struct sd_LeagueInfo;
}
namespace engine {
class Tween;
}

class PvPLeague_Stadium : public ScreenPart {
public:
    // Its object is named after the league's ResourceName. Throws when the league has no template.
    static PvPLeague_Stadium& Make(const StaticData::sd_LeagueInfo& league, SceneObject& parent);

    void SetActvie_Balloon(bool actvie, bool playAnim);
    void SetScale(float x, float y, float z) { Place().SetLocalScale({x, y, z}); }
    void MoveTo(SceneObject& parent);  // and fills it

    Ref<SceneObject> m_GoBalloon;
    Ref<Tween> mAnimBalloon;
    FIELDS_AFTER(ScreenPart, m_GoBalloon, mAnimBalloon)
};
