#include "Script/Look/SolidRow.h"

SolidRow::SolidRow(const Sheet::Row& row)
    : colour(row.Text("Colour")), solid(row.Text("Solid")), numbers(row.Numbers("Numbers")),
      place(Matrix::Of(row.Place("At"), Quat::Euler(row.Place("Turn")), row.Place("Scale", {1, 1, 1}))) {
    for (std::string_view fact : Split(row.Text("When"), ' '))
        if (!fact.empty() && fact != "always") when.emplace_back(fact);
}

bool SolidRow::Applies(const ToyFacts& facts) const {
    return std::all_of(when.begin(), when.end(), [&](std::string_view fact) {
        const bool negated = fact.starts_with('!');
        return (std::find(facts.begin(), facts.end(), fact.substr(negated ? 1 : 0)) != facts.end()) != negated;
    });
}

std::optional<Solid> SolidRow::MakeSolid(const Mesher& mesher) const {
    constexpr float CoarseDetail = 0.4f;  // below it, five segments are enough for anything
    const std::vector<float>& n = numbers;
    const auto segments = [&](size_t i, int least) {
        const int wanted = ToInt(n[i]);
        return mesher.Fine(wanted, std::min(wanted, mesher.detail < CoarseDetail ? 5 : least));
    };
    const auto is = [&](std::string_view name, size_t count) { return solid == name && n.size() >= count; };
    if (is("Lathe", 5)) return Lathe(ProfileOf(std::span(n).subspan(1)), segments(0, 6));
    if (is("Arc", 7)) return Lathe(ProfileOf(std::span(n).subspan(3)), segments(0, 5), n[1], n[2]);
    if (is("Pillow", 5)) return Pillow({n[0], n[1], n[2]}, n[3], segments(4, 8));
    if (is("Ball", 2)) return Ball(n[0], segments(1, 6));
    if (is("Limb", 4)) return Limb(n[0], n[1], n[2], segments(3, 5));
    if (is("Drum", 4)) return Drum(n[0], n[1], n[2], segments(3, 6));
    if (is("Box", 3)) return Box({n[0], n[1], n[2]});
    return std::nullopt;
}

std::vector<Vec2> ProfileOf(std::span<const float> numbers) {
    std::vector<Vec2> points;
    for (size_t i = 0; i + 1 < numbers.size(); i += 2) points.push_back({numbers[i], numbers[i + 1]});
    return points;
}

Color MixedColour(std::string_view text, const std::function<Color(std::string_view)>& named) {
    const auto numberAfter = [&](size_t at) { return static_cast<float>(ReadFloat(text.substr(at + 1)).value_or(0)); };
    if (const size_t slash = text.find('/'); slash != text.npos)
        return MixedColour(text.substr(0, slash), named).WithAlpha(numberAfter(slash));
    const size_t tilde = text.find('~'), colon = text.find(':');
    if (tilde == text.npos || colon == text.npos) return named(text);
    return Mix(named(text.substr(0, tilde)), named(text.substr(tilde + 1, colon - tilde - 1)), numberAfter(colon));
}
