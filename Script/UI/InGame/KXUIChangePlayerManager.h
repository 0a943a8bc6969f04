#pragma once
// Brings a reliever in. The match stands still while the player chooses. Only the pitcher can be changed: the batting
// order has no free place.
#include "Script/UI/InGame/IngameUI.h"

class KXActor;
class KXUIMultiImgButton;
namespace engine {
class Label;
class ProgressBar;
}  // namespace engine

// A pitcher with his abilities: the one on the mound, or one who could come in.
class KXUIChangePlayerToDefenderPlayerInfo : public engine::Control {
public:
    void SetPlayerInfo(KXActor* pActor);
    void SetActive(bool bActive) { Object().SetActive(bActive); }
    void SetSelected(bool bSelected);

    KXActor* m_pActor = nullptr;
    Ref<engine::Label> m_pNumber, m_pName, m_pControlStat, m_pVelocityStat, m_pPitches;
    Ref<engine::ProgressBar> m_pHealthStat;
    Ref<SceneObject> m_pSelected;
    FIELDS_AFTER(engine::Control, m_pNumber, m_pName, m_pControlStat, m_pVelocityStat, m_pPitches, m_pHealthStat,
                 m_pSelected)
};

class KXUIChangePlayerToDefender : public engine::Control {
public:
    void OnEnable() override;
    bool IsChange() const { return m_pSelectOutPlayer && m_pSelectInPlayer; }
    void OnInPlayer(int iEntry);  // from 1

    KXActor *m_pSelectOutPlayer = nullptr, *m_pSelectInPlayer = nullptr;
    Ref<KXUIChangePlayerToDefenderPlayerInfo> m_pOutPlayerInfo;
    std::vector<Ref<KXUIChangePlayerToDefenderPlayerInfo>> m_arrInPlayer;
    Ref<SceneObject> m_pNonPlayer;  // shown when nobody is left
    FIELDS_AFTER(engine::Control, m_pOutPlayerInfo, m_arrInPlayer, m_pNonPlayer)
    METHODS(OnInPlayer)
};

class KXUIChangePlayerManager : public IngameUI {
public:
    static constexpr UIInfoAttribute UIInfo{
        .Path = "InGame/UIPrefab/Popup/Panel - ChangePlayer", .UIType = eUIType::Modeless, .depthGroup = 2};
    void OpenSample() override;
    void OnFrame() override;

    void Init();
    void OnEventToChange();
    void OnEventToClose();
    void SetActiveToChangeButton(bool bActive);

    Ref<KXUIMultiImgButton> m_pButtonChange;
    Ref<KXUIChangePlayerToDefender> m_pDefender;
    FIELDS(m_pButtonChange, m_pDefender)
    METHODS(OnEventToChange, OnEventToClose)
};
