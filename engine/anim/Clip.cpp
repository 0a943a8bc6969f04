#include "engine/anim/Clip.h"

#include <algorithm>
#include <array>

#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/base/Runtime.h"
#include "engine/base/Text.h"
#include "engine/data/Sheet.h"

namespace engine {

namespace {

std::vector<ClipEvent> ReadEvents(const Sheet::Row& row) {
    std::vector<ClipEvent> events;
    for (std::string_view part : Split(row.Text("events"), ';')) {
        part = Trim(part);
        if (part.empty()) continue;
        size_t first = part.find(':'), second = first == part.npos ? part.npos : part.find(':', first + 1);
        auto frame = ReadFloat(part.substr(0, first));
        if (first == part.npos || !frame) {
            row.Complain("an event is not frame:method:text: " + std::string(part));
            continue;
        }
        ClipEvent event;
        event.time = static_cast<float>(*frame) / Clip::FramesPerSecond;
        event.method = Trim(part.substr(first + 1, second == part.npos ? part.npos : second - first - 1));
        if (second != part.npos) event.text = Trim(part.substr(second + 1));
        event.number = static_cast<float>(ReadFloat(event.text).value_or(0));
        events.push_back(std::move(event));
    }
    std::stable_sort(events.begin(), events.end(), [](auto& a, auto& b) { return a.time < b.time; });
    return events;
}

}  // namespace

ClipLibrary::ClipLibrary(const Content& content) {
    ReadClips(Sheet(content, "Clips.tsv"));
    for (const Sheet::Row& row : Sheet(content, "Bones.tsv")) {
        const Vec3 offset{row.Number("x"), row.Number("y"), row.Number("z")};
        m_bones[std::string(row.Text("pose"))].push_back({std::string(row.Text("bone")), offset});
    }
}

void ClipLibrary::ReadClips(const Sheet& sheet) {
    for (const Sheet::Row& row : sheet) {
        Clip clip;
        clip.name = row.Text("name");
        clip.frames = row.Int("frames", -1);
        if (clip.name.empty() || clip.frames < 0) {
            row.Complain("a clip needs a name and a number of frames: " + clip.name);
            continue;
        }
        clip.length = static_cast<float>(clip.frames) / Clip::FramesPerSecond;
        clip.wrap = row.Choice("wrap", Wrap::Default);
        clip.pose = row.Text("pose");
        clip.events = ReadEvents(row);
        clip.id = static_cast<int>(m_clips.size());
        m_clips.push_back(std::move(clip));
    }
    m_byName.reserve(m_clips.size());
    for (const Clip& clip : m_clips)
        if (!m_byName.emplace(clip.name, clip.id).second) LogError("Clips.tsv: there are two clips " + clip.name);
}

const Clip* ClipLibrary::Find(std::string_view name) const {
    auto found = m_byName.find(name);
    return found == m_byName.end() ? nullptr : &m_clips[static_cast<size_t>(found->second)];
}

float ClipLibrary::Length(std::string_view name) const {
    const Clip* clip = Find(name);
    return clip ? clip->length : 0;
}

const std::vector<BoneOffset>& ClipLibrary::Bones(std::string_view pose) const {
    static const std::vector<BoneOffset> none;
    auto found = m_bones.find(std::string(pose));
    if (found == m_bones.end()) found = m_bones.find("Stand");
    return found == m_bones.end() ? none : found->second;
}

namespace {
struct GameClips {  // keeps the look-up out of the content's lock
    std::shared_ptr<const ClipLibrary> library;
    explicit GameClips(Runtime& runtime)
        : library(runtime.GetContent().Share<ClipLibrary>(
              "Clips.tsv", [&] { return std::make_shared<const ClipLibrary>(runtime.GetContent()); })) {}
};
}  // namespace

const ClipLibrary& Clips() { return *Runtime::Current().Service<GameClips>().library; }

}  // namespace engine
