#pragma once
// Draws short texts into textures, one a frame, in the order asked for. KXGlobalKXT::m_iDynamicTextCount tells how many
// are still to come.
#include <deque>

#include "Script/Game.h"
#include "engine/render/Fonts.h"
#include "engine/render/Texture.h"
#include "engine/scene/Component.h"

struct MakeTextureInfo {
    using Done = Callback<SceneObject*, std::shared_ptr<Texture>>;
    std::string m_strMessage;
    Ref<SceneObject> m_pObject;  // whom it is for; handed back
    Done m_pCallback;
    Vec4 m_rgba;  // the colour; in the last part 0 no outline, 1 an orange one, else a white one
};

class KXDynamicText : public Component {
public:
    static constexpr int m_Width = 512, m_height = 64;

    void DrawTextToTexture(std::string_view message, SceneObject* object, MakeTextureInfo::Done callback, Vec4 rgba);
    void DrawTextToSavePng(std::string_view message, std::string_view fileName);
    static void SaveTextureToPng(std::string_view fileName, const Texture* texture);
    static std::shared_ptr<Texture> GetTexture(const MakeTextureInfo& info);
    static void Paint(Texture& texture, const Fonts::Picture& picture, int left, int top, Color color);

    void OnFrame() override;
    void OnDestroy() override;
    FIELDS()

private:
    std::deque<MakeTextureInfo> m_pMakeList;
};
