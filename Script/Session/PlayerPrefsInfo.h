#pragma once
// What screens and models remember on this device: numbers, texts, comma-separated lists and whole records, either for
// the device or for the logged-in account. In a key "by account", {0} stands for the account index.
//
// Every write saves the store. Before the login, reads by account find nothing and writes by account do nothing.
// A record that was read is a copy: after changing it, store it again.
#include "Script/Game.h"
#include "Script/Records/PurchaseCS.h"
#include "engine/data/Json.h"

namespace PacketData {
struct pd_ClubLeagueUserProgress;
struct pd_WorldClassRankingData;
}  // namespace PacketData

// Where a record class is stored. A record names it in its static member Attribute.
struct PlayerPrefsAttribute {
    std::string_view Key;
    int Version = 1;
    bool UseAccountIdx = true;
};

class PlayerPrefsInfo {
public:
    using Texts = std::vector<std::string>;

    // ---- for the device
    static bool HasKey(std::string_view key);
    static void SetKey(std::string_view key);  // a marker
    template<class T> static void SetInfo(std::string_view key, const T& record) { Write(key, ToJson(record)); }
    template<class T> static std::optional<T> GetInfo(std::string_view key) { return Load<T>(std::string(key)); }

    // ---- numbers, texts and lists by account
    static bool HasKeyByAccount(std::string_view key);
    static bool DeleteKeyByAccount(std::string_view key);  // whether it was there
    static int GetIntByAccount(std::string_view key);
    static std::string GetKeyByAccount(std::string_view key);
    static void SetKeyByAccount(std::string_view key, int value);
    static void SetKeyByAccount(std::string_view key, const Texts& values);
    static void SetKeyByAccount(std::string_view key, bool append, const Texts& values);
    static bool ContainValueByAccount(std::string_view key, std::string_view value);

    // ---- records by account, under a key that the caller names. T may also be std::vector<int>, a JSON list.
    template<class T> static std::optional<T> GetInfoAccountIdx(std::string_view key) {
        return Load<T>(VersionedKey<T>(key));
    }
    template<class T> static void SetInfoByAccout(std::string_view key, const T& value) {
        Store(VersionedKey<T>(key), value);
    }

    // ---- records by account, under the key of their class
    template<class T> static std::optional<T> GetInfoByAccount(std::string_view suffix = {}) {
        return Load<T>(ClassKey(T::Attribute, suffix));
    }
    template<std::derived_from<Record> T> static void SetInfoByAccout(const T& value, std::string_view sufFix = {}) {
        Store(ClassKey(T::Attribute, sufFix), value);
    }
    template<class T> static void DeleteInfoByAccount(std::string_view suffix = {}) {
        Delete(ClassKey(T::Attribute, suffix));
    }

    // ---- the records

    struct AccountCaching : Record {
        static constexpr PlayerPrefsAttribute Attribute{"ACCOUNT_CACHING"};
        bool SEND_AF_LOGIN{};
        bool SHOW_OVER_SHARD{};  // the warning that the shards have reached their maximum is due
        int32_t SEND_AF_LAST_LEAGUE{};
        FIELDS(SEND_AF_LOGIN, SHOW_OVER_SHARD, SEND_AF_LAST_LEAGUE)
    };

    // Items that the player has gained and not looked at yet.
    struct NewItem : Record {
        static constexpr PlayerPrefsAttribute Attribute{"NEW_ITEM"};
        std::vector<int32_t> ListUniform, ListEmoji;
        std::vector<int32_t> ListDirecting_Uniform, ListDirecting_Emoji;  // still to be presented in the lobby
        std::vector<int64_t> ListPlayer;
        FIELDS(ListUniform, ListEmoji, ListDirecting_Uniform, ListDirecting_Emoji, ListPlayer)

        void Add_Uniform(const std::vector<int32_t>& ids);
        void Add_Emoji(const std::vector<int32_t>& ids);
        bool IsAlramUniform() const { return !ListUniform.empty(); }
        bool IsAlramEmoji() const { return !ListEmoji.empty(); }
    };

    struct CS_Info : Record {
        static constexpr PlayerPrefsAttribute Attribute{"CS_INFO"};
        std::vector<std::shared_ptr<PurchaseCS>> List_CS;
        FIELDS(List_CS)
    };

    struct TargetADInfo : Record {
        static constexpr PlayerPrefsAttribute Attribute{"COREX_AD_TARGET_AD"};
        bool IsCheckLoginBetterAD = true, IsBetterAD = true;
        FIELDS(IsCheckLoginBetterAD, IsBetterAD)
    };

    // Base of the records that describe one server's leagues. Account indexes repeat from server to server, so such a
    // record counts as not stored when it was saved for an account with another join date.
    struct ServerRecord : Record {
        DateTime join_date;
        FIELDS(join_date)
    };

