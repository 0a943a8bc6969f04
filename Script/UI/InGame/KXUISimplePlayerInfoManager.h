#pragma once
// Names pitcher and batter with what counts now, each on his club's side: the player's club on the left.
#include "Script/UI/InGame/IngameUI.h"

class KXActor;
namespace engine {
class Label;
}

class KXUISimplePlayerInfo : public engine::Control {
public:
    bool SetPlayerInfo(KXActor* pActor);  // whether it is another one than before
    void SetPlayerBaseInfo(const KXActor& cActor);
    void SetPlayerStatInfo(const KXActor& cActor);

    Ref<engine::Label> m_pOrderName, m_pPlayerName;
    std::vector<Ref<engine::Label>> m_arrStatName, m_arrStatValue;  // laid out from the right
    FIELDS_AFTER(engine::Control, m_pOrderName, m_pPlayerName, m_arrStatName, m_arrStatValue)

private:
    const KXActor* m_pSetActor = nullptr;  // only compared
};

class KXUISimplePlayerInfoManager : public IngameUI {
public:
    static constexpr UIInfoAttribute UIInfo{.Path = "UI/Prefab/InGame/Panel - SimplePlayerInfo",
                                            .UIType = eUIType::Modeless};
    std::optional<bool> IsWanted() const override;
    void OnEnable() override { m_iUntil = 0; }
    void OnFrame() override;
    void SetInformation();

    Ref<KXUISimplePlayerInfo> m_pAwayInfo, m_pHomeInfo;
    FIELDS(m_pAwayInfo, m_pHomeInfo)

private:
    int m_iUntil = 0;  // frames to the next look: abilities change slowly
};
