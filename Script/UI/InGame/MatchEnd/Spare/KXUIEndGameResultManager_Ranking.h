#pragma once
// Shows the way on once every row has come to rest.
#include "engine/ui/Control.h"

class KXUIEndGameResultRankController;

class KXUIEndGameResultManager_Ranking : public engine::Control {
public:
    void OnEnable() override;
    Routine<> CheckAnimationFinish();

    std::vector<Ref<KXUIEndGameResultRankController>> m_listEndGameResultRankController;
    std::vector<Vec3> rankPositionList;  // of 10 rows at most
    Ref<SceneObject> m_goNextButton;
    FIELDS_AFTER(engine::Control, m_listEndGameResultRankController, m_goNextButton)
};
