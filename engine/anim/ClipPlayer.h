#pragma once
// Plays clips on an object. Each clip has its own time, which the simulation's ticks or the drawn frames advance (see
// `drive`). Drawing only reads it.
#include <deque>
#include <string>
#include <string_view>
#include <vector>

#include "engine/anim/Clip.h"
#include "engine/scene/Component.h"

namespace engine {

// One clip on one player.
struct ClipState {
    const Clip* clip = nullptr;
    double time = 0;  // seconds; runs on over loops
    float speed = 1;  // 0 plays and stands, -1 runs back to the start
    float weight = 0;
    Wrap wrap = Wrap::Default;  // the clip's own at first

    float Length() const { return clip->length; }
    float NormalizedTime() const { return clip->length > 0 ? static_cast<float>(time / clip->length) : 0; }
    void SetNormalizedTime(float part) { time = static_cast<double>(part) * clip->length; }
    float TimeInClip() const;  // 0 to its length
    bool Playing() const { return m_on; }

private:
    friend class ClipPlayer;
    bool Advance(double seconds, std::vector<const ClipEvent*>& due);  // false: it has ended
    void Collect(double before, std::vector<const ClipEvent*>& due) const;

    bool m_on = false, m_fresh = false;  // fresh: events at its very start are still to come
    float m_toWeight = 0, m_weightSpeed = 0;
};

class ClipPlayer : public Component {
public:
    NAMED_ENUM(Drive, Frame = 0, Tick)  // what advances it

    std::string defaultClip;
    bool playOnEnable = false;
    Drive drive = Drive::Frame;
    bool firesEvents = true;  // off where another component of the object fires them
    FIELDS(defaultClip, playOnEnable, drive)

    bool Add(std::string_view clip);  // from content; false when there is none. Playing one adds it too.
    bool Has(std::string_view clip) const { return State(clip) != nullptr; }

    // They start the clip at time 0, also when it already plays; a fade moves weights only. No name: the default clip.
    bool Play(std::string_view clip = {});
    bool CrossFade(std::string_view clip, float seconds);
    bool Blend(std::string_view clip, float weight, float seconds);  // beside what plays, without rewinding it
    bool Queue(std::string_view clip);                               // after all that plays
    void Stop();                                                     // everything; the clips go back to their start
    void Stop(std::string_view clip);
    void Sample();                                 // shows the present moment at once
    bool Pose(std::string_view clip, float part);  // shows 0 to 1 of a clip, changes nothing that plays

    // Whether a clip plays, or any. Default and Once end at their length; ClampForever and loops play on.
    bool Playing(std::string_view clip = {}) const;
    ClipState* State(std::string_view clip) const;  // none for one that was never added
    ClipState* Main() const { return m_main; }      // started last

    // What the object shows: the clip started last or posed, and seconds into it.
    const Clip* ShownClip() const { return m_shownClip; }
    float ShownTime() const { return m_shownTime; }

    static void AdvanceTick(float seconds);  // all players that ticks drive, in order of enabling

    void OnEnable() override;
    void OnDisable() override;
    void OnChildrenChanged() override { m_bonesFound = false; }

private:
    friend class ClipClock;
    ClipState* Take(std::string_view clip);  // adds it when it is missing
    bool Ready() const;
    void Begin(ClipState& state);
    void End(ClipState& state, bool rewind);
    void Advance(float seconds, std::vector<const ClipEvent*>& due);
    void Show(const Clip* clip, float time);
    void PlaceBones(const std::string& pose);

    std::deque<ClipState> m_states;
    std::vector<ClipState*> m_on, m_queue;
    ClipState* m_main = nullptr;
    mutable ClipState* m_asked = nullptr;  // looked up last
    const Clip* m_shownClip = nullptr;
    float m_shownTime = 0;
    const std::string* m_pose = nullptr;  // in which the bones stand
    std::vector<std::pair<std::string_view, Ref<SceneObject>>> m_bones;
    bool m_bonesFound = false;
};

// co_await ClipEnd(player): until the clip, or all, has ended.
struct ClipEnd : Wait {
    explicit ClipEnd(ClipPlayer* player, std::string clip = {})
        : Wait(player && player->drive == ClipPlayer::Drive::Tick ? WaitPass::Tick : WaitPass::Frame), m_player(player),
          m_clip(std::move(clip)) {}
    bool Due() override { return !m_player || !m_player->Playing(m_clip); }
    Ref<ClipPlayer> m_player;
    std::string m_clip;
};

}  // namespace engine
