#include "engine/render/Theme.h"

#include "Script/Look/ParkPlan.h"

using namespace ParkPlan;

Matrix ParkPlan::BoardPlace(float degrees) {
    const float a = degrees * DegToRad;
    const Vec2 p = Off(a, FenceAt(a) + 13);
    return Matrix::Of({p.x, 0, p.y}, Quat::Around(Axis::Up, 180 + degrees));
}

Vec3 ParkPlan::OnBoard(float x, float y, float front) {
    constexpr float BoardMiddle = 14.6f, BoardFront = 0.75f;
    return {-(x / BoardGrid.x - 0.5f) * BoardWidth, BoardMiddle - (y / BoardGrid.y - 0.5f) * BoardHeight,
            BoardFront + front};
}

// Lamps along the board's top, and below it a ribbon whose panels differ in their stripes.
Mesh MakeMarquee(const StadiumPicture::Marquee& marquee, float boardDegrees) {
    constexpr int Lamps = 18, Chase = 3, Panels = 5;
    constexpr float LampHeight = 20.6f, LampSize = 0.36f, RibbonFoot = 7.2f, RibbonHeight = 1.6f, Front = 1.1f;
    const Matrix place = BoardPlace(boardDegrees);
    Mesher mesher;
    const auto add = [&](float left, float right, float low, float high, Color colour) {
        mesher.Add(
            Quad({left, low, Front}, {right, low, Front}, {right, high, Front}, {left, high, Front}, Axis::Forward),
            colour, place);
    };
    const auto across = [](float part) { return (part - 0.5f) * BoardWidth; };
    const Color lit = ColorOf("Sun"), dark = ColorOf("Board"), cream = ColorOf("AwningCream");
    for (int i = 0; i < Lamps; ++i) {
        const float x = across((static_cast<float>(i) + 0.5f) / Lamps);
        add(x - LampSize, x + LampSize, LampHeight - LampSize, LampHeight + LampSize,
            marquee.lamps == Chase || marquee.lamps == i % Chase ? lit : dark);
    }
    const float rolled = marquee.ribbon - std::floor(marquee.ribbon);
    const float edges[] = {RibbonFoot + RibbonHeight, RibbonFoot + RibbonHeight * rolled, RibbonFoot};
    for (int shown = 0; shown < 2; ++shown) {
        const int stripes = 7 + 4 * ((ToInt(marquee.ribbon) + shown) % Panels);
        const float wide = 1 / static_cast<float>(stripes);
        for (int i = 0; i < stripes; ++i)
            add(across(static_cast<float>(i) * wide), across(static_cast<float>(i + 1) * wide), edges[shown + 1],
                edges[shown], i % 2 ? cream : marquee.colour);
    }
    return std::move(mesher.mesh);
}

// Just in front of the outfield wall in that direction from home plate, facing the field.
static Matrix WallPlace(float degrees) {
    const float a = degrees * DegToRad;
    const Vec2 p = Off(a, FenceAt(a) - 0.4f),
               along = Off(a + 0.01f, FenceAt(a + 0.01f)) - Off(a - 0.01f, FenceAt(a - 0.01f));
    const Vec3 inwards = Vec3{along.y, 0, -along.x} * (along.y * p.x < along.x * p.y ? 1.0f : -1.0f);
    return Matrix::Of({p.x, 1.3f, p.y}, Quat::Look(inwards));
}

SignSheet MakeParkSigns(const StadiumPicture& picture, float boardDegrees,
                        const std::function<SignPart(const std::string&)>& signOf) {
    SignSheet sheet;
    const auto add = [&](const std::string& text, const Matrix& place, Vec3 at, float height, float most, Color c,
                         float flatness, float align) {
        if (text.empty()) return;
        const SignPart sign = signOf(text);
        float wide = height * sign.aspect;
        if (wide > most) {
            height *= most / wide;
            wide = most;
        }
        const Vec3 n = place.Way(Axis::Forward) * 127;
        const auto base = static_cast<uint32_t>(sheet.signs.size());
        for (int i = 0; i < 4; ++i) {  // x runs to the left for the reader
            const float across = i == 1 || i == 2 ? 1.0f : 0.0f, down = i > 1 ? 1.0f : 0.0f;
            sheet.signs.push_back({place.Point(at + Vec3{-(across - align) * wide, (0.5f - down) * height, 0}),
                                   {sign.part.x + sign.part.width * across, sign.part.y + sign.part.height * down},
                                   {static_cast<int8_t>(n.x), static_cast<int8_t>(n.y), static_cast<int8_t>(n.z), 0},
                                   {static_cast<uint8_t>(c.r * 255), static_cast<uint8_t>(c.g * 255),
                                    static_cast<uint8_t>(c.b * 255), static_cast<uint8_t>(flatness * 255)},
                                   0,
                                   {}});
        }
        sheet.indices.insert(sheet.indices.end(), {base, base + 1, base + 2, base, base + 2, base + 3});
    };
    const Color rail = ColorOf("Rail"), clock = ColorOf("Clock");
    for (const float degrees : {-40.0f, -21.0f, 21.0f, 40.0f})
        add(std::to_string(ToInt(FenceAt(degrees * DegToRad) + 0.5f)), WallPlace(degrees), {}, 2.1f, 4, rail, 0.8f,
            0.5f);
    for (const StadiumPicture::Billboard& billboard : picture.billboards)
        add(billboard.text, WallPlace(billboard.degrees), {}, 2.1f, 9, clock, 0.8f, 0.5f);
    const auto& scores = picture.scores;
    const Matrix board = BoardPlace(boardDegrees);
    const float unit = BoardHeight / BoardGrid.y, letters = 88 * unit;
    const size_t played = std::max(scores[0].innings.size(), scores[1].innings.size());
    const size_t skipped = played > BoardInnings ? played - BoardInnings : 0;  // long matches push the first ones out
    for (int i = 0; i < BoardInnings; ++i) {
        add(std::to_string(static_cast<size_t>(i) + skipped + 1), board,
            OnBoard(440 + static_cast<float>(i) * 90, 66, 0.1f), letters, 80 * unit, Mix(ColorOf("Board"), rail, 0.55f),
            0.75f, 0.5f);
    }
    for (size_t row = 0; row < scores.size(); ++row) {
        const float y = 170 + static_cast<float>(row) * 130;
        add(scores[row].name, board, OnBoard(34, y, 0.1f), letters, 350 * unit, rail, 0.75f, 0);
        const auto& innings = scores[row].innings;
        for (size_t i = skipped; i < innings.size(); ++i) {
            if (innings[i].empty()) continue;
            add(innings[i], board, OnBoard(440 + static_cast<float>(i - skipped) * 90, y, 0.1f), letters, 76 * unit,
                clock, 0.75f, 0.5f);
        }
    }
    return sheet;
}
