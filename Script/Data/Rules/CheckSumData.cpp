#include "Script/Data/Rules/CheckSumData.h"

#include "Script/Data/Tables/KXJson.h"
#include "engine/base/Hash.h"

CheckSumData::CheckSumData() { Init(); }
CheckSumData& CheckSumData::Instance() { return Runtime::Current().Service<CheckSumData>(); }

void CheckSumData::Init() {
    FileChecksums = {{"HardValueTable", "2daa996ece2808f9a1d69b83f2bed8a96c07c20324acebfa974002d4fe6c1de6"}};
}
bool& CheckSumData::CheckEnable() { return Instance().bEnable; }
std::string CheckSumData::CalculateSHA256Checksum(const Bytes& data) {
    if (data.empty()) return {};
    std::u32string text = Decode(AsText(data));
    auto isSpace = [](char32_t letter) { return KindOf(letter) == CharKind::Space; };
    while (!text.empty() && isSpace(text.back())) text.pop_back();
    text.erase(text.begin(), std::find_if_not(text.begin(), text.end(), isSpace));
    return Sha256(Replace(Encode(text), "\r\n", "\n"));
}
bool CheckSumData::VerifyChecksum(std::string_view fileName) {
    if (!CheckEnable()) return true;
    const std::string* expected = Instance().FileChecksums.Find(std::string(fileName));
    KXBytes bytes(fileName);
    return !expected || (bytes.CheckBytes() && *expected == CalculateSHA256Checksum(bytes.GetBytes()));
}
