#include "Script/Look/Props.h"

#include "engine/render/Theme.h"

namespace {

struct PropRow : SolidRow {
    using SolidRow::SolidRow;
    bool bothSides = false;
    int copies = 1;
    Matrix step;  // from one copy to the next, in the row's own space
};
using PropBook = std::unordered_map<std::string, std::vector<PropRow>>;

std::shared_ptr<const PropBook> ReadProps(const Content& content) {
    auto book = std::make_shared<PropBook>();
    for (const Sheet::Row& line : Sheet(content, "Look/Props.tsv")) {
        const std::string_view name = line.Text("Prop");
        PropRow row(line);
        row.bothSides = name.ends_with('*');
        if (std::vector<float> n = line.Numbers("Repeat"); !n.empty()) {
            n.resize(5);
            row.copies = ToInt(n[0]);
            row.step = Matrix::Of({n[1], n[2], n[3]}, Quat::Around(Axis::Up, n[4]));
        }
        (*book)[Replace(name, "*", "")].push_back(std::move(row));
    }
    return book;
}

}  // namespace

void AddProp(Mesher& mesher, const PropOrder& order, const Matrix& place) {
    const Content& content = Runtime::Current().GetContent();
    const auto book = content.Share<PropBook>("Look/Props", [&] { return ReadProps(content); });
    const auto rows = book->find(order.name);
    if (rows == book->end()) return LogOnce(Level::Error, "Props.tsv has no solid or prop \"" + order.name + "\"");

    for (const PropRow& row : rows->second) {
        if (!row.Applies(order.facts)) continue;
        const std::string colour = Replace(row.colour, "$", order.paint);
        const std::optional<Solid> solid = row.MakeSolid(mesher);
        for (const float side : {1.0f, -1.0f}) {
            Matrix copy = place * Matrix::Of({}, {}, {side, 1, 1}) * row.place;
            for (int i = 0; i < row.copies; ++i, copy = copy * row.step) {
                if (solid) mesher.Add(*solid, MixedColour(colour, ColorOf), copy);
                else AddProp(mesher, {row.solid, colour, order.facts}, copy);
            }
            if (!row.bothSides) break;
        }
    }
}
