#include "Script/Look/PaintedSigns.h"

#include "engine/base/Log.h"
#include "engine/render/Fonts.h"
#include "engine/render/Texture.h"

namespace {
constexpr int SheetWidth = 2048, SignHeight = 128, LetterSize = 95, Gap = 8;  // pixels
}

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

SignPart PaintedSigns::Of(Device& device, const std::string& text, bool square) {
    for (const Sign& sign : m_signs)
        if (sign.text == text && sign.square == square) return sign.part;
    const Fonts::Picture letters = TheFonts().Draw(text, Face::Shout, LetterSize);
    const int width = square ? SignHeight : std::min(letters.width + Gap, SheetWidth);
    if (m_x + width > SheetWidth) {
        m_x = 0;
        m_y += SignHeight;
    }
    if (m_y + SignHeight > m_height) {
        LogOnce(Level::Warning, "No room for another painted sign");
        return {};
    }
    Texture cell(width, SignHeight);
    for (size_t i = 0; i < cell.rgba.size(); ++i) cell.rgba[i] = i % 4 < 3 ? std::byte{255} : std::byte{0};
    const float cap = TheFonts().CapHeight(Face::Shout, LetterSize);
    const int left = (width - letters.width) / 2, top = ToInt((SignHeight + cap) / 2 - letters.baseline);
    for (int y = std::max(-top, 0); y < letters.height && y + top < SignHeight; ++y)
        for (int x = std::max(-left, 0); x < letters.width && x + left < width; ++x)
            cell.rgba[static_cast<size_t>((y + top) * width + x + left) * 4 + 3] =
                std::byte{letters.cover[static_cast<size_t>(y * letters.width + x)]};
    device.WriteTexture(texture, m_x, m_y, width, SignHeight, cell.rgba.data());
    const float across = SheetWidth, down = static_cast<float>(m_height);
    const SignPart part{{static_cast<float>(m_x) / across, static_cast<float>(m_y) / down,
                         static_cast<float>(width) / across, SignHeight / down},
                        static_cast<float>(width) / SignHeight};
    m_signs.push_back({text, square, part});
    m_x += width;
    return part;
}
