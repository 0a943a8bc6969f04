#pragma once
// Covers the screens and takes all touches while a server's answer is outstanding.
#include "Script/UI/Framework/BaseUI.h"

class WaitingNetwork : public BaseUI {
public:
    static constexpr UIInfoAttribute UIInfo{.Path = "UI/Prefab/Popup/WaitingNetwork",
                                            .UIType = eUIType::DoModal,
                                            .IsDontDestroy = true,
                                            .depthGroup = 1500};

    static void Active(bool active);  // holds it open, or lets go
    static void CheckActive();        // a connection has sent a request or got its answer
    static bool IsBlock();
    static void SetNetworking(std::function<bool()> isNetworking);  // whether a request is in flight

    void Focus(bool isNew) override;
    void OnFrame() override;

    Ref<SceneObject> mark;  // a short wait doesn't show it
    FIELDS(mark)

private:
    float m_waited = 0;  // seconds
};
