#pragma once
// His runners, once the ball is in play: a diamond of bases sends them on, another calls them back. They run by
// themselves as long as he touches nothing.
#include "Script/UI/InGame/IngameUI.h"

class KXUIRunnerHead;

class KXUIRunnerControllerManager : public engine::Control {
public:
    std::vector<Ref<SceneObject>> m_arrBase, m_arrTurn;  // home, first, second, third; no way back home
    std::vector<Ref<SceneObject>> m_arrHeadPlace;
    std::vector<Ref<KXUIRunnerHead>> m_pHeads;
    std::vector<Ref<SceneObject>> m_arrHint;  // until he knows
    FIELDS_AFTER(engine::Control, m_arrBase, m_arrTurn, m_arrHeadPlace, m_pHeads, m_arrHint)
    METHODS(OnEventToBase, OnEventToTurn, OnEventToAadvanceAll, OnEventToTurnAll)

    void OnStart() override;
    void OnFrame() override;
    void OnEventToBase(eBASE eBase);
    void OnEventToTurn(eBASE eBase);
    void OnEventToAadvanceAll();
    void OnEventToTurnAll();
    void ShowIconToFail(Tracked* pSender, const KXEventArgs* pArgs);  // of a runner who can't follow

private:
    int m_iOrders = 0;
};

class KXUI_Runner : public IngameUI {
public:
    static constexpr UIInfoAttribute UIInfo{.Path = "UI/Prefab/InGame/Panels/Panel - Controller_Runner",
                                            .UIType = eUIType::Modeless};
    std::optional<bool> IsWanted() const override;

    Ref<KXUIRunnerControllerManager> m_RunnerControllerManager;
    FIELDS(m_RunnerControllerManager)
};
