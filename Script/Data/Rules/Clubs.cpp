#include "Script/Data/Rules/Clubs.h"

#include "engine/data/Sheet.h"

#include <stdexcept>

namespace {

Club ReadClub(const Sheet::Row& row) {
    const auto NumbersIn = [&](std::string_view column) {
        const std::vector<float> numbers = row.Numbers(column, ',');
        return std::vector<int>(numbers.begin(), numbers.end());
    };
    Club club;
    club.TeamUID = row.Int("TeamUID");
    club.Name = row.Text("Club");
    club.Town = row.Text("Town");
    club.Letter = row.Text("Letter");
    club.Colour = row.Text("Colour");
    club.Stadium = row.Text("Stadium");
    club.Uniform = row.Text("Uniform");
    club.Batting = NumbersIn("Batting");
    for (int position : NumbersIn("Positions")) club.Positions.push_back(static_cast<eDefensePosition>(position));
    club.Starter = row.Int("Starter");
    club.Bullpen = NumbersIn("Bullpen");
    club.Bench = NumbersIn("Bench");
    if (club.Batting.size() != 9 || club.Positions.size() != 9 || club.Bullpen.size() != 3)
        throw std::runtime_error(
            Format("Clubs.tsv: {0} need nine batters with their positions and three relievers", club.Name));
    return club;
}

std::shared_ptr<const std::vector<Club>> ReadClubs() {
    const Sheet sheet(Runtime::Current().GetContent(), "Clubs.tsv");
    if (!sheet.Exists()) throw std::runtime_error("Clubs.tsv is missing");
    auto clubs = std::make_shared<std::vector<Club>>();
    for (const Sheet::Row& row : sheet) clubs->push_back(ReadClub(row));
    return clubs;
}

}  // namespace

const std::vector<Club>& Clubs() {  // held by the content as long as games run on it
    return *Runtime::Current().GetContent().Share<std::vector<Club>>("Clubs", ReadClubs);
}
const Club* FindClub(int64_t teamUID) {
    for (const Club& club : Clubs())
        if (club.TeamUID == teamUID) return &club;
    return nullptr;
}
