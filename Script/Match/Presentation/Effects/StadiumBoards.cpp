#include "Script/Match/Presentation/Effects/StadiumBoards.h"

void CrossFade::CrossFadeTo(Color colour) {
    if (colour == m_next) return;
    m_main = Shown();
    m_next = colour;
    m_fader = 0;
}

// ---- sheets

void AD_SpriteAnimation::Initialize() {
    InitAnimationInfo();
    StartAnimation();
}
void AD_SpriteAnimation::InitAnimationInfo() {
    m_Tile_U = std::max(m_Tile_U, 1);
    m_Tile_V = std::max(m_Tile_V, 1);
    if (m_TotalFrame <= 0) m_TotalFrame = m_Tile_U * m_Tile_V;
    m_iDirection = m_Reverse ? -1 : 1;
    if (m_PartialStartIndex >= 1) m_iCurrentIndex = m_PartialStartIndex;
    if (m_PartialEndIndex < 1) m_PartialEndIndex = m_TotalFrame;
}
void AD_SpriteAnimation::StartAnimation() {
    StopAnimation();
    Every(0, m_AnimationTerm, Call<&AD_SpriteAnimation::ChangeNextSprite>(this));
}
void AD_SpriteAnimation::StopAnimation() { CancelCalls("ChangeNextSprite"); }
void AD_SpriteAnimation::ChangeNextSprite() {
    SetSpriteSheet(m_iCurrentIndex);
    m_iCurrentIndex += m_iDirection;
    if (m_Reverse) {
        if (m_iCurrentIndex <= m_PartialStartIndex) m_iCurrentIndex = m_PartialEndIndex - 1;
    } else if (m_iCurrentIndex >= m_PartialEndIndex) {
        m_iCurrentIndex = m_PartialStartIndex;
    }
}

void AD_SpritePartialAnimation::Initialize() {
    AD_SpriteAnimation::Initialize();
    InitPartialAnimation();
}
void AD_SpritePartialAnimation::ChangeNextSprite() {
    SetSpriteSheet(m_iCurrentIndex);
    m_iCurrentIndex += m_iDirection;
    if (m_Reverse) {
        if (m_iCurrentIndex < m_PartialStartIndex) m_iCurrentIndex = m_PartialEndIndex - 1;
    } else if (m_iCurrentIndex > m_PartialEndIndex) {
        m_iCurrentIndex = m_PartialStartIndex;
    }
}

// ---- ribbons

void AD_UVAnimation::Initialize() {
    InitAnimationInfo();
    StartAnimation();
}
void AD_UVAnimation::InitAnimationInfo() {
    const float way = m_Reverse ? -1 : 1;
    m_fSplitOffset = way / static_cast<float>(std::max(m_iSplitCount, 1));
    m_v2UVAnimationRate.y = way * Abs(m_v2UVAnimationRate.y);
    m_v2UVOffset = {};
    m_fDestOffset = m_fSplitOffset;
}
void AD_UVAnimation::StartAnimation() {
    CancelCalls("ActiveFense");
    Every(m_fRepeatTime, m_fRepeatTime, Call<&AD_UVAnimation::ActiveFense>(this));
}
void AD_UVAnimation::OnDisable() {
    m_bUpdate = false;
    CancelCalls("ActiveFense");
}
void AD_UVAnimation::OnLate() {
    if (!m_bUpdate) return;
    m_v2UVOffset += m_v2UVAnimationRate * Time().Delta();
    if (m_Reverse ? m_v2UVOffset.y < m_fDestOffset : m_v2UVOffset.y > m_fDestOffset) {
        m_v2UVOffset.y = m_fDestOffset;
        m_fDestOffset += m_fSplitOffset;
        m_bUpdate = false;
    }
}

DESCRIBE(AD_Base)
DESCRIBE(AD_SpriteAnimation)
DESCRIBE(AD_SpritePartialAnimation)
DESCRIBE(AD_UVAnimation)
