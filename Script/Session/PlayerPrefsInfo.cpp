#include "Script/Session/PlayerPrefsInfo.h"

#include "Script/Data/Options/DebugOptions.h"
#include "Script/Framework/Single.h"
#include "Script/Network/Messages/Login.h"
#include "Script/Records/Clubs.h"
#include "Script/Records/GameConfig.h"
#include "Script/Records/LoginRecord.h"
#include "Script/Records/Rankings.h"
#include "Script/Records/ServerTime.h"
#include "engine/data/Preferences.h"
#include "engine/reflect/Describe.h"

DESCRIBE(PlayerPrefsInfo::AccountCaching)
DESCRIBE(PlayerPrefsInfo::NewItem)
DESCRIBE(PlayerPrefsInfo::CS_Info)
DESCRIBE(PlayerPrefsInfo::TargetADInfo)
DESCRIBE(PlayerPrefsInfo::ServerRecord)
DESCRIBE(PlayerPrefsInfo::WorldClassSaveData)
DESCRIBE(PlayerPrefsInfo::WorldClassRanking)
DESCRIBE(PlayerPrefsInfo::ClubRecord)
DESCRIBE(PlayerPrefsInfo::ClubLeague)
DESCRIBE(PlayerPrefsInfo::CLubLeague_PreSeasonProgress)
DESCRIBE(PlayerPrefsInfo::FinishID)
DESCRIBE(PlayerPrefsInfo::LobbyShowedPackageInfo)
DESCRIBE(PlayerPrefsInfo::LobbyShowedEventModeStart)

namespace {

const LoginRecord* LoggedIn() {
    const LoginRecord* login = Single::Login();
    return login && login->m_ConnectAck ? login : nullptr;
}

void AddOnce(std::vector<int32_t>& list, const std::vector<int32_t>& ids) {
    for (int32_t id : ids)
        if (std::ranges::find(list, id) == list.end()) list.push_back(id);
}

}  // namespace

// ---- the store

std::string PlayerPrefsInfo::Read(std::string_view key) { return ThePreferences().Text(key); }

void PlayerPrefsInfo::Write(std::string_view key, std::string_view text) {
    ThePreferences().Set(key, text);
    ThePreferences().Save();
}

bool PlayerPrefsInfo::Delete(const Key& key) {
    if (!key || !HasKey(*key)) return false;
    ThePreferences().Delete(*key);
    ThePreferences().Save();
    return true;
}

std::optional<std::vector<int>> PlayerPrefsInfo::ReadList(std::string_view json) {
    const std::optional<JsonValue> list = ReadJson(json);
    if (!list || !list->IsList()) return {};
    std::vector<int> numbers;
    for (const JsonValue& item : list->Items()) numbers.push_back(static_cast<int>(item.Int()));
    return numbers;
}

bool PlayerPrefsInfo::HasKey(std::string_view key) { return ThePreferences().Has(key); }
void PlayerPrefsInfo::SetKey(std::string_view key) { Write(key, key); }

// ---- by account

PlayerPrefsInfo::Key PlayerPrefsInfo::AccountKey(std::string_view key) {
    const LoginRecord* login = LoggedIn();
    if (!login) return {};
    return Replace(key, "{0}", std::to_string(login->AccountIdx));
}

PlayerPrefsInfo::Key PlayerPrefsInfo::ClassKey(const PlayerPrefsAttribute& attribute, std::string_view suffix) {
    const std::string ending = Format("{0}_v{1}", suffix, attribute.Version);
    if (!attribute.UseAccountIdx) return std::string(attribute.Key) + ending;
    return AccountKey(std::string(attribute.Key) + "_{0}" + ending);
}

DateTime PlayerPrefsInfo::JoinDate() {
    const LoginRecord* login = LoggedIn();
    return login ? login->m_ConnectAck->join_date : DateTime();
}

bool PlayerPrefsInfo::HasKeyByAccount(std::string_view key) {
    const Key full = AccountKey(key);
    return full && HasKey(*full);
}

bool PlayerPrefsInfo::DeleteKeyByAccount(std::string_view key) { return Delete(AccountKey(key)); }

int PlayerPrefsInfo::GetIntByAccount(std::string_view key) {
    const Key full = AccountKey(key);
    return full ? ThePreferences().Int(*full) : 0;
}

std::string PlayerPrefsInfo::GetKeyByAccount(std::string_view key) {
    const Key full = AccountKey(key);
    return full ? Read(*full) : std::string();
}

void PlayerPrefsInfo::SetKeyByAccount(std::string_view key, int value) {
    const Key full = AccountKey(key);
    if (!full) return;
    ThePreferences().Set(*full, value);
    ThePreferences().Save();
}

void PlayerPrefsInfo::SetKeyByAccount(std::string_view key, const Texts& values) {
    if (const Key full = AccountKey(key)) Write(*full, engine::Join(values, ","));
}

void PlayerPrefsInfo::SetKeyByAccount(std::string_view key, bool append, const Texts& values) {
    Texts all = values;
    if (std::string stored = GetKeyByAccount(key); append && !stored.empty()) all.insert(all.begin(), stored);
    SetKeyByAccount(key, all);
}

bool PlayerPrefsInfo::ContainValueByAccount(std::string_view key, std::string_view value) {
    const std::string stored = GetKeyByAccount(key);
    return !stored.empty() && std::ranges::count(Split(stored, ','), value) > 0;
}

// ---- the records

void PlayerPrefsInfo::NewItem::Add_Uniform(const std::vector<int32_t>& ids) {
    AddOnce(ListUniform, ids);
    AddOnce(ListDirecting_Uniform, ids);
}

void PlayerPrefsInfo::NewItem::Add_Emoji(const std::vector<int32_t>& ids) {
    AddOnce(ListEmoji, ids);
    AddOnce(ListDirecting_Emoji, ids);
}

PlayerPrefsInfo::WorldClassRanking::Entries PlayerPrefsInfo::WorldClassRanking::RankList() const {
    constexpr int64_t LastShownRank = 1000;
    Entries shown = wc_rank_data;
    if (DebugOptions::Current().isShowAllRank) return shown;
    std::erase_if(shown, [cutLine = GameConfig::WorldClassCutLine()](const auto& entry) {
        return entry->elo_point < cutLine || entry->rank > LastShownRank;
    });
    return shown;
}

std::string_view PlayerPrefsInfo::FinishID::IsState(int32_t id) {
    const DateTime* end = Dic_PackageIDN.Find(id);
    if (!end) return "NotExist";
    if (ServerTime() < *end) return "Active";
    Dic_PackageIDN.Remove(id);
    return "Expire";
}
