#pragma once
// Pictures on the screens. A sprite is drawn from layers of plain shapes and icons, so that it is sharp at every size.
#include "engine/ui/Widget.h"

namespace engine {

struct Texture;

// One shape of a sprite, drawn over the one before. In content: Fill 18 6 SunLip; Fill 18 0 Sun; Gear 9 0 Ink
struct SpriteLayer : Record {
    std::string shape;            // one of the table in Sprite.cpp, the name of an icon, or the path of a picture
    float radius = 0;             // of its corners; of icons, pictures and seams: the border around
    float down = 0;               // offset
    Color color;                  // multiplied with the widget's; a number after it is its alpha
    float size = 0;               // Fill: inset; Frame: the line's width; Shadow: the blur; Awning: a stripe's width
    std::optional<Color> second;  // Fill: the colour at the bottom of a gradient; Awning: of every other stripe
    FIELDS(shape, radius, down, color, size, second)
    bool Exists() const;  // whether its shape can be drawn
};
using SpriteLook = std::vector<SpriteLayer>;

struct Atlas : Record {
    OrderedMap<std::string, SpriteLook> sprites;
    FIELDS(sprites)
    bool Has(const std::string& sprite) const { return sprites.Has(sprite); }
};

NAMED_ENUM(FillDirection, ToRight = 0, ToLeft, ToTop, ToBottom)

// What sprites and textures share.
class BasicSprite : public Widget {
public:
    float fill = 1;  // the fraction that is drawn
    FillDirection fillDirection = FillDirection::ToRight;
    bool mirrorX = false, mirrorY = false;
    bool gradient = false;
    Color gradientTop, gradientBottom;
    float radius = 0;  // of the corners of a picture
    FIELDS_AFTER(Widget, fill, fillDirection, mirrorX, mirrorY, gradient, gradientTop, gradientBottom, radius)

    std::optional<Rect> Cut() const override;

protected:
    void DrawNamedPicture(Canvas& canvas, const std::string& name, Rect r) const;
};

class Sprite : public BasicSprite {
public:
    std::shared_ptr<Atlas> atlas;  // none: the game's own, "Kit"
    std::string sprite;            // of the atlas, else an icon or a picture; "None" draws nothing
    SpriteLook look;               // in place of the atlas
    FIELDS_AFTER(BasicSprite, atlas, sprite, look)

    const Atlas* GetAtlas();
    bool Blank() const override { return sprite == "None" && look.empty(); }
    // Without a look and a name it is a plain box.
    void Draw(Canvas& canvas, Rect r) override;
};

class TextureWidget : public BasicSprite {
public:
    std::shared_ptr<const Texture> texture;  // none draws nothing
    std::string picture;                     // a path of content or the name of a picture; taken when it is created
    FIELDS_AFTER(BasicSprite, picture)

    void OnCreate() override;
    void FitPicture() override;
    void Draw(Canvas& canvas, Rect r) override;
};

// Animates its object's sprite through the atlas entries whose names start with a prefix, in name order.
class FrameAnimation : public Control {
public:
    std::string prefix;
    int rate = 30;  // frames a second; 0 stands still
    bool loop = true;
    FIELDS_AFTER(Control, prefix, rate, loop)

    void Collect();  // looks up the frames again and continues from the first
    void Play();     // from the start
    void Stop() { m_playing = false; }
    bool Playing() const { return m_playing; }

    void OnEnable() override;
    void OnFrame() override;

private:
    void Show(int frame);
    std::vector<std::string> m_frames;
    int m_frame = 0;
    float m_passed = 0;
    bool m_playing = false;
};

}  // namespace engine
