#include "engine/anim/Clip.h"

#include <algorithm>
#include <array>

#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/base/Runtime.h"
#include "engine/base/Text.h"

namespace engine {

namespace {

// Rows of a table with a header; a row's cells come in the order of the columns asked for, missing ones empty.
template<size_t N, class Row>
void EachRow(std::string_view table, const std::array<std::string_view, N>& columns, Row row) {
    std::array<size_t, N> places{};
    bool headed = false;
    for (std::string_view line : Split(table, '\n')) {
        if (Trim(line).empty() || line.front() == '#') continue;
        std::vector<std::string_view> cells = Split(line, '\t');
        if (!headed) {
            headed = true;
            for (size_t c = 0; c < N; ++c) {
                places[c] = cells.size();
                for (size_t i = 0; i < cells.size(); ++i)
                    if (Trim(cells[i]) == columns[c]) places[c] = i;
                if (places[c] == cells.size()) places[c] = SIZE_MAX;
            }
            continue;
        }
        std::array<std::string_view, N> wanted;
        for (size_t c = 0; c < N; ++c)
            if (places[c] < cells.size()) wanted[c] = Trim(cells[places[c]]);
        row(wanted);
    }
}

std::vector<ClipEvent> ReadEvents(std::string_view text, const std::string& clip) {
    std::vector<ClipEvent> events;
    for (std::string_view part : Split(text, ';')) {
        part = Trim(part);
        if (part.empty()) continue;
        size_t first = part.find(':'), second = first == part.npos ? part.npos : part.find(':', first + 1);
        auto frame = ReadFloat(part.substr(0, first));
        if (first == part.npos || !frame) {
            LogError("Clips.tsv: an event of " + clip + " is not frame:method:text: " + std::string(part));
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
    if (auto file = content.Read("Clips.tsv")) ReadClips(AsText(*file));
    if (auto file = content.Read("Bones.tsv")) ReadBones(AsText(*file));
}

void ClipLibrary::ReadClips(std::string_view table) {
    EachRow(table, std::array<std::string_view, 5>{"name", "frames", "wrap", "pose", "events"}, [&](const auto& cells) {
        Clip clip;
        clip.name = cells[0];
        auto frames = ReadInt(cells[1]);
        auto wrap = cells[2].empty() ? std::optional(Wrap::Default) : ValueOf<Wrap>(cells[2]);
        if (clip.name.empty() || !frames || *frames < 0 || !wrap) {
            LogError("Clips.tsv: a row needs a name, a number of frames and a wrap mode: " + clip.name);
            return;
        }
        clip.frames = static_cast<int>(*frames);
        clip.length = static_cast<float>(clip.frames) / Clip::FramesPerSecond;
        clip.wrap = *wrap;
        clip.pose = cells[3];
        clip.events = ReadEvents(cells[4], clip.name);
        clip.id = static_cast<int>(m_clips.size());
        m_clips.push_back(std::move(clip));
    });
    m_byName.reserve(m_clips.size());
    for (const Clip& clip : m_clips)
        if (!m_byName.emplace(clip.name, clip.id).second) LogError("Clips.tsv: there are two clips " + clip.name);
}

void ClipLibrary::ReadBones(std::string_view table) {
    EachRow(table, std::array<std::string_view, 5>{"pose", "bone", "x", "y", "z"}, [&](const auto& cells) {
        auto x = ReadFloat(cells[2]), y = ReadFloat(cells[3]), z = ReadFloat(cells[4]);
        if (cells[0].empty() || cells[1].empty() || !x || !y || !z) {
            LogError("Bones.tsv: a row needs a pose, a bone and three numbers: " + std::string(cells[1]));
            return;
        }
        Vec3 offset{static_cast<float>(*x), static_cast<float>(*y), static_cast<float>(*z)};
        m_bones[std::string(cells[0])].push_back({std::string(cells[1]), offset});
    });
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
