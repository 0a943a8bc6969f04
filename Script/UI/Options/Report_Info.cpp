#include "Script/UI/Options/Report_Info.h"

#include "Script/Data/Texts/Extensions.h"

namespace {
std::string OrMark(std::string text) { return text.empty() ? "X" : text; }
}  // namespace

Report_Info::Report_Info(int64_t reportIdx, std::string playerName, std::string playerTag, std::string clubName,
                         std::string clubIdx, std::string clubDescription)
    : reportIdx(reportIdx), playerName(OrMark(std::move(playerName))), playerTag(OrMark(std::move(playerTag))),
      clubName(OrMark(std::move(clubName))), clubIdx(OrMark(std::move(clubIdx))),
      clubDescription(clubDescription.empty()
                          ? Extensions::Format(eString::Club_List_Join_Welcome_Notice, this->clubName)
                          : std::move(clubDescription)) {}
