#include "Script/Data/Texts/Spare/KXDynamicText.h"

#include "Script/Data/Options/KXGlobalKXT.h"
#include "Script/Framework/Single.h"
#include "engine/render/Fonts.h"

DESCRIBE(KXDynamicText)

void KXDynamicText::DrawTextToTexture(std::string_view strMessage, SceneObject* pObject,
                                      MakeTextureInfo::Done pCallback, Vec4 rgba) {
    if (!pCallback) {
        LogError("다이나믹 텍스트를 텍스쳐로 생성하려면 만들어진 텍스쳐를 받을 콜백함수가 필요합니다.!!");
        return;
    }
    m_pMakeList.push_back({std::string(strMessage), pObject, std::move(pCallback), rgba});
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

void KXDynamicText::Paint(Texture& texture, const Fonts::Picture& picture, int iLeft, int iTop, Color color) {
    for (int y = 0; y < picture.height; ++y)
        for (int x = 0; x < picture.width; ++x) {
            const int iX = iLeft + x, iY = iTop + y;
            if (iX < 0 || iX >= texture.width || iY < 0 || iY >= texture.height) continue;
            const float fCover = static_cast<float>(picture.cover[static_cast<size_t>(y * picture.width + x)]) / 255;
            if (fCover <= 0) continue;
            std::byte* pPixel = &texture.rgba[static_cast<size_t>(iY * texture.width + iX) * 4];
            auto Blend = [&](int i, float fTo) {
                pPixel[i] = static_cast<std::byte>(
                    ToInt(Mix(static_cast<float>(std::to_integer<int>(pPixel[i])), fTo * 255, fCover) + 0.5f));
            };
            Blend(0, color.r);
            Blend(1, color.g);
            Blend(2, color.b);
            Blend(3, 1);
        }
}

std::shared_ptr<Texture> KXDynamicText::GetTexture(const MakeTextureInfo& info) {
    auto pTexture = std::make_shared<Texture>(m_Width, m_height);
    pTexture->name = info.m_strMessage;
    constexpr float Largest = 44, Room = m_Width - 16;
    constexpr int Outline = 3;  // all in pixels
    const float fWide = TheFonts().Width(info.m_strMessage, Face::Display, Largest);
    const int iSize = ToInt(fWide > Room ? Largest * Room / fWide : Largest);

    auto Draw = [&](int iOutline, Color color) {
        const Fonts::Picture picture = TheFonts().Draw(info.m_strMessage, Face::Display, iSize, iOutline);
        const float fMiddle =
            (m_height + TheFonts().CapHeight(Face::Display, static_cast<float>(iSize))) / 2;  // the baseline
        Paint(*pTexture, picture, (m_Width - picture.width) / 2, ToInt(fMiddle - picture.baseline), color);
    };
    const float fEffect = info.m_rgba.w;
    if (fEffect != 0) Draw(Outline, fEffect == 1 ? Color{240 / 255.0f, 90 / 255.0f, 40 / 255.0f} : Color{});
    Draw(0, {info.m_rgba.x, info.m_rgba.y, info.m_rgba.z});
    return pTexture;
}

void KXDynamicText::SaveTextureToPng(std::string_view strFileName, const Texture* pTexture) {
    if (pTexture) WriteFile(std::string(strFileName) + ".png", pTexture->Png());
}
void KXDynamicText::DrawTextToSavePng(std::string_view strMessage, std::string_view strFileName) {
    auto Save = [strName = std::string(strFileName)](SceneObject*, std::shared_ptr<Texture> pTexture) {
        SaveTextureToPng(strName, pTexture.get());
    };
    DrawTextToTexture(strMessage, nullptr, {this, "Save", Save}, {1, 1, 1, 1});
}
