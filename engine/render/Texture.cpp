#include "engine/render/Texture.h"

#include <zlib.h>

#include <cstdlib>
#include <cstring>
#include <optional>

#include "engine/base/Log.h"
#include "engine/base/Math.h"
#include "engine/base/Runtime.h"
#include "engine/base/Text.h"
#include "engine/render/Pictures.h"

namespace engine {
namespace {

constexpr unsigned char Signature[] = {0x89, 'P', 'N', 'G', '\r', '\n', 0x1a, '\n'};
constexpr uint32_t MostPicturePixels = 64 << 20;

void Append32(Bytes& to, uint32_t value) {
    for (int shift = 24; shift >= 0; shift -= 8) to.push_back(static_cast<std::byte>(value >> shift));
}
uint32_t Take32(const std::byte* p) {
    uint32_t value = 0;
    for (int i = 0; i < 4; ++i) value = value << 8 | std::to_integer<uint32_t>(p[i]);
    return value;
}
void AppendChunk(Bytes& to, const char* kind, const Bytes& body) {
    Append32(to, static_cast<uint32_t>(body.size()));
    const size_t start = to.size();
    for (int i = 0; i < 4; ++i) to.push_back(static_cast<std::byte>(kind[i]));
    to.insert(to.end(), body.begin(), body.end());
    Append32(to, static_cast<uint32_t>(
                     crc32(0, reinterpret_cast<const Bytef*>(&to[start]), static_cast<uInt>(to.size() - start))));
}

int Nearest(int left, int up, int corner) {  // which neighbour the sum of the slopes points to
    const int guess = left + up - corner, a = std::abs(guess - left), b = std::abs(guess - up),
              c = std::abs(guess - corner);
    return a <= b && a <= c ? left : b <= c ? up : corner;
}

// What a picture file holds, still packed.
struct PngParts {
    enum { Grey = 0, Rgb = 2, Palette = 3, GreyAlpha = 4, Rgba = 6 };
    uint32_t width = 0, height = 0;
    int colours = Grey;
    Bytes packed, palette, clear;  // clear: how opaque the palette's colours are

