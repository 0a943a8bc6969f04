#include "engine/anim/ClipPlayer.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Log.h"
#include "engine/scene/Loop.h"
#include "engine/scene/World.h"

DESCRIBE(engine::ClipPlayer)

namespace engine {

constexpr double Tolerance = 1e-5;  // seconds: 30 ticks are 30 frames, whatever the rounding

// ---- one clip

float ClipState::TimeInClip() const {
    double length = clip->length;
    if (length <= 0) return 0;
    if (wrap != Wrap::Loop && wrap != Wrap::PingPong) return static_cast<float>(Clamp(time, 0.0, length));
    double laps = std::floor((time + Tolerance) / length);
    double rest = std::max(time - laps * length, 0.0);
    bool back = wrap == Wrap::PingPong && std::fmod(std::fabs(laps), 2.0) == 1.0;
    return static_cast<float>(back ? length - rest : rest);
}

// Events between the time before and now, in the order in which the clip meets them.
void ClipState::Collect(double before, std::vector<const ClipEvent*>& due) const {
    if (clip->events.empty() || speed < 0) return;
    double length = clip->length;
    bool loops = (wrap == Wrap::Loop || wrap == Wrap::PingPong) && length > 0;
    auto lap = static_cast<int64_t>(loops ? std::floor(std::max(before - Tolerance, 0.0) / length) : 0);
    for (;; ++lap) {
        double start = static_cast<double>(lap) * length;
        if (start > time + Tolerance) return;
        bool back = wrap == Wrap::PingPong && lap % 2 == 1;
        for (size_t i = 0; i < clip->events.size(); ++i) {
            const ClipEvent& event = clip->events[back ? clip->events.size() - 1 - i : i];
            double at = start + (back ? length - event.time : event.time);
            if (at <= time + Tolerance && (at > before + Tolerance || m_fresh)) due.push_back(&event);
        }
        if (!loops) return;
    }
}

bool ClipState::Advance(double seconds, std::vector<const ClipEvent*>& due) {
    if (m_weightSpeed != 0) {
        weight += m_weightSpeed * static_cast<float>(seconds);
        if ((m_weightSpeed > 0) == (weight >= m_toWeight)) {
            weight = m_toWeight;
            m_weightSpeed = 0;
            if (weight <= 0) return false;
        }
    }
    double before = time, length = clip->length;
    time += seconds * speed;
    if (length > 0 && (time < Tolerance || time > length - 2 * Tolerance)) {  // whole laps are met exactly
        double lap = std::round(time / length) * length;
        if (std::fabs(time - lap) < Tolerance) time = lap;
    }
    bool ends = wrap == Wrap::Default || wrap == Wrap::Once;
    bool ended = ends && (speed >= 0 ? time >= length : time <= 0);
    if (ends || (wrap == Wrap::ClampForever && speed < 0)) time = Clamp(time, 0.0, length);
    Collect(before, due);
    m_fresh = false;
    return !ended || speed == 0;
}

// ---- all players of one game

class ClipClock {
public:
    explicit ClipClock(Runtime& runtime) {
        runtime.Service<Loop>().clips.Add(
            {nullptr, "ClipClock", [this](float seconds) { Advance(ClipPlayer::Drive::Frame, seconds); }});
    }
    void Join(ClipPlayer* player) { m_players.push_back(player); }
    void Leave(ClipPlayer* player) {
        std::replace(m_players.begin(), m_players.end(), player, static_cast<ClipPlayer*>(nullptr));
    }
    void Advance(ClipPlayer::Drive drive, float seconds) {
        std::erase(m_players, nullptr);
        for (size_t i = 0, count = m_players.size(); i < count; ++i) {  // an event may hide any of them
            ClipPlayer* player = m_players[i];
            if (!player || player->drive != drive) continue;
            m_due.clear();
            player->Advance(seconds, m_due);
            if (!m_due.empty()) Fire(player);
        }
    }

private:
    void Fire(ClipPlayer* player) {
        if (!player->firesEvents) return;
        std::vector<const ClipEvent*> due;
        due.swap(m_due);
        Ref<ClipPlayer> living = player;
        for (const ClipEvent* event : due)
            if (living) living->Object().Call(event->method, {event->text, event->number, nullptr});
    }
    std::vector<ClipPlayer*> m_players;  // by enabling
    std::vector<const ClipEvent*> m_due;
};

void ClipPlayer::AdvanceTick(float seconds) { Runtime::Current().Service<ClipClock>().Advance(Drive::Tick, seconds); }

void ClipPlayer::OnEnable() {
    Runtime::Current().Service<ClipClock>().Join(this);
    if (playOnEnable) Play();
}
void ClipPlayer::OnDisable() {
    Runtime::Current().Service<ClipClock>().Leave(this);
    if (drive == Drive::Frame && !Object().ActiveInTree()) Stop();
}

// ---- one player

bool ClipPlayer::Add(std::string_view clip) { return Take(clip) != nullptr; }

ClipState* ClipPlayer::State(std::string_view clip) const {
    if (clip.empty()) clip = defaultClip;
    if (m_asked && m_asked->clip->name == clip) return m_asked;
    const Clip* known = Clips().Find(clip);
    if (!known) return nullptr;
    for (const ClipState& state : m_states)
        if (state.clip == known) return m_asked = const_cast<ClipState*>(&state);
    return nullptr;
}

ClipState* ClipPlayer::Take(std::string_view clip) {
    if (ClipState* state = State(clip)) return state;
    if (clip.empty()) clip = defaultClip;
    if (clip.empty()) return nullptr;
    const Clip* known = Clips().Find(clip);
    if (!known) {
        LogOnce(Level::Warning, "There is no clip " + std::string(clip));
        return nullptr;
    }
    ClipState& state = m_states.emplace_back();
    state.clip = known;
    state.wrap = known->wrap;
    return &state;
}

// A hidden object's frame clips stand still for good, so none starts there: whoever waits for its end goes on.
bool ClipPlayer::Ready() const { return drive == Drive::Tick || Object().ActiveInTree(); }

void ClipPlayer::Begin(ClipState& state) {
    state.time = 0;
    state.m_fresh = true;
    if (!state.m_on) {
        state.m_on = true;
        m_on.push_back(&state);
    }
    m_main = &state;
    Show(state.clip, 0);
}

void ClipPlayer::End(ClipState& state, bool rewind) {
    state.m_on = false;
    state.m_weightSpeed = 0;
    if (rewind) {
        state.time = 0;
        state.weight = 0;
    }
    std::erase(m_on, &state);
}

bool ClipPlayer::Play(std::string_view clip) {
    ClipState* state = Take(clip);
    if (!state || !Ready()) return false;
    for (size_t i = m_on.size(); i-- > 0;)
        if (m_on[i] != state) End(*m_on[i], true);
    m_queue.clear();
    state->weight = 1;
    state->m_weightSpeed = 0;
    Begin(*state);
    return true;
}

bool ClipPlayer::CrossFade(std::string_view clip, float seconds) {
    if (seconds <= 0) return Play(clip);
    ClipState* state = Take(clip);
    if (!state || !Ready()) return false;
    m_queue.clear();
    if (!state->m_on) state->weight = 0;
    bool alone = true;
    for (ClipState* other : m_on) {
        if (other == state) continue;
        other->m_toWeight = 0;
        other->m_weightSpeed = -std::max(other->weight, 1e-6f) / seconds;
        alone = false;
    }
    if (alone && m_on.empty()) state->weight = 1;  // nothing to fade from
    state->m_toWeight = 1;
    state->m_weightSpeed = (1 - state->weight) / seconds;
    Begin(*state);
    return true;
}

bool ClipPlayer::Blend(std::string_view clip, float weight, float seconds) {
    ClipState* state = Take(clip);
    if (!state || !Ready()) return false;
    if (!state->m_on) {
        if (weight <= 0) return true;
        ClipState* main = m_main && m_main->m_on ? m_main : nullptr;
        state->weight = 0;
        Begin(*state);
        if (main) {
            m_main = main;
            Show(main->clip, main->TimeInClip());
        }
    }
    state->m_toWeight = weight;
    state->m_weightSpeed = seconds > 0 ? (weight - state->weight) / seconds : 0;
    if (seconds > 0) return true;
    state->weight = weight;
    if (weight <= 0) End(*state, true);
    return true;
}

bool ClipPlayer::Queue(std::string_view clip) {
    if (m_on.empty()) return Play(clip);
    ClipState* state = Take(clip);
    if (state) m_queue.push_back(state);
    return state != nullptr;
}

void ClipPlayer::Stop() {
    m_queue.clear();
    for (ClipState& state : m_states)
        if (state.m_on || state.time != 0) End(state, true);
}
void ClipPlayer::Stop(std::string_view clip) {
    if (ClipState* state = State(clip)) End(*state, true);
}

void ClipPlayer::Sample() {
    if (m_main) Show(m_main->clip, m_main->TimeInClip());
}

bool ClipPlayer::Pose(std::string_view clip, float part) {
    ClipState* state = Take(clip);
    if (!state) return false;
    Show(state->clip, (part >= 1 ? 0.999f : std::max(part, 0.0f)) * state->clip->length);
    return true;
}

bool ClipPlayer::Playing(std::string_view clip) const {
    if (clip.empty()) return !m_on.empty();
    const ClipState* state = State(clip);
    return state && state->m_on;
}

void ClipPlayer::Advance(float seconds, std::vector<const ClipEvent*>& due) {
    if (m_on.empty()) return;
    for (size_t i = 0; i < m_on.size();) {
        ClipState& state = *m_on[i];
        if (state.Advance(seconds, due)) {
            ++i;
        } else {
            End(state, state.weight <= 0);  // at its end a clip keeps its time
        }
    }
    if (m_main) Show(m_main->clip, m_main->TimeInClip());
    if (!m_on.empty() || m_queue.empty()) return;
    ClipState* next = m_queue.front();
    m_queue.erase(m_queue.begin());
    next->weight = 1;
    Begin(*next);
}

void ClipPlayer::Show(const Clip* clip, float time) {
    m_shownClip = clip;
    m_shownTime = time;
    if (clip->pose.empty()) return;  // nothing that play reads
    if (!m_pose || *m_pose != clip->pose || !m_bonesFound) PlaceBones(clip->pose);
}

// Bones that the object lacks are left out; play then takes the body itself.
void ClipPlayer::PlaceBones(const std::string& pose) {
    m_pose = &pose;
    SceneObject& body = Object();
    if (!m_bonesFound) {
        m_bonesFound = true;
        m_bones.clear();
    }
    for (const BoneOffset& row : Clips().Bones(pose)) {
        auto known = std::find_if(m_bones.begin(), m_bones.end(), [&](auto& b) { return b.first == row.bone; });
        if (known == m_bones.end()) {
            SceneObject* bone = body.Below(row.bone);
            known = m_bones.insert(known, {row.bone, bone == &body ? nullptr : bone});
        }
        SceneObject* bone = known->second.Get();
        if (!bone) continue;
        if (bone->Parent() == &body) {
            bone->place.SetLocalPosition(row.offset);
        } else {
            bone->place.SetPosition(body.place.ToWorld(row.offset));
        }
    }
}

}  // namespace engine