    struct WorldClassSaveData : ServerRecord {
        static constexpr PlayerPrefsAttribute Attribute{"WORLD_CLASS"};
        int32_t Show_OpenWorldLeague{};  // the season in which the opening of the world league was shown
        int32_t Show_HallOfFame{};       // the season whose hall of fame was shown last
        FIELDS_AFTER(ServerRecord, Show_OpenWorldLeague, Show_HallOfFame)
    };

    // One season of the world ranking, as far as it is held. The suffix is "_" and the season id.
    struct WorldClassRanking : ServerRecord {
        using Entries = std::vector<std::shared_ptr<PacketData::pd_WorldClassRankingData>>;
        static constexpr PlayerPrefsAttribute Attribute{"WORLD_CLASS_RANKING"};
        int64_t total_rank{};
        int64_t my_rank{};     // below 1: unranked
        Entries wc_rank_data;  // by rank
        int64_t minRank{}, maxRank{};
        FIELDS_AFTER(ServerRecord, total_rank, my_rank, wc_rank_data, minRank, maxRank)

        Entries RankList() const;  // the entries to show
    };

    // Base of the records that describe the joined club, which ClubPrefs loads and saves. One may be left over from
    // another club, since nothing deletes it when the account is removed while it is offline.
    struct ClubRecord : ServerRecord {
        int64_t ClubIdx{};
        FIELDS_AFTER(ServerRecord, ClubIdx)
    };

    // The club leagues whose announcements the player has confirmed, and the best league that the club had reached.
    struct ClubLeague : ClubRecord {
        static constexpr PlayerPrefsAttribute Attribute{"CLUB_LEAGUE_INFO"};
        int64_t Confirm_NewLeagueIdx{}, Confirm_EnterLeagueIdx{}, Confirm_StartLeagueIdx{};
        int32_t BestLeagueUIDN{};  // 0: not known yet
        FIELDS_AFTER(ClubRecord, Confirm_NewLeagueIdx, Confirm_EnterLeagueIdx, Confirm_StartLeagueIdx, BestLeagueUIDN)
    };

    // The members' results in the previous club league.
    struct CLubLeague_PreSeasonProgress : ClubRecord {
        static constexpr PlayerPrefsAttribute Attribute{"CLUBLEAUGE_PRE_PROGRESS"};
        int64_t LeagueIdx{};
        std::vector<std::shared_ptr<PacketData::pd_ClubLeagueUserProgress>> List_UserProgress;
        FIELDS_AFTER(ClubRecord, LeagueIdx, List_UserProgress)
    };

    // Offers that have been shown, each until its end.
    struct FinishID : Record {
        OrderedMap<int32_t, DateTime> Dic_PackageIDN;
        FIELDS(Dic_PackageIDN)

        std::string_view IsState(int32_t id);  // "NotExist", "Active" or "Expire"; an expired id is removed
        void Add(int32_t id, DateTime endTime) { Dic_PackageIDN.Set(id, endTime); }
    };
    static constexpr std::string_view LobbyShowedKey = "LOBBY_SHOWED_PACKAGE_INFO_{0}";  // of the next two
    struct LobbyShowedPackageInfo : FinishID {
        FIELDS_AFTER(FinishID)
    };
    struct LobbyShowedEventModeStart : FinishID {
        FIELDS_AFTER(FinishID)
    };

private:
    using Key = std::optional<std::string>;  // none before the login

    static Key AccountKey(std::string_view key);
    static Key ClassKey(const PlayerPrefsAttribute& attribute, std::string_view suffix);
    template<class T> static Key VersionedKey(std::string_view key) {
        Key full = AccountKey(key);
        if constexpr (requires { T::Attribute; }) {
            if (full) *full += Format("_v{0}", T::Attribute.Version);
        }
        return full;
    }

    template<class T> static std::optional<T> Load(const Key& key) {
        if (!key || !HasKey(*key)) return {};
        if constexpr (std::is_same_v<T, std::vector<int>>) {
            return ReadList(Read(*key));
        } else {
            std::optional<T> record = FromJson<T>(Read(*key));
            if constexpr (std::derived_from<T, ServerRecord>) {
                if (record && record->join_date != JoinDate()) return {};
            }
            return record;
        }
    }
    template<class T> static void Store(const Key& key, T value) {
        if (!key) return;
        if constexpr (std::derived_from<T, ServerRecord>) value.join_date = JoinDate();
        if constexpr (std::is_same_v<T, std::vector<int>>) {
            Write(*key, JsonValue(value).Json());
        } else {
            Write(*key, ToJson(value));
        }
    }

    static std::string Read(std::string_view key);
    static void Write(std::string_view key, std::string_view text);
    static bool Delete(const Key& key);
    static std::optional<std::vector<int>> ReadList(std::string_view json);
    static DateTime JoinDate();
};
