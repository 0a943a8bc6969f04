#pragma once
// Pictures: from content, from PNG bytes, or read from what was drawn.
#include <memory>
#include <optional>
#include <span>
#include <string>

#include "engine/base/Files.h"
#include "engine/base/Math.h"

namespace engine {

struct Texture {
    std::string name;
    int width = 0, height = 0;
    Bytes rgba;  // from the upper left

    Texture() = default;
    Texture(int width, int height);                    // empty
    std::shared_ptr<Texture> Read(Rect pixels) const;  // always of the size asked for; empty where there is nothing
    Bytes Png() const;
    static std::shared_ptr<Texture> FromPng(std::span<const std::byte> png);   // none for a damaged picture
    static std::shared_ptr<const Texture> FromContent(std::string_view path);  // shared; none when it is missing

    // A path without a file whose last part, without ".png", names one of Pictures.h gives a texture without pixels.
    // Texture widgets draw that picture for it.
    bool IsNamedPicture() const { return rgba.empty() && !name.empty(); }
};

}  // namespace engine