    size_t BytesPerPixel() const {  // none: no form that a picture may have
        switch (colours) {
        case Grey:
        case Palette: return 1;
        case GreyAlpha: return 2;
        case Rgb: return 3;
        case Rgba: return 4;
        default: return 0;
        }
    }
    void Colour(const std::byte* pixel, std::byte* rgba) const {
        rgba[3] = std::byte{255};
        switch (colours) {
        case Palette: {
            const size_t index = std::to_integer<size_t>(*pixel);
            if (index * 3 + 2 < palette.size()) std::copy_n(&palette[index * 3], 3, rgba);
            if (index < clear.size()) rgba[3] = clear[index];
            break;
        }
        case GreyAlpha: rgba[3] = pixel[1]; [[fallthrough]];
        case Grey: std::fill_n(rgba, 3, pixel[0]); break;
        default: std::copy_n(pixel, colours == Rgba ? 4 : 3, rgba);
        }
    }
};

std::optional<PngParts> Take(std::span<const std::byte> png) {
    if (png.size() < 8 || std::memcmp(png.data(), Signature, 8) != 0) return {};
    PngParts parts;
    for (size_t at = 8; at + 12 <= png.size();) {
        const uint32_t size = Take32(&png[at]);
        if (size > png.size() - at - 12) return {};
        const std::byte* body = &png[at + 8];
        const std::string_view kind(reinterpret_cast<const char*>(&png[at + 4]), 4);
        if (kind == "IHDR") {
            if (size < 13) return {};
            parts.width = Take32(body);
            parts.height = Take32(body + 4);
            parts.colours = std::to_integer<int>(body[9]);
            const bool plain = body[8] == std::byte{8} && body[12] == std::byte{0};  // 8 bits, one line after another
            if (!plain || !parts.width || !parts.height || parts.width > MostPicturePixels / parts.height) return {};
        } else if (kind == "IDAT") {
            parts.packed.insert(parts.packed.end(), body, body + size);
        } else if (kind == "PLTE") {
            parts.palette.assign(body, body + size);
        } else if (kind == "tRNS") {
            parts.clear.assign(body, body + size);
        }
        at += size + 12;
    }
    return parts;
}

// Each byte was written as its difference from what its neighbours foretell.
void Unfilter(int filter, std::span<std::byte> line, const std::byte* above, size_t bytesPerPixel) {
    for (size_t x = 0; x < line.size(); ++x) {
        const bool first = x < bytesPerPixel;
        const int left = first ? 0 : std::to_integer<int>(line[x - bytesPerPixel]), up = std::to_integer<int>(above[x]),
                  corner = first ? 0 : std::to_integer<int>(above[x - bytesPerPixel]);
        const int add = filter == 1   ? left
                        : filter == 2 ? up
                        : filter == 3 ? (left + up) / 2
                        : filter == 4 ? Nearest(left, up, corner)
                                      : 0;
        line[x] = static_cast<std::byte>(std::to_integer<int>(line[x]) + add);
    }
}

}  // namespace

Texture::Texture(int width, int height)
    : width(width), height(height), rgba(static_cast<size_t>(width) * static_cast<size_t>(height) * 4) {}

std::shared_ptr<Texture> Texture::Read(Rect r) const {
    const int left = ToInt(r.x), top = ToInt(r.y);
    auto part = std::make_shared<Texture>(std::max(ToInt(r.width), 0), std::max(ToInt(r.height), 0));
    for (int y = 0; y < part->height; ++y)
        for (int x = 0; x < part->width; ++x)
            if (left + x >= 0 && left + x < width && top + y >= 0 && top + y < height)
                std::memcpy(&part->rgba[static_cast<size_t>(y * part->width + x) * 4],
                            &rgba[static_cast<size_t>((top + y) * width + left + x) * 4], 4);
    return part;
}

Bytes Texture::Png() const {
    const size_t row = static_cast<size_t>(width) * 4;
    Bytes raw, packed;
    raw.reserve((row + 1) * static_cast<size_t>(height));
    for (size_t y = 0; y < static_cast<size_t>(height); ++y) {
        raw.push_back(std::byte{1});  // each byte as its difference from the pixel before
        for (size_t x = 0; x < row; ++x) {
            const int before = x < 4 ? 0 : std::to_integer<int>(rgba[y * row + x - 4]);
            raw.push_back(static_cast<std::byte>(std::to_integer<int>(rgba[y * row + x]) - before));
        }
    }
    uLongf size = compressBound(static_cast<uLong>(raw.size()));
    packed.resize(size);
    compress2(reinterpret_cast<Bytef*>(packed.data()), &size, reinterpret_cast<const Bytef*>(raw.data()),
              static_cast<uLong>(raw.size()), 6);
    packed.resize(size);

    Bytes png, head;
    for (unsigned char c : Signature) png.push_back(static_cast<std::byte>(c));
    Append32(head, static_cast<uint32_t>(width));
    Append32(head, static_cast<uint32_t>(height));
    for (int value : {8, 6, 0, 0, 0}) head.push_back(static_cast<std::byte>(value));  // 8 bits, RGBA
    AppendChunk(png, "IHDR", head);
    AppendChunk(png, "IDAT", packed);
    AppendChunk(png, "IEND", {});
    return png;
}

std::shared_ptr<Texture> Texture::FromPng(std::span<const std::byte> png) {
    const std::optional<PngParts> parts = Take(png);
    if (!parts) return nullptr;
    const size_t bytes = parts->BytesPerPixel(), row = parts->width * bytes;
    if (!row) return nullptr;
    Bytes raw((row + 1) * parts->height);
    uLongf length = static_cast<uLongf>(raw.size());
    if (uncompress(reinterpret_cast<Bytef*>(raw.data()), &length, reinterpret_cast<const Bytef*>(parts->packed.data()),
                   static_cast<uLong>(parts->packed.size())) != Z_OK ||
        length != raw.size())
        return nullptr;

    auto texture = std::make_shared<Texture>(static_cast<int>(parts->width), static_cast<int>(parts->height));
    const Bytes nothing(row);
    const std::byte* above = nothing.data();
    for (size_t y = 0; y < parts->height; ++y) {
        std::byte* line = &raw[y * (row + 1) + 1];
        Unfilter(std::to_integer<int>(line[-1]), {line, row}, above, bytes);
        for (size_t x = 0; x < parts->width; ++x)
            parts->Colour(line + x * bytes, &texture->rgba[(y * parts->width + x) * 4]);
        above = line;
    }
    return texture;
}

std::shared_ptr<const Texture> Texture::FromContent(std::string_view path) {
    const std::string name(path);
    const Content& content = Runtime::Current().GetContent();
    return content.Share<Texture>(name, [&]() -> std::shared_ptr<const Texture> {
        auto bytes = content.Read(name);
        if (const std::string picture = Replace(Split(path, '/').back(), ".png", "");
            !bytes && ThePictures().Has(picture)) {
            auto named = std::make_shared<Texture>();
            named->name = picture;
            return named;
        }
        auto texture = bytes ? FromPng(*bytes) : nullptr;
        if (texture) texture->name = name;
        else LogOnce(Level::Warning, "No picture \"" + name + "\"");
        return texture;
    });
}

}  // namespace engine
