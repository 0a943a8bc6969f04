#pragma once
// The calls of a match, written over the field: one unit for each, shown for a moment.
#include "Script/UI/InGame/Hud/KXUIDecision_Unit.h"
#include "Script/UI/InGame/IngameUI.h"

class KXUIDecisionManager : public IngameUI {
public:
    static constexpr UIInfoAttribute UIInfo{.Path = "UI/Prefab/InGame/Panels/Panel - Decision",
                                            .UIType = eUIType::Modeless};
    void OnCreate() override;
    void OnDisable() override { SetDisableALL(); }
    bool IsWanted() const override;
    void OpenSample() override;

    void SetDecision(const KXUIDecisionEvent& event);
    void SetActive(eDecisionUnit type, bool active);
    bool IsActiveUnit(eDecisionUnit type) const;
    void SetDecisionToLock(bool locked) { m_bIsDecisionUILock = locked; }
    void SetDisableALL();

    Ref<KXUIDecision_Unit> m_pBall, m_pBaseOnBall, m_pHitByPitch, m_pNotOut, m_pStrike, m_pStrikeOut, m_pGroundDouble,
        m_pFoul, m_pHomerun, m_pGrandSlam, m_pInfieldFly, m_pHitTimming, m_pOut, m_pSafe, m_pScore, m_pFlyDist,
        m_pChangePlayer;
    FIELDS(m_pBall, m_pBaseOnBall, m_pHitByPitch, m_pNotOut, m_pStrike, m_pStrikeOut, m_pGroundDouble, m_pFoul,
           m_pHomerun, m_pGrandSlam, m_pInfieldFly, m_pHitTimming, m_pOut, m_pSafe, m_pScore, m_pFlyDist,
           m_pChangePlayer)

private:
    KXUIDecision_Unit* Find(eDecisionUnit type) const;
    KXUIDecision_Unit* ShownHomeRun() const;
    void OnChangeStep(const OnChangeStepEvent& event);
    void OnMatchMoment(const OnMatchMomentEvent& event);

    bool m_bIsDecisionUILock = false;
};
