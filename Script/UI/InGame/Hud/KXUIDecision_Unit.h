#pragma once
// The banners of KXUIDecisionManager. Each jumps into its place, holds and fades; the derived ones fill in their texts.
#include "Script/Match/Step/StepEvents.h"
#include "engine/ui/Control.h"

class PlayerNickName;
namespace engine {
class Label;
class Sprite;
}  // namespace engine

class KXUIDecision_Unit : public engine::Control {
public:
    bool jumps = true;  // as a shout does
    FIELDS_AFTER(engine::Control, jumps)

    void Show(float seconds);  // one that is shown already keeps its time, unless it is fading
    void Hold(float seconds) { m_fStays = m_fPassed + seconds; }
    void Fade() { m_fStays = std::min(m_fStays, m_fPassed); }
    void SetActive(bool active) { Object().SetActive(active); }
    bool IsActive() const { return Object().ActiveInTree(); }
    virtual bool SetValue(const KXUIDecisionEvent&) { return true; }  // false: there is nothing to show
    void OnFrame() override;

protected:
    virtual void Put();
    float m_fPassed = 0, m_fStays = 0;  // seconds
};

class KXUIDecision_Empty : public KXUIDecision_Unit {
public:
    FIELDS_AFTER(KXUIDecision_Unit)
};

// A ball or a strike, with the type and speed of the pitch.
class KXUIDecision_Pitch : public KXUIDecision_Unit {
public:
    bool SetValue(const KXUIDecisionEvent& event) override;
    Ref<Label> m_labelPitchType, m_labelPitchSpeed;
    FIELDS_AFTER(KXUIDecision_Unit, m_labelPitchType, m_labelPitchSpeed)
};

class KXUIDecision_HomeRun : public KXUIDecision_Unit {
public:
    bool SetValue(const KXUIDecisionEvent& event) override;
    Ref<Label> m_labelCall, m_labelHitterInfo;  // the batter, and the distance once the ball has landed
    FIELDS_AFTER(KXUIDecision_Unit, m_labelCall, m_labelHitterInfo)

private:
    void Put() override;
};

// The distance of a practice hit, which runs up while the ball flies.
class KXUIDecision_FlyDist : public KXUIDecision_Unit {
public:
    bool SetValue(const KXUIDecisionEvent& event) override;
    Ref<Label> m_labelDist;
    FIELDS_AFTER(KXUIDecision_Unit, m_labelDist)
};

// How early or late the batter swung past the ball.
class KXUIDecision_HitTimming : public KXUIDecision_Unit {
public:
    bool SetValue(const KXUIDecisionEvent& event) override;
    Ref<SceneObject> m_pSlowSpeed, m_pFastSpeed, m_pThumb;  // "Late", "Early"
    Ref<Sprite> m_pTeoGauge;                                // the window in which a skill makes the swing better
    float reach = 150;                                      // of the thumb from the middle, in units
    FIELDS_AFTER(KXUIDecision_Unit, m_pSlowSpeed, m_pFastSpeed, m_pThumb, m_pTeoGauge, reach)
};

class KXUIDecision_Score : public KXUIDecision_Unit {
public:
    bool SetValue(const KXUIDecisionEvent& event) override;
    Ref<PlayerNickName> m_pHomeName, m_pAwayName;
    Ref<Label> m_pHomeScore, m_pAwayScore;
    FIELDS_AFTER(KXUIDecision_Unit, m_pHomeName, m_pAwayName, m_pHomeScore, m_pAwayScore)
};

// The substitution banner crosses the screen from left to right, and rests in the middle.
class KXUIDecision_ChangePlayer : public KXUIDecision_Unit {
public:
    bool SetValue(const KXUIDecisionEvent& event) override;
    Ref<SceneObject> m_pTitleToHitter, m_pTitleToPitcher, m_pTitleToRunner;
    Ref<Label> m_pMessage;
    FIELDS_AFTER(KXUIDecision_Unit, m_pTitleToHitter, m_pTitleToPitcher, m_pTitleToRunner, m_pMessage)

private:
    void Put() override;
};
