#include "engine/render/Pictures.h"

#include "engine/base/Clock.h"
#include "engine/render/Display.h"

namespace engine {
namespace {

constexpr int PageSize = 1024;
constexpr int LargestDoubled = 400;                       // pixels; larger pictures are painted at their own size
constexpr int64_t MostPixels = 24 * PageSize * PageSize;  // of all pages: 96 MB
constexpr double PaintingPerFrame = 0.003;                // seconds
constexpr int LeastFlat = 6, LeastSolids = 2;             // pictures a frame, however long they take

// Where a cell still looks sharp: its size on the screen over the size that it was painted for.
constexpr float LeastZoom = 0.75f, MostZoom = 1.15f, MostStretch = 0.02f;

PictureSource::Maker& RegisteredMaker() {
    static PictureSource::Maker make = nullptr;  // written only before main
    return make;
}

Rect Fitted(Rect r, float aspect) {
    if (aspect <= 0) return r;
    const float width = std::min(r.width, r.height * aspect), height = width / aspect;
    return {r.Center().x - width / 2, r.Center().y - height / 2, width, height};
}

float Ratio(int a, int b) { return static_cast<float>(a) / static_cast<float>(b); }

}  // namespace

bool PictureSource::Register(Maker make) {
    RegisteredMaker() = make;
    return true;
}

// ---- Offscreen

void Offscreen::Paint(Canvas& canvas, int width, int height, Edges edges, const std::function<void()>& paint) {
    Display& display = TheDisplay();
    if (m_generation != display.Generation() || m_width != width || m_height != height || m_edges != edges) {
        canvas.End();  // making a target redirects what the device draws
        Free();
        m_target = display.GetDevice().MakeTarget(width, height, edges == Edges::Smooth);
        m_generation = display.Generation();
        m_width = width;
        m_height = height;
        m_edges = edges;
    }
    canvas.PaintAside(m_target, width, height, paint);
}

void Offscreen::Show(Canvas& canvas, Rect r, const PaintedStyle& style) const {
    canvas.Painted(TheDevice().TextureOf(m_target), r, {0, 0, 1, 1}, style);
}

void Offscreen::CopyTo(uint32_t texture, int x, int y) const { TheDevice().Copy(m_target, texture, x, y); }

void Offscreen::Free() {
    if (m_target && m_generation == TheDisplay().Generation()) TheDevice().FreeTarget(m_target);
    *this = {};
}

// ---- Pictures

Pictures& ThePictures() { return Runtime::Current().Service<Pictures>(); }

Pictures::Pictures() : m_source(RegisteredMaker() ? RegisteredMaker()() : nullptr) {}
Pictures::~Pictures() = default;

void Pictures::Draw(Canvas& canvas, const std::string& name, Rect r, PaintedStyle style) {
    if (!m_source) return;
    BeginFrame();
    const auto [entry, isNew] = m_known.try_emplace(name);
    Known& known = entry->second;
    if (isNew) known.form = m_source->FormOf(name);
    r = Fitted(r, known.form.aspect);
    const Size shown{ToInt(r.width * canvas.Zoom() + 0.5f), ToInt(r.height * canvas.Zoom() + 0.5f)};
    const Cell* cell = shown.width > 0 && shown.height > 0 ? CellFor(canvas, name, known, shown) : nullptr;
    if (!cell) return;

    Page& page = *cell->page;
    page.usedInFrame = m_frame;
    const float inset = cell->size == page.size ? 0 : 0.5f;  // pixels; keeps the neighbours from bleeding in
    const Vec2 whole{static_cast<float>(page.size.width), static_cast<float>(page.size.height)};
    const Rect part{(static_cast<float>(cell->x) + inset) / whole.x, (static_cast<float>(cell->y) + inset) / whole.y,
                    (static_cast<float>(cell->size.width) - 2 * inset) / whole.x,
                    (static_cast<float>(cell->size.height) - 2 * inset) / whole.y};
    if (known.form.round) style.radius = r.height / 2;
    canvas.Painted(page.texture, r, part, style);
}

void Pictures::BeginFrame() {
    const uint32_t before = std::exchange(m_generation, TheDisplay().Generation());
    if (before != m_generation) {  // the pages went with their device
        m_known.clear();
        m_pages.clear();
    }
    const int64_t last = std::exchange(m_frame, Time().Frame());
    if (last == m_frame) return;
    m_spent = 0;
    m_flatInFrame = m_solidsInFrame = 0;
    m_behind = std::exchange(m_waiting, false);
}

const Pictures::Cell* Pictures::CellFor(Canvas& canvas, const std::string& name, Known& known, Size shown) {
    const Cell* largest = nullptr;
    for (const Cell& cell : known.cells) {
        const float zoom = Ratio(shown.height, cell.shown.height);
        const float stretch = known.form.aspect > 0 ? 0 : Abs(Ratio(shown.width, cell.shown.width) / zoom - 1);
        if (zoom >= LeastZoom && zoom <= MostZoom && stretch <= MostStretch) return &cell;
        if (!largest || cell.size.height > largest->size.height) largest = &cell;
    }
    // While a picture grows or shrinks, an existing cell stands in; a new one is painted once the size has settled.
    const bool settled = !largest || (known.missed == shown && known.missedInFrame < m_frame);
    if (known.missedInFrame < m_frame) {
        known.missed = shown;
        known.missedInFrame = m_frame;
    }
    int& painted = known.form.solids ? m_solidsInFrame : m_flatInFrame;
    // A screen's first frame has no time for solids: the first of them has the device compile its programs.
    const int least = !known.form.solids ? LeastFlat : m_behind ? LeastSolids : 0;
    const bool spent = m_spent > PaintingPerFrame && painted >= least;
    if (!TheDisplay().keepSmooth && (!settled || spent)) {
        m_waiting = true;
        return largest;
    }
    ++painted;
    const Cell cell = Paint(canvas, name, known.form, shown);
    return &known.cells.emplace_back(cell);
}

// Small pictures are painted at twice their size, so that they stay sharp between pixels. Solids are multisampled.
Pictures::Cell Pictures::Paint(Canvas& canvas, const std::string& name, const PictureSource::Form& form, Size shown) {
    const double start = Clock::Real();
    const bool doubled = std::max(shown.width, shown.height) <= LargestDoubled;
    const Size size = doubled ? Size{2 * shown.width, 2 * shown.height} : shown;
    const auto edges = form.solids ? Offscreen::Edges::Smooth : Offscreen::Edges::Plain;
    m_scratch.Paint(canvas, size.width, size.height, edges, [&] { m_source->Paint(name, canvas); });
    Cell cell = Reserve(size);
    cell.shown = shown;
    m_scratch.CopyTo(cell.page->texture, cell.x, cell.y);
    if (!doubled) m_scratch.Free();
    ++m_painted;
    m_spent += Clock::Real() - start;
    return cell;
}

Pictures::Cell Pictures::Reserve(Size size) {
    if (std::max(size.width, size.height) > PageSize / 2) return {&AddPage(size), 0, 0, size, {}};
    const auto shared = std::find_if(m_pages.rbegin(), m_pages.rend(), [](auto& p) { return p->shelfHeight > 0; });
    Page* page = shared == m_pages.rend() ? nullptr : shared->get();
    if (page && page->shelfX + size.width > PageSize) {
        page->shelfX = 0;
        page->shelfY += std::exchange(page->shelfHeight, size.height);
    }
    if (!page || page->shelfY + size.height > PageSize) page = &AddPage({PageSize, PageSize});
    const Cell cell{page, page->shelfX, page->shelfY, size, {}};
    page->shelfX += size.width;
    page->shelfHeight = std::max(page->shelfHeight, size.height);
    return cell;
}

Pictures::Page& Pictures::AddPage(Size size) {
    const auto pixelsWithNewPage = [&] {
        int64_t sum = int64_t{size.width} * size.height;
        for (const auto& page : m_pages) sum += int64_t{page->size.width} * page->size.height;
        return sum;
    };
    while (!m_pages.empty() && pixelsWithNewPage() > MostPixels) DropOldestPage();
    Page& page = *m_pages.emplace_back(std::make_unique<Page>());
    page.texture = TheDevice().MakeTexture(size.width, size.height, nullptr);
    page.size = size;
    return page;
}

// What is still shown of it is painted again.
void Pictures::DropOldestPage() {
    const auto oldest = std::min_element(m_pages.begin(), m_pages.end(),
                                         [](auto& a, auto& b) { return a->usedInFrame < b->usedInFrame; });
    for (auto& [name, known] : m_known)
        std::erase_if(known.cells, [&](const Cell& cell) { return cell.page == oldest->get(); });
    TheDevice().FreeTexture((*oldest)->texture);
    m_pages.erase(oldest);
}

}  // namespace engine
