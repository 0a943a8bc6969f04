#include "Script/Look/Studio.h"

#include "engine/render/Display.h"
#include "engine/render/Theme.h"

namespace {

constexpr float BallRadius = 0.078f;  // metres, in a toy's hand
constexpr float SmallToy = 200;       // pixels of the frame's height below which a coarser mesh serves

// Shots and props are written as the viewer sees them, x to his right. The world is left-handed, so x is mirrored.
const Matrix FromViewer = Matrix::Of({}, {}, {-1, 1, 1});

struct Shot {
    Vec3 at{0, 1, 10}, looksAt{0, 1, 0}, light = Axis::Up;
    float degrees = 20;
};
using Shots = std::unordered_map<std::string, Shot>;

Shot ShotNamed(std::string_view name) {
    const Content& content = Runtime::Current().GetContent();
    const auto shots = content.Share<Shots>("Look/Shots", [&] {
        auto read = std::make_shared<Shots>();
        for (const Sheet::Row& row : Sheet(content, "Look/Shots.tsv"))
            (*read)[std::string(row.Text("Shot"))] = {
                FromViewer.Point(row.Place("At")), FromViewer.Point(row.Place("LooksAt")),
                FromViewer.Way(row.Place("Light")).Normalized(), row.Number("Degrees")};
        return read;
    });
    const auto shot = shots->find(std::string(name));
    if (shot != shots->end()) return shot->second;
    LogOnce(Level::Error, Format("Shots.tsv has no \"{0}\"", name));
    return {};
}

// From a picture of the frame alone to the picture of the whole canvas.
Matrix IntoFrame(Rect frame, const Canvas& canvas) {
    const Vec2 middle = frame.Center();
    return Matrix::Of({2 * middle.x / canvas.Width() - 1, 1 - 2 * middle.y / Canvas::Height, 0}, {},
                      {frame.width / canvas.Width(), frame.height / Canvas::Height, 1});
}

}  // namespace

Studio& TheStudio() { return Runtime::Current().Service<Studio>(); }

void Studio::Film(const Take& take, const Toy& toy) {
    Begin(take);
    const float detail = take.frame.height * take.canvas.PixelsPerUnit() < 2 * SmallToy ? 0.7f : 1;
    const FigurePainter::Placement placement(toy.place, toy.skeleton);
    m_painter.DrawBody(toy.look, detail, placement);
    m_painter.DrawSigns(toy.look, detail, placement);
    if (!toy.holdsBall) return;
    Mesher ball;
    ball.flatness = 0.5f;
    AddProp(ball, {"Baseball", "", {}},
            toy.place * Matrix::Of(toy.skeleton.ball, Quat::Euler(29, 29, -29), Vec3{1, 1, 1} * BallRadius));
    Draw(ball.mesh);
}

void Studio::Film(const Take& take, const PropOrder& prop, float turnDegrees) {
    Begin(take);
    Mesher mesher;
    mesher.edge = 0.2f;
    AddProp(mesher, prop, FromViewer * Matrix::Of({}, Quat::Around(Axis::Up, turnDegrees)));
    Draw(mesher.mesh);
}

void Studio::Film(const Take& take, const ParkModelOrder& park) {
    Begin(take);
    const ParkModel model = MakeParkModel(park, FromViewer);
    Draw(model.ground);
    DeviceMesh standing;
    standing.Make(TheDevice(), model.standing);
    m_painter.DrawShadowOverAll(standing, AsVec(ColorOf("Model.Shadow")));
    m_painter.DrawSolids(standing, FigurePainter::Placement());
    standing.Free(TheDevice());
}

void Studio::Begin(const Take& take) {
    const Shot shot = ShotNamed(take.shot);
    const float away = Distance(shot.at, shot.looksAt);
    const Matrix film = IntoFrame(take.frame, take.canvas) *
                        Matrix::Perspective(shot.degrees, take.frame.width / take.frame.height, away / 2, away * 2) *
                        Matrix::View(shot.at, Quat::Look(shot.looksAt - shot.at));
    Lighting lighting{film, shot.at, shot.light, HourLight(eDayTime::Day)};
    if (take.silhouette) {  // a haze that covers everything
        lighting.hour.haze = AsVec(*take.silhouette);
        lighting.hazeReach = {0, 1, 1};
    }
    take.canvas.BeginSolids();
    m_painter.Begin(lighting);
    m_painter.MakeRoomForSigns();
}

void Studio::Draw(const Mesh& mesh) {
    DeviceMesh onDevice;
    onDevice.Make(TheDevice(), mesh);
    m_painter.DrawSolids(onDevice, FigurePainter::Placement());
    onDevice.Free(TheDevice());
}
