#include "server/Clubs/ClubText.h"

#include "Script/Data/Tables/SocialTables.h"
#include "server/World/Person.h"
#include "server/World/WorldRules.h"

namespace Server {
namespace {

constexpr char32_t DamagedBytes = 0xFFFD;  // what the decoders make of them
constexpr std::pair<char32_t, char32_t> RemovedRanges[] = {
    {0x0000, 0x001F}, {0x007F, 0x009F},  // control characters
    {0x061C, 0x061C}, {0x200E, 0x200F},  // direction marks
    {0x2028, 0x202E},                    // line and paragraph separators, direction overrides
    {0x2066, 0x2069},                    // direction isolates
};

bool IsRemoved(char32_t letter) {
    return std::ranges::any_of(RemovedRanges,
                               [=](auto range) { return range.first <= letter && letter <= range.second; });
}

}  // namespace

std::optional<std::string> CleanText(std::string_view typed) {
    std::u32string letters = Decode(typed);
    if (Contains(letters, DamagedBytes)) return std::nullopt;
    std::erase_if(letters, IsRemoved);
    return Table<NotAllowWordTable>().ReplaceNotAllow(Trim(Encode(letters)), U'*');
}

std::string CleanClubText(std::string_view typed) {
    const std::optional<std::string> clean = CleanText(typed);
    if (!clean) throw Refusal(PacketErrorCode::ClubTextNotAllow);
    return Cut16(*clean, TheWorldRules().ClubTextLetters);
}

bool IsFitClubName(std::string_view name) {
    const int length = Length16(name);
    return length >= TheWorldRules().ShortestClubName && length <= TheWorldRules().LongestClubName &&
           !PosesAsComputer(name) && Table<NotAllowWordTable>().CheckAllow(name);
}

}  // namespace Server
