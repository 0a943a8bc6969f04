// The player card's touches, selection and motions.
#include "Script/UI/Controls/Control_PlayerCard.h"

#include "Script/Framework/Single.h"
#include "Script/Match/Presentation/SoundManagerKXT.h"
#include "Script/UI/Controls/CardFace.h"
#include "engine/render/Theme.h"
#include "engine/ui/Button.h"
#include "engine/ui/DrawShift.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/StateLooks.h"

namespace {

constexpr float SelectedRise = 8;
constexpr float MoveStep = 0.1f;  // added in each frame to the share of the remaining way
constexpr float WobbleDegrees = 2, PulseGrowth = 0.18f;
constexpr float LockRise = 24;

}  // namespace

// ---- touch and selection

void Control_PlayerCard::SetOnClickCard(ClickAction onClick) {
    m_onClick = std::move(onClick);
    auto& box = *Object().Get<TouchBox>();
    box.SetEnabled(static_cast<bool>(m_onClick));
    box.careful = false;  // the pool may hand the card to another screen
}

void Control_PlayerCard::OnClick_PlayerCard() {
    if (!mEnableOnClick || !m_onClick) return;
    Single::Sound()->PlayOneShotSoundEffect(eSoundID::Soundeffect_grabcard_01, Vec3{});
    ClickAction{m_onClick}(*this);  // a copy: the handler may fill the card anew
}

void Control_PlayerCard::Set_ButtonScale(float hover, float pressed) {
    auto& effect = *Object().Get<PressEffect>();
    effect.hoverScale = hover;
    effect.pressedScale = pressed;
}

void Control_PlayerCard::Set_UIScrollView(ScrollView* view) {
    DragScroll* drag = Object().Get<DragScroll>();
    if (!drag) drag = Object().Add<DragScroll>();
    drag->view = view;
    drag->SetEnabled(true);
}

void Control_PlayerCard::Set_SelectObject(SceneObject& frame, std::optional<int> depth) {
    if (m_frame.Get() != &frame) {
        DetachFrame();
        m_frame = &frame;
        m_frameHome = frame.Parent();
    }
    frame.SetParent(&Object(), false);
    frame.place.SetLocalPosition({});
    frame.place.SetLocalScale({1, 1, 1});
    StretchBelow(Object());
    Object().Get<DrawShift>()->rise = SelectedRise;
    Face().Show(eCardMark::LevelUp, false);  // the frame's menu tells it
    SetDepth(depth.value_or(m_depth));
}

void Control_PlayerCard::Clear_SelectObject(bool showLevelUp, bool resetDepth) {
    DetachFrame();
    Object().Get<DrawShift>()->rise = 0;
    if (showLevelUp) Update_NotiLevelUp(true);
    if (resetDepth && m_depth != 0) SetDepth(0);
}

void Control_PlayerCard::DetachFrame() {
    if (m_frame && m_frame->Parent() == &Object()) m_frame->SetParent(m_frameHome, false);
    m_frame = m_frameHome = nullptr;
}

// All its widgets have one depth and are drawn in the order of the tree.
void Control_PlayerCard::SetDepth(int depth) {
    m_depth = depth;
    for (Widget* widget : Object().AllDown<Widget>(true)) widget->depth = depth;
}

// ---- place and motion

Bounds Control_PlayerCard::GetBound() const { return WidgetBounds(Object()); }

void Control_PlayerCard::MoveCard_AfterAttachParent(SceneObject* parent, Vec3 localPosition, Vec3 scale, float start,
                                                    Callback<> after) {
    Object().SetParent(parent);
    Object().SetActive(false);  // ends what it was doing
    Object().SetActive(true);
    SetScale(scale);
    if (Active()) {
        Start(CO_MoveCard(localPosition, start, std::move(after)));
    } else {  // under a hidden parent no routine runs
        Place().SetLocalPosition(localPosition);
        after();
    }
}

void Control_PlayerCard::MoveCard_AfterAttachParent(const SceneObject& target, std::optional<Vec3> scale,
                                                    Callback<> after) {
    MoveCard_AfterAttachParent(target.Parent(), target.place.LocalPosition(), scale.value_or(target.place.LocalScale()),
                               0, std::move(after));
}

Routine<> Control_PlayerCard::CO_MoveCard(Vec3 target, float part, Callback<> after) {
    while (part < 1) {
        part += MoveStep;
        Place().SetLocalPosition(Mix(Place().LocalPosition(), target, Clamp01(part)));
        co_await NextFrame();
    }
    after();
}

void Control_PlayerCard::PlayAnim_ReplaceIdle() { Animate(Wobble(0)); }
void Control_PlayerCard::PlayAnim_ReplaceScale() { Animate(Wobble(TimeOf("Card.Replace"))); }

void Control_PlayerCard::PlayAnim_Stop() {
    m_animation.Stop();
    Place().SetLocalRotation({});
    for (const CardFace* face : m_faces)
        if (face) face->m_front->place.SetLocalScale({1, 1, 1});
}

void Control_PlayerCard::Animate(Routine<> animation) {
    PlayAnim_Stop();
    if (Active()) m_animation = Start(std::move(animation));
}

// Rocks for ever; during the first seconds it also swells and shrinks again.
Routine<> Control_PlayerCard::Wobble(float pulseSeconds) {
    for (float seconds = 0;; seconds += Time().UnscaledDelta()) {
        const float size = 1 + (seconds < pulseSeconds ? PulseGrowth * Sin(seconds / pulseSeconds * Pi) : 0);
        Face().m_front->place.SetLocalScale({size, size, size});
        Place().SetLocalEuler({0, 0, WobbleDegrees * Sin(2 * Pi * seconds / TimeOf("Card.Wobble"))});
        co_await NextFrame();
    }
}

float Control_PlayerCard::PlayUnlock() {
    SetLock(Active(), false);
    Single::Sound()->PlayOneShotSoundEffect(eSoundID::Soundeffect_unlock_01, Vec3{});
    if (Active()) m_unlocking = Start(OpenLock());
    return TimeOf("Card.Unlock") / 2;
}

// The lock rattles for the first half, then the cover lifts and fades.
Routine<> Control_PlayerCard::OpenLock() {
    const SceneObject& cover = Face().Mark(eCardMark::Lock);
    SetLookIfAny(cover, "Card_Unlock");
    for (float part = 0; part < 1; part += Time().UnscaledDelta() / TimeOf("Card.Unlock")) {
        const float lifted = Clamp01(2 * part - 1);
        cover.Below("Icon")->place.SetLocalEuler({0, 0, lifted > 0 ? 0 : 14 * Sin(part * 12 * Pi)});
        cover.Get<DrawShift>()->rise = LockRise * lifted;
        cover.Get<DrawShift>()->opacity = 1 - lifted;
        co_await NextFrame();
    }
    Face().Show(eCardMark::Lock, false);
}
