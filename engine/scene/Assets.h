#pragma once
// What content holds, by path: templates, textures, materials, sounds, texts, and records with FIELDS. Assets are
// shared and never written; who wants to change one takes a copy.
//
// A class that can be loaded says where it stands and how it is read:
//   static constexpr std::string_view AssetFolder = "Poems/", AssetEnding = ".txt";
//   static std::shared_ptr<Poem> ReadAsset(const std::string& path, const Bytes& bytes);  // none when damaged
// or keeps its own store: FromContent(path), HasContent(path).
// Records stand in Settings/ as text, one "field = value" a line.
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <unordered_map>

#include "engine/base/Files.h"
#include "engine/reflect/Reflect.h"
#include "engine/scene/Routine.h"

namespace engine {

struct TextAsset {
    std::string text;
    static constexpr std::string_view AssetFolder = "Texts/", AssetEnding = ".txt";
    static std::shared_ptr<TextAsset> ReadAsset(const std::string& path, const Bytes& bytes);
};

class Assets {
public:
    struct Kind {
        std::string_view folder, ending;
        std::shared_ptr<void> (*read)(const std::string& path, const Bytes& bytes, const TypeInfo* record);
        const TypeInfo* record = nullptr;
    };
    // The path is one below the kind's folder, without the ending, or a whole one. None, with one log line, when
    // missing.
    std::shared_ptr<void> Get(const Kind& kind, std::string_view path);
    bool Has(const Kind& kind, std::string_view path) const;
    void ReleaseUnused();  // all that nobody else holds

    static Kind OfRecord(const TypeInfo& type);
    template<class A> static Kind Of() {
        if constexpr (requires { A::AssetFolder; }) {
            return {A::AssetFolder, A::AssetEnding,
                    [](const std::string& path, const Bytes& bytes, const TypeInfo*) -> std::shared_ptr<void> {
                        return A::ReadAsset(path, bytes);
                    }};
        } else {
            return OfRecord(TypeOf<A>());
        }
    }

private:
    std::unordered_map<std::string, std::shared_ptr<void>> m_loaded;  // by kind and path, lower-case
};

Assets& TheAssets();

template<class A> std::shared_ptr<A> Load(std::string_view path) {
    if constexpr (requires { A::FromContent(path); }) {  // it keeps its own store
        return std::const_pointer_cast<A>(A::FromContent(path));
    } else {
        return std::static_pointer_cast<A>(TheAssets().Get(Assets::Of<A>(), path));
    }
}
template<class A> bool HasAsset(std::string_view path) {
    if constexpr (requires { A::HasContent(path); }) {
        return A::HasContent(path);
    } else {
        return TheAssets().Has(Assets::Of<A>(), path);
    }
}
std::shared_ptr<Record> LoadRecord(const TypeInfo& type, std::string_view path);

inline void ReleaseUnused() { TheAssets().ReleaseUnused(); }

}  // namespace engine
