#pragma once
// Says what the match waits for: the other player before a pitch, or the relay.
#include "Script/Framework/Enums/PvP.h"
#include "Script/UI/InGame/IngameUI.h"

namespace engine {
class Label;
}

class KXUIInGame_PvPWaitController : public IngameUI {
public:
    static constexpr UIInfoAttribute UIInfo{.Path = "UI/Prefab/InGame/Panels/Panel - PVPWait",
                                            .UIType = eUIType::Modeless};
    bool IsWanted() const override;
    void Present(bool shown) override;
    void SetWait(bool visible, std::string_view text, ePvPWaitType type);

    Ref<SceneObject> m_goNormal, m_goHitterReady, m_goPitcherReady;
    Ref<Label> m_pvpInfo;
    FIELDS(m_goNormal, m_goHitterReady, m_goPitcherReady, m_pvpInfo)
};
