#pragma once
// What moves on a stadium's boards: frames shown in turn, a ribbon that rolls on by one panel and rests, and a colour
// that fades into the next. The match's picture reads them for the scoreboard.
#include "Script/Game.h"

class CrossFade {
public:
    explicit CrossFade(Color first) : m_main(first), m_next(first) {}
    void CrossFadeTo(Color colour);  // from what shows now; nothing when it is on its way there
    void Update(float seconds) { m_fader = Clamp01(m_fader + seconds * BlendSpeed); }
    Color Shown() const { return Mix(m_main, m_next, m_fader); }

private:
    static constexpr float BlendSpeed = 0.3f;  // a second
    Color m_main, m_next;
    float m_fader = 0;
};

class AD_Base : public Component {
public:
    virtual void Initialize() {}
    void OnEnable() override { Initialize(); }

    bool m_Reverse = false;  // runs backwards
    FIELDS(m_Reverse)
};

class AD_SpriteAnimation : public AD_Base {
public:
    void Initialize() override;
    void InitAnimationInfo();
    virtual void StartAnimation();
    virtual void StopAnimation();
    virtual void ChangeNextSprite();
    virtual void SetSpriteSheet(int index) { m_shownFrame = index; }
    int ShownFrame() const { return m_shownFrame; }
    void OnDisable() override { StopAnimation(); }

    float m_AnimationTerm = 1;  // seconds a picture
    int m_Tile_U = 1, m_Tile_V = 1, m_TotalFrame = 0;
    int m_PartialStartIndex = 0, m_PartialEndIndex = 0;  // what is played; an end below 1: to the last
    int m_iCurrentIndex = 0, m_iDirection = 1;
    FIELDS_AFTER(AD_Base, m_AnimationTerm, m_Tile_U, m_Tile_V, m_TotalFrame, m_PartialStartIndex, m_PartialEndIndex)

private:
    int m_shownFrame = 0;
};

// Shows the last frame of its part too.
class AD_SpritePartialAnimation : public AD_SpriteAnimation {
public:
    void Initialize() override;
    void InitPartialAnimation() { m_iCurrentIndex = m_PartialStartIndex; }
    void ChangeNextSprite() override;
    FIELDS_AFTER(AD_SpriteAnimation)
};

class AD_UVAnimation : public AD_Base {
public:
    void Initialize() override;
    void InitAnimationInfo();
    void StartAnimation();
    void ActiveFense() { m_bUpdate = true; }  // the ribbon rolls on by one panel
    void OnLate() override;
    void OnDisable() override;

    float m_fRepeatTime = 4;            // seconds from one panel to the next
    Vec2 m_v2UVAnimationRate{0, 0.1f};  // of the ribbon's height a second
    int m_iSplitCount = 5;              // panels of the ribbon
    Vec2 m_v2UVOffset;
    float m_fDestOffset = 0, m_fSplitOffset = 0;  // where it rests next; one panel
    bool m_bUpdate = false;
    FIELDS_AFTER(AD_Base, m_fRepeatTime, m_v2UVAnimationRate, m_iSplitCount)

    // Not called by the game itself.
    void ActivateFense(bool active) { m_bUpdate = active; }
};
