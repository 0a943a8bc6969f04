#pragma once
// Pictures that are not files: the game paints one from its name when it is first shown, and it is kept on the graphics
// device at the size it is shown in. Sprites and texture widgets find them by name.
#include <memory>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "engine/render/Canvas.h"

namespace engine {

// What the game knows about its pictures. It registers one class with PICTURE_SOURCE.
class PictureSource {
public:
    struct Form {
        float aspect = 0;     // width over height; 0: the picture fills a rectangle of any shape
        bool round = false;   // cut to a disc
        bool solids = false;  // has meshes, whose edges need smoothing
    };
    using Maker = std::unique_ptr<PictureSource> (*)();

    virtual ~PictureSource() = default;
    virtual bool Has(std::string_view name) const = 0;
    // Both also serve names that Has denies, with a stand-in.
    virtual Form FormOf(std::string_view name) const = 0;
    virtual void Paint(std::string_view name, Canvas& canvas) = 0;  // over the whole canvas

    static bool Register(Maker make);
};
#define PICTURE_SOURCE(Class)                                                                                          \
    static const bool registered##Class = ::engine::PictureSource::Register(                                           \
        []() -> std::unique_ptr<::engine::PictureSource> { return std::make_unique<Class>(); });

// A render target that is painted while the canvas draws the window. It follows changes of size and of the device.
class Offscreen {
public:
    enum class Edges { Plain, Smooth };  // Smooth: multisampled

    void Paint(Canvas& canvas, int width, int height, Edges edges, const std::function<void()>& paint);
    void Show(Canvas& canvas, Rect r, const PaintedStyle& style) const;
    void CopyTo(uint32_t texture, int x, int y) const;
    void Free();

private:
    uint32_t m_target = 0, m_generation = 0;
    int m_width = 0, m_height = 0;
    Edges m_edges = Edges::Plain;
};

class Pictures {
public:
    Pictures();
    ~Pictures();

    bool Has(std::string_view name) const { return m_source && m_source->Has(name); }
    // Draws the picture as large as fits into the rectangle. Missing ones are painted a few in each frame;
    // the others stay empty until a later frame.
    void Draw(Canvas& canvas, const std::string& name, Rect r, PaintedStyle style = {});
    int PaintedCount() const { return m_painted; }  // since the game began
    bool Waiting() const { return m_waiting; }      // the last frame left pictures to be painted later

private:
    struct Size {
        int width = 0, height = 0;
        bool operator==(const Size&) const = default;
    };
    struct Page {  // a texture that is filled shelf by shelf
        uint32_t texture = 0;
        Size size;
        int shelfX = 0, shelfY = 0, shelfHeight = 0;
        int64_t usedInFrame = 0;
    };
    struct Cell {
        Page* page = nullptr;
        int x = 0, y = 0;
        Size size, shown;  // pixels in the page, and on the screen when it was painted
    };
    struct Known {
        PictureSource::Form form;
        std::vector<Cell> cells;
        Size missed;  // a size that no cell served, and the last frame in which it was asked for
        int64_t missedInFrame = -1;
    };

    void BeginFrame();
    const Cell* CellFor(Canvas& canvas, const std::string& name, Known& known, Size shown);
    Cell Paint(Canvas& canvas, const std::string& name, const PictureSource::Form& form, Size shown);
    Cell Reserve(Size size);
    Page& AddPage(Size size);
    void DropOldestPage();

    std::unique_ptr<PictureSource> m_source;
    std::unordered_map<std::string, Known> m_known;
    std::vector<std::unique_ptr<Page>> m_pages;
    Offscreen m_scratch;
    uint32_t m_generation = 0;  // of the device that holds the pages
    int64_t m_frame = -1;
    double m_spent = 0;  // seconds of painting in this frame
    int m_painted = 0, m_flatInFrame = 0, m_solidsInFrame = 0;
    bool m_waiting = false;
    bool m_behind = false;  // pictures were left waiting in the last frame
};

Pictures& ThePictures();

}  // namespace engine
