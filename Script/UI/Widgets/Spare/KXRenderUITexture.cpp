/*
 * Queues requests for label textures and serves at most one a frame, which spreads the cost of
 * drawing. Render lays the label's text out again line by line and paints it into a new texture,
 * which goes to the request's callback together with the object.
 */
#include "Script/UI/Widgets/Spare/KXRenderUITexture.h"

#include "engine/render/Fonts.h"
#include "engine/ui/Label.h"
#include "engine/ui/MarkUp.h"

void KXRenderUITexture::MakeInstance() {
    if (IsNull()) Create("KXRenderUITexture")->Add<KXRenderUITexture>();
}

void KXRenderUITexture::GetRenderTexture(const Label& originLabel, MakeTextureInfo::Done callback) {
    m_pMakeList.push_back({{}, &originLabel.Object(), std::move(callback), {}});
}

void KXRenderUITexture::OnFrame() {
    if (m_pMakeList.empty()) return;
    // The request leaves the queue before its callback runs, so the callback may queue another.
    const MakeTextureInfo request = std::move(m_pMakeList.front());
    m_pMakeList.pop_front();
    // If the object or its label is gone by now, the request is dropped and its callback isn't
    // called.
    if (const Label* label = request.m_pObject ? request.m_pObject->Get<Label>() : nullptr)
        request.m_pCallback(request.m_pObject.Get(), Render(*label));
}

std::shared_ptr<Texture> KXRenderUITexture::Render(const Label& label) {
    constexpr int ExtraHeight = 5;  // pixels, for descenders
    auto texture = std::make_shared<Texture>(label.Width(), label.Height() + ExtraHeight);
    std::string text = label.markUp ? "" : label.Text();
    if (label.markUp)
        for (const TextSpan& span : ReadMarkUp(label.Text())) text += span.text;

    const auto face = static_cast<Face>(label.font);
    const float size = label.ShownSize(), width = static_cast<float>(label.Width());
    const Vec2 pivot = PartOf(label.pivot);
    // The pivot shares out the spare height: a text 40 high in a label of 100 with pivot 0.5
    // starts at 30.
    float top = (static_cast<float>(label.Height()) - label.TextSize().y) * (1 - pivot.y);
    for (const std::string& line : TheFonts().Wrap(text, face, size, width)) {
        const Fonts::Picture picture = TheFonts().Draw(line, face, ToInt(size));
        const float left = (width - TheFonts().Width(line, face, size)) * pivot.x - picture.left;
        // Centres the capitals in the line: at size 20 with capitals 14 high the baseline is 17
        // below the top, leaving 3 above and below.
        const float baseline = top + (size + TheFonts().CapHeight(face, size)) / 2;
        KXDynamicText::Paint(*texture, picture, ToInt(left), ToInt(baseline - picture.baseline), label.color);
        top += size * Label::LineStep;
    }
    return texture;
}

DESCRIBE(KXRenderUITexture)
template class MonoSingleton<KXRenderUITexture>;
