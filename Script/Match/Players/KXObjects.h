#pragma once
// Makes what the match scene shares: the balls, the umpires, the writer of shirt names.
#include "Script/Game.h"

class KXBall;
class KXDynamicText;

class KXObjects {
public:
    ~KXObjects();

    std::vector<std::unique_ptr<KXBall>> GetBalls();  // new ones at every call
    std::unique_ptr<KXBall> CreateBallObject(std::string_view suffix);
    OrderedMap<eJudge, SceneObject*> GetJudges();  // new ones at every call; those before are gone

private:
    Ref<SceneObject> m_pRootBall, m_pRootJudge, m_pRootDyText;

public:
    // Not called by the game itself.
    KXDynamicText* GetDynamicText();                          // or none
    SceneObject* GetRootBall() const { return m_pRootBall; }  // none before the first GetBalls
};
