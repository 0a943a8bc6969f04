#pragma once
// Flat drawing on top of the picture: shapes, text, icons and images, batched in the order of the calls.
// Units of a screen 720 high; x to the right, y down, from the upper left.
#include <functional>
#include <memory>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "engine/render/Device.h"
#include "engine/render/Fonts.h"
#include "engine/render/Texture.h"

namespace engine {

enum class Align : uint8_t { Left, Center, Right };
// What of a text stands at the given height: the middle of its capitals, their top or the baseline.
enum class Upright : uint8_t { Middle, Top, Baseline };

struct TextStyle {
    Face face = Face::Display;
    float size = 20;
    Color color;
    Align align = Align::Left;
    Upright upright = Upright::Middle;
    float fit = 0;      // width that it may take: shrinks by up to 15 %; 0: any
    float outline = 0;  // width, in `outlineColor`
    Color outlineColor;
    Vec2 shadow;  // hard, moved by this
    Color shadowColor;
    float cell = 0;  // width of one digit in parts of the size, for clocks and counters; 0: its own
    bool slanted = false;
    std::optional<Color> lower;  // the colour at the baseline; `color` is then that at the top of the capitals
};

struct RibbonPoint {
    Vec2 at;
    float half;  // of its width
    Color color;
};

// How a picture that was painted on the device is shown.
struct PaintedStyle {
    Color tint;
    float radius = 0;  // of its corners
    bool mirrorX = false, mirrorY = false;
};

class Canvas {
public:
    static constexpr float Height = 720;

    explicit Canvas(Device& device);
    ~Canvas();
    void Begin(int widthPixels, int heightPixels);
    void End();
    float Width() const { return m_width; }  // units across
    float PixelsPerUnit() const { return m_scale; }
    float Zoom() const;  // pixels per unit, with the scales that are pushed

    // Shapes.
    void Fill(Rect r, Color color) { FillRounded(r, 0, color); }
    void FillRounded(Rect r, float radius, Color color);
    void FillRounded(Rect r, float radius, Color top, Color bottom);
    void Frame(Rect r, float radius, float width, Color color);  // a line along the edge, half of it inside
    void SoftShadow(Rect r, float radius, float down, float blur, Color color);
    void Disc(Vec2 center, float radius, Color color);
    void Ring(Vec2 center, float radius, float width, Color color);
    // Degrees clockwise from the top.
    void Arc(Vec2 center, float radius, float width, float from, float to, Color color);
    void Polygon(std::span<const Vec2> outline, Color color);
    void Line(std::span<const Vec2> points, float width, Color color, bool closed = false);
    void Ribbon(std::span<const RibbonPoint> points);
    void Dots(Vec2 from, Vec2 to, float width, float step, Color color);

    // Pictures. Icons are drawings of Icons.tsv and Drawings.tsv, one colour each.
    static bool HasIcon(std::string_view name);
    void Icon(std::string_view name, Rect r, Color color);
    void Image(const std::shared_ptr<const Texture>& texture, Rect r, Color tint = {}, float radius = 0,
               Rect part = {0, 0, 1, 1});
    void Picture(uint32_t deviceTexture, Rect r, Color tint = {}, float radius = 0, Rect part = {0, 0, 1, 1});

    // Interrupts the drawing of the window: `paint` draws into the device's target, on a transparent ground.
    void PaintAside(uint32_t target, int widthPixels, int heightPixels, const std::function<void()>& paint);
    void BeginSolids();  // within `paint`: what the device draws next lies over all that was drawn so far
    void Painted(uint32_t deviceTexture, Rect r, Rect part, const PaintedStyle& style);  // shows such a picture

    // Text: one line. Wrap it with TheFonts() first. Answers the width it took.
    float Text(std::string_view text, Vec2 at, const TextStyle& style);
    static float Measure(std::string_view text, const TextStyle& style);

    // What is drawn until Pop is clipped, moved, turned, resized or faded.
    void PushClip(Rect r);  // upright, in the units of the whole screen
    void PushPlace(Vec2 move, float scale = 1, float degrees = 0, Vec2 pivot = {});
    void PushFade(float alpha);
    void SetGrey(float amount, float brightness);  // of the state pushed last; amount 0: in colour
    void Pop();

private:
    struct Vertex {
        float x, y, u, v;
        float localX, localY, halfX, halfY;  // of a rounded box; the local place of this corner in it
        float radius;
        float line;    // width of a line along the edge; 0: filled
        float sharp;   // the edge fades over 1 / sharp units
        float manner;  // 1: a soft edge; -1: a picture that was painted on the device
        uint8_t r, g, b, a;
        float grey;
    };
    struct State {
        float xx = 1, xy = 0, yx = 0, yy = 1;  // one unit to the right is (xx, xy) in pixels, one down (yx, yy)
        float dx = 0, dy = 0, fade = 1, grey = 0, brightness = 1;
        Rect clip;
        bool clipped = false;
    };
    struct Cell {  // in the atlas
        int x = 0, y = 0, width = 0, height = 0;
        float left = 0, baseline = 0;
    };
    struct Held {
        std::weak_ptr<const Texture> texture;
        uint32_t id;
    };

    Vec2 Place(Vec2 p) const;
    Vertex At(Vec2 p, Color color) const;
    void Box(Rect r, float radius, float line, float soft, Color top, Color bottom);
    void Quad(const Vec2 (&corners)[4], Rect part, uint32_t texture, Color color, float radius, Vec2 half);
    void Triangles(std::span<const Vertex> corners, std::span<const int> indices);
    void Use(uint32_t texture);
    void Flush();
    void SetSize(int widthPixels, int heightPixels);
    void ApplyClip();
    const Cell* Store(const std::string& key, int width, int height, const std::vector<uint8_t>& cover, float left,
                      float baseline);
    const Cell* TextCell(std::string_view text, Face face, int pixels, int outline);
    struct Ink {
        Color upper, lower;  // at `height` above the baseline, and on it
        float height = 1;
        float slant = 0;  // units to the right for each unit above the baseline
    };
    bool IsOwnSize(float unitsPerPixel) const;  // nearly: it is then drawn pixel by pixel
    void DrawCell(const Cell& cell, Vec2 at, float unitsPerPixel, const Ink& ink);

    Device& m_device;
    uint32_t m_shader, m_atlas, m_vertices, m_indices, m_texture = 0, m_target = 0;
    float m_width = 1280, m_scale = 1;
    int m_pixelsAcross = 0, m_pixelsDown = 0;
    std::vector<Vertex> m_batch;
    std::vector<uint32_t> m_order;
    std::vector<State> m_states;
    std::unordered_map<std::string, Cell> m_cells;
    int m_shelfX = 0, m_shelfY = 0, m_shelfHeight = 0;
    std::unordered_map<const Texture*, Held> m_images;
};

}  // namespace engine
