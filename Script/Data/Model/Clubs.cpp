#include "Script/Data/Model/Clubs.h"

#include <stdexcept>

namespace {

int NumberIn(std::string_view text) {
    auto value = ReadInt(text);
    if (!value) throw std::runtime_error(Format("Clubs.tsv: \"{0}\" is no number", text));
    return static_cast<int>(*value);
}
std::vector<int> NumbersIn(std::string_view text) {
    std::vector<int> numbers;
    for (std::string_view part : Split(text, ',')) numbers.push_back(NumberIn(part));
    return numbers;
}

Club ReadClub(const std::vector<std::string_view>& names, const std::vector<std::string_view>& cells) {
    auto cell = [&](std::string_view name) {
        auto at = static_cast<size_t>(std::find(names.begin(), names.end(), name) - names.begin());
        if (at >= cells.size()) throw std::runtime_error(Format("Clubs.tsv: a club has no {0}", name));
        return cells[at];
    };
    Club club;
    club.TeamUID = NumberIn(cell("TeamUID"));
    club.Name = cell("Club");
    club.Town = cell("Town");
    club.Letter = cell("Letter");
    club.Colour = cell("Colour");
    club.Stadium = cell("Stadium");
    club.Uniform = cell("Uniform");
    club.Batting = NumbersIn(cell("Batting"));
    for (int iPosition : NumbersIn(cell("Positions")))
        club.Positions.push_back(static_cast<eDefensePosition>(iPosition));
    club.Starter = NumberIn(cell("Starter"));
    club.Bullpen = NumbersIn(cell("Bullpen"));
    club.Bench = NumbersIn(cell("Bench"));
    if (club.Batting.size() != 9 || club.Positions.size() != 9 || club.Bullpen.size() != 3)
        throw std::runtime_error(
            Format("Clubs.tsv: {0} need nine batters with their positions and three relievers", club.Name));
    return club;
}

std::shared_ptr<const std::vector<Club>> ReadClubs() {
    auto bytes = ReadContent("Clubs.tsv");
    if (!bytes) throw std::runtime_error("Clubs.tsv is missing");
    auto pClubs = std::make_shared<std::vector<Club>>();
    std::vector<std::string_view> names;
    for (std::string_view line : Split(AsText(*bytes), '\n')) {
        if (Trim(line).empty() || line.front() == '#') continue;
        auto cells = Split(line, '\t');
        if (names.empty()) {
            names = cells;
        } else {
            pClubs->push_back(ReadClub(names, cells));
        }
    }
    return pClubs;
}

}  // namespace

const std::vector<Club>& Clubs() {  // held by the content as long as games run on it
    return *Runtime::Current().GetContent().Share<std::vector<Club>>("Clubs", ReadClubs);
}
const Club* FindClub(int64_t iTeamUID) {
    for (const Club& club : Clubs())
        if (club.TeamUID == iTeamUID) return &club;
    return nullptr;
}
