#pragma once
// His runners, once the ball is in play: a diamond of bases sends them on, another calls them back. They run by
// themselves as long as he touches nothing.
#include "Script/UI/InGame/IngameUI.h"

class KXUIRunnerHead;

class KXUIRunnerControllerManager : public engine::Control {
public:
    std::vector<Ref<SceneObject>> m_arrBase, m_arrTurn;  // home, first, second, third; no way back home
    std::vector<Ref<KXUIRunnerHead>> m_pHeads;
    std::vector<Ref<SceneObject>> m_arrHint;  // shown until the user has given a few orders
    Ref<SceneObject> m_goFrontRunnerNotMoveIcon;
    FIELDS_AFTER(engine::Control, m_goFrontRunnerNotMoveIcon, m_arrBase, m_arrTurn, m_pHeads, m_arrHint)
    METHODS(OnEventToBase, OnEventToTurn, OnEventToAadvanceAll, OnEventToTurnAll)

    void OnStart() override;
    void OnFrame() override;
    void OnDisable() override { SetFrontRunnerNotMoveIcon(false, 0); }
    void SetFrontRunnerNotMoveIcon(bool show, float closeTime);  // seconds; below 0: until it is hidden
    void OnEventToBase(eBASE base);
    void OnEventToTurn(eBASE base);
    void OnEventToAadvanceAll();
    void OnEventToTurnAll();
    void ShowIconToFail(eEnterOrder runnerID);  // he can't follow the order

private:
    void OnOrder(bool taken);
    static void SetStealCamera();

    int m_iOrders = 0;
    float m_fIconLeft = 0;  // seconds
};
