/*
 * Finds, reads and keeps assets that have no store of their own. Get makes a key from kind and
 * path and answers from m_loaded when it can; otherwise FileOf picks the file and the kind's read
 * function turns its bytes into an object. For records that function comes from OfRecord, which
 * makes the object and fills it from outline lines.
 */
#include "engine/scene/Assets.h"

#include "engine/base/Log.h"
#include "engine/base/Runtime.h"
#include "engine/base/Text.h"
#include "engine/scene/Outline.h"

namespace engine {

Assets& TheAssets() { return Runtime::Current().Service<Assets>(); }

std::shared_ptr<TextAsset> TextAsset::ReadAsset(const std::string&, const Bytes& bytes) {
    return std::make_shared<TextAsset>(TextAsset{std::string(AsText(bytes))});
}

namespace {
// The first of these that is there: below the kind's folder, without it, or just as given.
std::string FileOf(const Assets::Kind& kind, std::string_view path) {
    const Content& content = Runtime::Current().GetContent();
    // For a TextAsset "Intro" is tried as "Texts/Intro.txt", then as "Intro.txt";
    // "Texts/Intro.txt" itself is found by the last step.
    std::string whole(path), bare = whole + std::string(kind.ending), usual = std::string(kind.folder) + bare;
    if (content.Has(usual)) return usual;
    if (content.Has(bare)) return bare;
    return whole.ends_with(kind.ending) && content.Has(whole) ? whole : std::string();
}
}  // namespace

bool Assets::Has(const Kind& kind, std::string_view path) const { return !FileOf(kind, path).empty(); }

std::shared_ptr<void> Assets::Get(const Kind& kind, std::string_view path) {
    if (path.empty()) return nullptr;
    // Record types share one folder, so the type's name keeps two of them apart at the same path.
    std::string key = std::string(kind.folder) + (kind.record ? kind.record->name : "") + ":" + Lower(path);
    if (auto known = m_loaded.find(key); known != m_loaded.end()) return known->second;
    std::string file = FileOf(kind, path);
    auto bytes = file.empty() ? std::nullopt : ReadContent(file);
    auto asset = bytes ? kind.read(file, *bytes, kind.record) : nullptr;
    if (asset) {
        // Only successes are kept; after a failure the next call looks for the file again.
        m_loaded[key] = asset;
    } else {
        LogOnce(Level::Warning, Format("There is no {0}{1}", kind.folder, path));
    }
    return asset;
}

void Assets::ReleaseUnused() {
    // A count of 1 is the map's own pointer. What only a released asset held may stay until the
    // next call.
    std::erase_if(m_loaded, [](const auto& asset) { return asset.second.use_count() == 1; });
}

Assets::Kind Assets::OfRecord(const TypeInfo& type) {
    return {"Settings/", ".txt",
            [](const std::string& path, const Bytes& bytes, const TypeInfo* record) -> std::shared_ptr<void> {
                std::shared_ptr<Record> made = record->make ? record->make() : nullptr;
                if (!made) return nullptr;
                // The fields are reached from the start of the whole object, which this cast
                // gives.
                void* self = dynamic_cast<void*>(made.get());
                for (const Outline& line : ReadOutline(AsText(bytes), path)) ReadField(*record, self, line);
                return {made, self};
            },
            &type};
}

std::shared_ptr<Record> LoadRecord(const TypeInfo& type, std::string_view path) {
    auto asset = TheAssets().Get(Assets::OfRecord(type), path);
    return {asset, static_cast<Record*>(asset.get())};  // a record begins with its base
}

}  // namespace engine
