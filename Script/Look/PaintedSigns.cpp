#include "Script/Look/PaintedSigns.h"

#include "engine/base/Log.h"
#include "engine/render/Drawing.h"
#include "engine/render/Fonts.h"
#include "engine/render/Texture.h"

namespace {

constexpr int SheetWidth = 2048, SignHeight = 128, LetterSize = 95, Gap = 8;  // pixels
constexpr int EmblemMargin = 13, EdgeWidth = 11;

struct Cover {  // how much of each pixel is painted
    int width = SignHeight;
    std::vector<uint8_t> pixels = std::vector<uint8_t>(static_cast<size_t>(width * SignHeight));
    uint8_t& At(int x, int y) { return pixels[static_cast<size_t>(y * width + x)]; }
};

Cover LettersOf(const std::string& text, bool square) {
    const Fonts::Picture letters = TheFonts().Draw(text, Face::Shout, LetterSize);
    Cover cover{square ? SignHeight : std::min(letters.width + Gap, SheetWidth)};
    const float cap = TheFonts().CapHeight(Face::Shout, LetterSize);
    const int left = (cover.width - letters.width) / 2, top = ToInt((SignHeight + cap) / 2 - letters.baseline);
    for (int y = std::max(-top, 0); y < letters.height && y + top < SignHeight; ++y)
        for (int x = std::max(-left, 0); x < letters.width && x + left < cover.width; ++x)
            cover.At(x + left, y + top) = letters.cover[static_cast<size_t>(y * letters.width + x)];
    return cover;
}

Cover EmblemOf(const std::string& name) {
    Cover cover;
    if (const Drawing* drawing = FindDrawing(name))
        cover.pixels = drawing->Draw(SignHeight - 2 * EmblemMargin, EmblemMargin);
    else LogOnce(Level::Error, "There is no drawing \"" + name + "\"");
    return cover;
}

// Everything within EdgeWidth of the shape: first the way to it along each row, then the nearest of the rows around.
Cover Grown(Cover shape) {
    constexpr uint8_t Half = 128;
    Cover ways = shape, grown = shape;
    const auto around = [](int at, int size, const auto& visit) {
        for (int i = std::max(at - EdgeWidth, 0); i <= std::min(at + EdgeWidth, size - 1); ++i)
            visit(i, std::abs(i - at));
    };
    for (int y = 0; y < SignHeight; ++y)
        for (int x = 0; x < shape.width; ++x) {
            int nearest = 2 * EdgeWidth;
            around(x, shape.width, [&](int i, int way) {
                if (shape.At(i, y) >= Half) nearest = std::min(nearest, way);
            });
            ways.At(x, y) = static_cast<uint8_t>(nearest);
        }
    for (int y = 0; y < SignHeight; ++y)
        for (int x = 0; x < shape.width; ++x) {
            int nearest = 4 * EdgeWidth * EdgeWidth;  // squared
            around(y, SignHeight,
                   [&](int i, int way) { nearest = std::min(nearest, way * way + ways.At(x, i) * ways.At(x, i)); });
            grown.At(x, y) = static_cast<uint8_t>(255 * Clamp01(EdgeWidth + 0.5f - Sqrt(static_cast<float>(nearest))));
        }
    return grown;
}

Cover CoverOf(const std::string& text, eSign form) {
    switch (form) {
    case eSign::Words: return LettersOf(text, false);
    case eSign::Letters: return LettersOf(text, true);
    case eSign::LettersEdge: return Grown(LettersOf(text, true));
    case eSign::Emblem: return EmblemOf(text);
    case eSign::EmblemEdge: return Grown(EmblemOf(text));
    }
    return {};
}

}  // namespace

PaintedSigns::PaintedSigns(int rows) : m_height(rows * SignHeight) {}

bool PaintedSigns::NearlyFull() const { return m_y + SignHeight >= m_height; }

void PaintedSigns::Clear() {
    m_signs.clear();
    m_x = m_y = 0;
}

void PaintedSigns::Make(Device& device) {
    Clear();
    const Texture empty(SheetWidth, m_height);
    texture = device.MakeTexture(empty.width, empty.height, empty.rgba.data(), true);
}

SignPart PaintedSigns::Of(Device& device, const std::string& text, eSign form) {
    for (const Sign& sign : m_signs)
        if (sign.text == text && sign.form == form) return sign.part;
    const Cover cover = CoverOf(text, form);
    if (m_x + cover.width > SheetWidth) {
        m_x = 0;
        m_y += SignHeight;
    }
    if (m_y + SignHeight > m_height) {
        LogOnce(Level::Warning, "No room for another painted sign");
        return {};
    }
    Texture cell(cover.width, SignHeight);
    for (size_t i = 0; i < cell.rgba.size(); ++i)
        cell.rgba[i] = i % 4 < 3 ? std::byte{255} : std::byte{cover.pixels[i / 4]};
    device.WriteTexture(texture, m_x, m_y, cover.width, SignHeight, cell.rgba.data());
    const float across = SheetWidth, down = static_cast<float>(m_height);
    const SignPart part{{static_cast<float>(m_x) / across, static_cast<float>(m_y) / down,
                         static_cast<float>(cover.width) / across, SignHeight / down},
                        static_cast<float>(cover.width) / SignHeight};
    m_signs.push_back({text, form, part});
    m_x += cover.width;
    return part;
}
