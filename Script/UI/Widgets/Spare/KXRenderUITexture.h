#pragma once
// Turns the texts of labels into textures, one request after the other.
#include "Script/Data/Texts/Spare/KXDynamicText.h"
#include "Script/Framework/MonoSingleton.h"

namespace engine {
class Label;
}  // namespace engine

class KXRenderUITexture : public MonoSingleton<KXRenderUITexture> {
public:
    FIELDS()

    static void MakeInstance();  // Instance() never makes one
    // The texture is as wide as the label and a little higher. The callback gets the label's object with it.
    void GetRenderTexture(const Label& originLabel, MakeTextureInfo::Done callback);

    void OnInitialize() override { SetDontDestroy(); }
    void OnFrame() override;

private:
    static std::shared_ptr<Texture> Render(const Label& label);

    std::deque<MakeTextureInfo> m_pMakeList;
};

extern template class MonoSingleton<KXRenderUITexture>;
