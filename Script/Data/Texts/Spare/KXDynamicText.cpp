#include "Script/Data/Texts/Spare/KXDynamicText.h"

#include "Script/Data/Options/KXGlobalKXT.h"
#include "Script/Framework/Single.h"
#include "engine/render/Fonts.h"

DESCRIBE(KXDynamicText)

void KXDynamicText::DrawTextToTexture(std::string_view message, SceneObject* object, MakeTextureInfo::Done callback,
                                      Vec4 rgba) {
    if (!callback) {
        LogError("다이나믹 텍스트를 텍스쳐로 생성하려면 만들어진 텍스쳐를 받을 콜백함수가 필요합니다.!!");
        return;
    }
    m_pMakeList.push_back({std::string(message), object, std::move(callback), rgba});
    ++Single::Global()->m_iDynamicTextCount;
}

void KXDynamicText::OnFrame() {
    if (m_pMakeList.empty()) return;
    const MakeTextureInfo info = std::move(m_pMakeList.front());
    m_pMakeList.pop_front();
    --Single::Global()->m_iDynamicTextCount;
    if (info.m_pCallback) info.m_pCallback(info.m_pObject.Get(), GetTexture(info));
}
void KXDynamicText::OnDestroy() { Single::Global()->m_iDynamicTextCount -= static_cast<int>(m_pMakeList.size()); }

// ---- drawing

void KXDynamicText::Paint(Texture& texture, const Fonts::Picture& picture, int left, int top, Color color) {
    for (int y = 0; y < picture.height; ++y)
        for (int x = 0; x < picture.width; ++x) {
            const int column = left + x, row = top + y;
            if (column < 0 || column >= texture.width || row < 0 || row >= texture.height) continue;
            const float cover = static_cast<float>(picture.cover[static_cast<size_t>(y * picture.width + x)]) / 255;
            if (cover <= 0) continue;
            std::byte* pixel = &texture.rgba[static_cast<size_t>(row * texture.width + column) * 4];
            auto Blend = [&](int i, float to) {
                pixel[i] = static_cast<std::byte>(
                    ToInt(Mix(static_cast<float>(std::to_integer<int>(pixel[i])), to * 255, cover) + 0.5f));
            };
            Blend(0, color.r);
            Blend(1, color.g);
            Blend(2, color.b);
            Blend(3, 1);
        }
}

std::shared_ptr<Texture> KXDynamicText::GetTexture(const MakeTextureInfo& info) {
    auto texture = std::make_shared<Texture>(m_Width, m_height);
    texture->name = info.m_strMessage;
    constexpr float Largest = 44, Room = m_Width - 16;
    constexpr int Outline = 3;  // all in pixels
    const float width = TheFonts().Width(info.m_strMessage, Face::Display, Largest);
    const int size = ToInt(width > Room ? Largest * Room / width : Largest);

    auto Draw = [&](int outline, Color color) {
        const Fonts::Picture picture = TheFonts().Draw(info.m_strMessage, Face::Display, size, outline);
        const float baseline = (m_height + TheFonts().CapHeight(Face::Display, static_cast<float>(size))) / 2;
        Paint(*texture, picture, (m_Width - picture.width) / 2, ToInt(baseline - picture.baseline), color);
    };
    const float effectKind = info.m_rgba.w;
    if (effectKind != 0) Draw(Outline, effectKind == 1 ? Color{240 / 255.0f, 90 / 255.0f, 40 / 255.0f} : Color{});
    Draw(0, {info.m_rgba.x, info.m_rgba.y, info.m_rgba.z});
    return texture;
}

void KXDynamicText::SaveTextureToPng(std::string_view fileName, const Texture* texture) {
    if (texture) WriteFile(std::string(fileName) + ".png", texture->Png());
}
void KXDynamicText::DrawTextToSavePng(std::string_view message, std::string_view fileName) {
    auto Save = [name = std::string(fileName)](SceneObject*, std::shared_ptr<Texture> texture) {
        SaveTextureToPng(name, texture.get());
    };
    DrawTextToTexture(message, nullptr, {this, "Save", Save}, {1, 1, 1, 1});
}
