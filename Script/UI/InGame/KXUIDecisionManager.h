#pragma once
// The calls of a match, written over the field: each a unit that its template places, shown for a moment.
#include "Script/Match/Step/StepEvents.h"
#include "Script/UI/InGame/IngameUI.h"

class KXUIEndGameResultController;
namespace engine {
class Label;
class Sprite;
}  // namespace engine

// Jumps into its place, holds, and fades. Of its own it tells no more than its template says.
class KXUIDecision_Unit : public engine::Control {
public:
    bool jumps = true;  // as a shout does
    FIELDS_AFTER(engine::Control, jumps)

    void Show(float fSeconds);
    void SetActive(bool bActive) { Object().SetActive(bActive); }
    bool IsActive() const { return Object().ActiveInTree(); }
    virtual bool SetValue(const KXUIDecisionEvent&) { return true; }  // false: there is nothing to show
    void OnFrame() override;

private:
    void Put();
    float m_fPassed = 0, m_fStays = 0;  // seconds
};

class KXUIDecision_Empty : public KXUIDecision_Unit {
public:
    FIELDS_AFTER(KXUIDecision_Unit)
};

// With the pitch that it was.
class KXUIDecision_Pitch : public KXUIDecision_Unit {
public:
    bool SetValue(const KXUIDecisionEvent& event) override;
    Ref<engine::Label> m_labelPitchType, m_labelPitchSpeed;
    FIELDS_AFTER(KXUIDecision_Unit, m_labelPitchType, m_labelPitchSpeed)
};

class KXUIDecision_HomeRun : public KXUIDecision_Unit {
public:
    bool SetValue(const KXUIDecisionEvent& event) override;
    Ref<engine::Label> m_labelHitterInfo;  // who, and how far
    FIELDS_AFTER(KXUIDecision_Unit, m_labelHitterInfo)
};

// How early or late the batter swung past the ball.
class KXUIDecision_HitTimming : public KXUIDecision_Unit {
public:
    bool SetValue(const KXUIDecisionEvent& event) override;
    Ref<SceneObject> m_pSlowSpeed, m_pFastSpeed, m_pThumb;  // "Late", "Early"
    float reach = 150;                                      // of the thumb from the middle, in units
    FIELDS_AFTER(KXUIDecision_Unit, m_pSlowSpeed, m_pFastSpeed, m_pThumb, reach)
};

class KXUIDecision_Score : public KXUIDecision_Unit {
public:
    bool SetValue(const KXUIDecisionEvent& event) override;
    Ref<KXUIEndGameResultController> m_pScore;
    FIELDS_AFTER(KXUIDecision_Unit, m_pScore)
};

class KXUIDecision_ChangePlayer : public KXUIDecision_Unit {
public:
    bool SetValue(const KXUIDecisionEvent& event) override;
    Ref<engine::Label> m_pMessage;
    FIELDS_AFTER(KXUIDecision_Unit, m_pMessage)
};

class KXUIDecisionManager : public IngameUI {
public:
    static constexpr UIInfoAttribute UIInfo{.Path = "UI/Prefab/InGame/Panels/Panel - Decision",
                                            .UIType = eUIType::Modeless};
    std::optional<bool> IsWanted() const override { return true; }
    void OnCreate() override;
    void OnDisable() override { SetDisableALL(); }

    void SetDecision(const KXUIDecisionEvent& event);
    void SetActive(eDecisionUnit eType, bool bActive);
    bool IsActiveUnit(eDecisionUnit eType) const;
    void SetDecisionToLock(bool bLock) { m_bIsDecisionUILock = bLock; }
    void SetDisableALL();

    Ref<KXUIDecision_Unit> m_pBall, m_pBaseOnBall, m_pHitByPitch, m_pNotOut, m_pStrike, m_pStrikeOut, m_pError,
        m_pGroundDouble, m_pFoul, m_pHomerun, m_pGrandSlam, m_pInfieldFly, m_pHitTimming, m_pOut, m_pSafe, m_pScore,
        m_pChangePlayer;
    FIELDS(m_pBall, m_pBaseOnBall, m_pHitByPitch, m_pNotOut, m_pStrike, m_pStrikeOut, m_pError, m_pGroundDouble,
           m_pFoul, m_pHomerun, m_pGrandSlam, m_pInfieldFly, m_pHitTimming, m_pOut, m_pSafe, m_pScore, m_pChangePlayer)

private:
    KXUIDecision_Unit* Find(eDecisionUnit eType) const;
    void OnChangeStep(const OnChangeStepEvent& event);
    bool m_bIsDecisionUILock = false;
};
