#pragma once
// The pooled model of a club league's stadium, with pennants in the colour of the tier. Screens hand it to each other.
// It has one size: a screen scales the object that it stands under.
#include "Script/UI/Controls/Control_Base.h"

namespace engine {
class TweenPosition;
class TweenScale;
}  // namespace engine

class Control_ClubStadiumBase : public Control_Base {
public:
    Ref<TweenPosition> Tween_Position;
    Ref<TweenScale> Tween_Scale;
    FIELDS_AFTER(Control_Base, Tween_Position, Tween_Scale)

    static Control_ClubStadiumBase* Get(eClubLeague league, int tier, SceneObject& parent);
    static void Return(Ref<Control_ClubStadiumBase>& held);  // to its pool, and empties the handle; none is ignored

    void Set(int tier) const;
    void SetParent(SceneObject& parent, bool isTween);  // isTween: it glides there, which no screen asks for

private:
    void GlideTo(Vec3 position, Vec3 scale);

    Vec3 prevPos, prevScale{1, 1, 1};

public:
    // Not called by the game itself.
    void PlayPrevValue();  // glides back to the place and size at which the last SetParent began
};
