#pragma once
// For developers: the steps of both clients, and the newest messages of a match over the relay.
#include "Script/UI/InGame/IngameUI.h"

namespace engine {
class Label;
}

class PVPLog : public IngameUI {
public:
    static constexpr UIInfoAttribute UIInfo{.Path = "UI/Prefab/InGame/Panels/Panel - PVPLog",
                                            .UIType = eUIType::Modeless};
    bool IsActive() const { return Object().ActiveSelf(); }
    void Toggle() { SetActive(!IsActive()); }
    void SetActive(bool active) { Object().SetActive(active); }
    void SetPvPStep(std::string_view text);
    void SetPvpPack(const std::string& info);

    void Present(bool shown) override;
    void OpenSample() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnFrame() override;

    Ref<Label> m_labelPvpStep;
    std::vector<Ref<Label>> m_labelPVPLog;  // from the top; the newest line is the first
    FIELDS(m_labelPvpStep, m_labelPVPLog)

private:
    bool m_isSettingRead = false;
};
