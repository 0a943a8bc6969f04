#pragma once
// Tweens: each animates one value of its own object between two ends, in unscaled time.
#include "engine/anim/Curve.h"
#include "engine/ui/Control.h"
#include "engine/ui/HandlerList.h"

namespace engine {

NAMED_ENUM(TweenStyle, Once = 0, Loop, PingPong)

// A tween that is enabled in its template starts when its object first becomes active.
class Tween : public Control {
public:
    float duration = 1, delay = 0;
    EaseKind ease = EaseKind::Linear;
    bool steeper = false;
    Curve curve;  // applied after the ease
    TweenStyle style = TweenStyle::Once;
    int group = 0;         // for callers that play several tweens together
    float rate = 1;        // 2: twice as fast
    bool bForward = true;  // the direction of the last play
    HandlerList onFinished;
    FIELDS_AFTER(Control, duration, delay, ease, steeper, curve, style, group, rate, bForward, onFinished)

    float Factor() const { return m_factor; }  // 0 to 1
    void PlayForward() { Play(true); }
    void PlayBackward() { Play(false); }
    void Play(bool forward);  // continues from the current factor
    void Reset();             // to the beginning: factor 0, forward

    // The object's tween of that kind, made when missing, from the present value to another. Duration 0 sets it at
    // once.
    template<class T, class V> static T& Begin(SceneObject& object, float duration, V to) {
        T* tween = object.Get<T>();
        if (!tween) tween = object.Add<T>();
        tween->from = tween->Value();
        tween->to = to;
        tween->Start(duration);
        return *tween;
    }

    void OnFrame() override;
    void OnDisable() override { m_waited = 0; }

protected:
    virtual void Show(float part) = 0;  // from + (to - from) * part

private:
    void Start(float seconds);
    void Apply();
    void Finish();
    float m_factor = 0, m_waited = 0;
};

class TweenAlpha : public Tween {  // of the object's panel, else of its widget
public:
    float from = 1, to = 1;
    FIELDS_AFTER(Tween, from, to)
    float Value() const;

protected:
    void Show(float part) override;
};

class TweenVector : public Tween {
public:
    Vec3 from, to;
    FIELDS_AFTER(Tween, from, to)
    virtual Vec3 Value() const = 0;

protected:
    virtual void SetValue(Vec3 value) = 0;
    void Show(float part) override { SetValue(Mix(from, to, part)); }
};
class TweenPosition : public TweenVector {
public:
    FIELDS_AFTER(TweenVector)
    Vec3 Value() const override { return Place().LocalPosition(); }

protected:
    void SetValue(Vec3 value) override { Place().SetLocalPosition(value); }
};
class TweenScale : public TweenVector {
public:
    TweenScale() { from = to = {1, 1, 1}; }
    FIELDS_AFTER(TweenVector)
    Vec3 Value() const override { return Place().LocalScale(); }

protected:
    void SetValue(Vec3 value) override { Place().SetLocalScale(value); }
};
class TweenRotation : public TweenVector {  // degrees
public:
    FIELDS_AFTER(TweenVector)
    Vec3 Value() const override { return Place().LocalEuler(); }

protected:
    void SetValue(Vec3 value) override { Place().SetLocalEuler(value); }
};

// Scales the object to the target with a slight overshoot.
void ScaleTo(SceneObject& object, Vec3 target, float delay, float duration);

}  // namespace engine
