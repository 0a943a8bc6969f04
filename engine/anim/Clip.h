#pragma once
// Clips: their names, lengths and events. All stand in one content file, Clips.tsv. The drawing, the timing of the
// simulation and the sounds all follow it:
//
//   name    frames    wrap    pose    events
//   FielderR_Throw_Short_9_30    30    Default    ThrowR    9:PlaySoundEffect:Throw; 20:Event
//
// A clip has 30 frames a second; an event is frame:method:text. The columns may stand in any order.
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "engine/base/Math.h"
#include "engine/reflect/Reflect.h"

namespace engine {

class Content;

NAMED_ENUM(Wrap, Default = 0, Once = 1, Loop = 2, PingPong = 4, ClampForever = 8)

struct ClipEvent {
    float time = 0;  // seconds into the clip
    std::string method, text;
    float number = 0;  // the text, where it is a number
};

struct Clip {
    static constexpr int FramesPerSecond = 30;

    std::string name;
    int frames = 0;
    float length = 0;  // seconds
    Wrap wrap = Wrap::Default;
    std::string pose;               // where the bones are that play reads: a row of Bones.tsv
    std::vector<ClipEvent> events;  // by time
    int id = 0;                     // its place in the library
};

// Where a bone stands on its body in one kind of pose.
struct BoneOffset {
    std::string bone;
    Vec3 offset;
};

class ClipLibrary {
public:
    explicit ClipLibrary(const Content& content);
    const Clip* Find(std::string_view name) const;  // exact names; none when there is none
    float Length(std::string_view name) const;      // 0 when there is none
    const std::vector<Clip>& All() const { return m_clips; }

    // The bones of a kind of pose; those of "Stand" for one without rows. Bones.tsv: pose, bone, x, y, z.
    const std::vector<BoneOffset>& Bones(std::string_view pose) const;

private:
    void ReadClips(const class Sheet& sheet);

    std::vector<Clip> m_clips;
    std::unordered_map<std::string_view, int> m_byName;  // names live in the clips
    std::unordered_map<std::string, std::vector<BoneOffset>> m_bones;
};

const ClipLibrary& Clips();  // of this thread's game; read once for all games of the same content

}  // namespace engine
