#include "Script/Data/Tables/KFSLocalization.h"

#include "Script/Data/Tables/KXBaseTable.h"
#include "Script/Data/Tables/Records/Leagues.h"
#include "Script/Data/Tables/Records/PlayerCards.h"
#include "Script/Data/Texts/KXUtil_Text.h"
#include "Script/Framework/Ids/eString.h"
#include "Script/Framework/KXUtil.h"
#include "Script/Framework/eStringUtil.h"
#include "Script/Records/Enums.h"
#include "Script/Records/Message.h"
#include "engine/app/Machine.h"
#include "engine/data/Preferences.h"
#include "engine/render/Fonts.h"

namespace {
using Texts = std::unordered_map<std::string, LocalizationInfo>;

struct Chosen {  // of one running game
    eLanguage DefaultLanguage = eLanguage::English, DeviceLanguage = eLanguage::None, mLanguage = eLanguage::None;
    std::shared_ptr<const Texts> mData;  // of the language; none until they are asked for
    bool hasFailed = false;              // they can't be read
};
Chosen& Current() { return Runtime::Current().Service<Chosen>(); }

std::shared_ptr<const Texts> Read(const Content& content, const std::string& name) {
    return content.Share<Texts>(name, [&] {
        KXTableFile file(content, name);
        auto texts = std::make_shared<Texts>();
        for (LocalizationInfo& row : file.Rows<LocalizationInfo>()) {
            std::string key = row.KEY;
            if (!texts->try_emplace(std::move(key), std::move(row)).second)
                throw std::runtime_error("A text of " + name + " stands twice");
        }
        return texts;
    });
}

// A language without texts is not kept, and English stands in for it.
void LoadAndSelect(Chosen& chosen, eLanguage language) {
    const bool hasTexts = KFSLocalization::HasTexts(language);
    chosen.mLanguage = hasTexts ? language : eLanguage::English;
    chosen.mData.reset();
    chosen.hasFailed = false;
    TheFonts().language = NameOf(chosen.mLanguage);
    if (hasTexts) ThePreferences().Set("Language", NameOf(language));
}

// The texts under which values are shown.
template<class E> struct Name {
    E value;
    eString id;
};
template<class E, size_t N> const Name<E>* Find(const Name<E> (&names)[N], E value) {
    for (const Name<E>& name : names)
        if (name.value == value) return &name;
    return nullptr;
}
template<class E, size_t N> std::string NameOrNothing(const Name<E> (&names)[N], E value) {
    const Name<E>* name = Find(names, value);
    return name ? KFSLocalization::Get(name->id) : std::string();
}
template<class E, size_t N> std::string NameOrMember(const Name<E> (&names)[N], E value) {
    const Name<E>* name = Find(names, value);
    return name ? KFSLocalization::Get(name->id) : NameOf(value);
}

// A pitch without a code has its text under its own name.
struct PitchCode {
    ePitchType type;
    std::string_view card, inGame;
};
constexpr PitchCode PitchCodes[] = {{ePitchType::FourSeam, "4SF", "4SF"},
                                    {ePitchType::TwoSeam, "2SF", "2SF"},
                                    {ePitchType::ChangeUp, "CH", "CH"},
                                    {ePitchType::Slider, "SL", "SL"},
                                    {ePitchType::Curve, "CU", "CU"},
                                    {ePitchType::Fork, "FK", "FK"},
                                    {ePitchType::Sinker, "SI", "SI"},
                                    {ePitchType::Holt_TwoSeam, "R2F", "R2F"},
                                    {ePitchType::Lisette_Slider, "MSL", "MSL"},
                                    {ePitchType::Cosmo_Curve, "WCU", "WCU"},
                                    {ePitchType::Sable_Slider, "RSL", "RSL"},
                                    {ePitchType::Cutter, "CUT", "CF"},
                                    {ePitchType::Yolen_FourSeam, "M4F", "M4F"},
                                    {ePitchType::Balthus_TwoSeam, "M2F", "M2F"},
                                    {ePitchType::Splitter, "SPL", "SPL"},
                                    {ePitchType::Ruvik_Sweeper, "SWP", "SWP"},
                                    {ePitchType::CircleChangeUp, "CIR", "CIR"},
                                    {ePitchType::Fitz_Curve, "JCU", "JCU"},
                                    {ePitchType::Veda_Sinker, "LSI", "LSI"},
                                    {ePitchType::Knuckle, "KN", "KN"},
                                    {ePitchType::Screw, "SCR", "SCR"},
                                    {ePitchType::Eamon_Sweeper, "SSWP", "SSWP"}};

const PitchCode* CodeOf(ePitchType type) {
    for (const PitchCode& code : PitchCodes)
        if (code.type == type) return &code;
    return nullptr;
}
}  // namespace

// ---- the language

eLanguage KFSLocalization::Language() {
    Chosen& chosen = Current();
    if (chosen.mLanguage == eLanguage::None) {
        eLanguage saved = KXUtil::StringToEnum<eLanguage>(ThePreferences().Text("Language", "None"));
        eLanguage device = chosen.DeviceLanguage;
        // A game that keeps nothing is a test or a recording, and reads the same on every machine.
        if (device == eLanguage::None && !Runtime::Current().PersistentFolder().empty())
            device = ValueOf<eLanguage>(TheMachine().language).value_or(eLanguage::None);
        if (saved == eLanguage::None && device != eLanguage::English && device != eLanguage::Hindi) saved = device;
        LoadAndSelect(chosen, saved == eLanguage::None ? chosen.DefaultLanguage : saved);
    }
    return chosen.mLanguage;
}
void KFSLocalization::Language(eLanguage language) {
    if (Current().mLanguage != language) LoadAndSelect(Current(), language);
}
std::vector<eLanguage> KFSLocalization::Languages() {
    std::vector<eLanguage> languages;
    for (int i = static_cast<int>(eLanguage::English); i <= static_cast<int>(eLanguage::Hindi); ++i)
        if (Runtime::Current().GetContent().Has(Format("KFS/Localization_{0}.kfs", eLanguage{i})))
            languages.push_back(eLanguage{i});
    return languages;
}
void KFSLocalization::Choose(std::string_view language) {
    const auto chosen = ValueOf<eLanguage>(language).value_or(eLanguage::None);
    if (!HasTexts(chosen)) throw std::runtime_error(Format("There are no texts in {0}", language));
    Language(chosen);
}
bool KFSLocalization::HasTexts(eLanguage language) {
    try {
        return Read(Runtime::Current().GetContent(), "Localization_" + NameOf(language)) != nullptr;
    } catch (const std::exception&) {
        return false;
    }
}
void KFSLocalization::DefaultLanguage(eLanguage language) { Current().DefaultLanguage = language; }
void KFSLocalization::DeviceLanguage(eLanguage language) { Current().DeviceLanguage = language; }

// ---- texts

bool KFSLocalization::LoadKFS() {
    Chosen& chosen = Current();
    if (chosen.mData || chosen.hasFailed) return chosen.mData != nullptr;
    try {
        const std::string file = "Localization_" + NameOf(Language());
        chosen.mData = Read(Runtime::Current().GetContent(), file);
    } catch (const std::exception& e) {
        chosen.hasFailed = true;
        LogError(e.what());
    }
    return chosen.mData != nullptr;
}

const LocalizationInfo* KFSLocalization::GetInfo(std::string_view key) {
    if (key.empty()) {
        LogWarning("Key is null");
        return nullptr;
    }
    if (!LoadKFS()) return nullptr;
    const Texts& texts = *Current().mData;
    auto found = texts.find(std::string(key));
    return found == texts.end() ? nullptr : &found->second;
}

// The fonts shape every script that the game speaks, so no text is rewritten for them.
std::string KFSLocalization::Get(std::string_view key, bool onlyScript, bool, eLanguage language) {
    if (onlyScript) return eStringUtil::GetScript(key, language == eLanguage::None ? Language() : language);
    const LocalizationInfo* info = GetInfo(key);
    return info ? info->Value : std::string(key);
}
std::string KFSLocalization::Get(eString id) { return Get(NameOf(id)); }

// ---- names of players and their properties

std::string KFSLocalization::GetPlayerName(std::string_view playerName) {
    return Get(Format("Cards_S_{0}_CardName", playerName));
}
std::string KFSLocalization::GetUniformName(std::string_view uniformName) {
    return Get("Uniform_" + std::string(uniformName));
}

std::string KFSLocalization::GetThrow(eDirection value) {
    static constexpr Name<eDirection> Names[] = {{eDirection::Left, eString::Cards_S_Info_ThrowLeft},
                                                 {eDirection::Right, eString::Cards_S_Info_ThrowRight}};
    return NameOrNothing(Names, value);
}
std::string KFSLocalization::GetBatting(eDirectionBatting value) {
    static constexpr Name<eDirectionBatting> Names[] = {{eDirectionBatting::Left, eString::Cards_S_Info_BattingLeft},
                                                        {eDirectionBatting::Right, eString::Cards_S_Info_BattingRight}};
    return NameOrNothing(Names, value);
}
std::string KFSLocalization::GetPitching(ePitchForm value) {
    static constexpr Name<ePitchForm> Names[] = {{ePitchForm::Over, eString::Cards_S_Info_PitchingOver},
                                                 {ePitchForm::Sidearm, eString::Cards_S_Info_PitchingSidearm},
                                                 {ePitchForm::Under, eString::Cards_S_Info_PitchingUnder}};
    return NameOrNothing(Names, value);
}
std::string KFSLocalization::GetCardGrade(eCardGrade grade, bool exceptCard) {
    static constexpr Name<eCardGrade> Cards[] = {{eCardGrade::Common, eString::Common_Card_Common},
                                                 {eCardGrade::Rare, eString::Common_Card_Rare},
                                                 {eCardGrade::Epic, eString::Common_Card_Epic},
                                                 {eCardGrade::Legendary, eString::Common_Card_Legendary}};
    static constexpr Name<eCardGrade> Grades[] = {{eCardGrade::Common, eString::Common_Grade_Common},
                                                  {eCardGrade::Rare, eString::Common_Grade_Rare},
                                                  {eCardGrade::Epic, eString::Common_Grade_Epic},
                                                  {eCardGrade::Legendary, eString::Common_Grade_Legendary}};
    return NameOrNothing(exceptCard ? Cards : Grades, grade);
}
std::string KFSLocalization::GetOrderHitter(eOrderHitters order) {
    const int index = static_cast<int>(order) - static_cast<int>(eOrderHitters::Hitter_1) + 1;
    return index >= 1 && index <= 9 ? Get(Format("Cards_HitterNO_{0}", index)) : NameOf(order);
}
std::string KFSLocalization::GetGroupPosition(eGroupPosition position, bool full) {
    static constexpr Name<eGroupPosition> Full[] = {{eGroupPosition::Pitcher, eString::Cards_S_Info_Pitcher},
                                                    {eGroupPosition::Catcher, eString::Cards_S_Info_Catcher},
                                                    {eGroupPosition::OutFielder, eString::Cards_S_Info_OutFielder},
                                                    {eGroupPosition::InFielder, eString::Cards_S_Info_InFielder}};
    static constexpr Name<eGroupPosition> Short[] = {{eGroupPosition::Pitcher, eString::Common_Pos_Pitcher},
                                                     {eGroupPosition::Catcher, eString::Common_Pos_Catcher},
                                                     {eGroupPosition::OutFielder, eString::Common_Pos_OutFielder},
                                                     {eGroupPosition::InFielder, eString::Common_Pos_InFielder}};
    return NameOrMember(full ? Full : Short, position);
}
std::string KFSLocalization::GetPitchType(ePitchType type) {
    const PitchCode* code = CodeOf(type);
    return Get(code ? "Cards_S_Info_" + std::string(code->card) : NameOf(type));
}
std::string KFSLocalization::GetInGamePitchType(ePitchType type, bool full) {
    const PitchCode* code = CodeOf(type);
    return Get(code ? (full ? "Ingame_P_Select_" : "Ingame_P_Result_") + std::string(code->inGame) : NameOf(type));
}

// ---- positions and bases in the ranked league

std::string KFSLocalization::GetVexorGroupPosition(eDefensePosition position) {
    static constexpr Name<eDefensePosition> Names[] = {
        {eDefensePosition::PITCHER, eString::Vexor_Ingame_Position_P},
        {eDefensePosition::CATCHER, eString::Vexor_Ingame_Position_C},
        {eDefensePosition::BASE1, eString::Vexor_Ingame_Position_1B},
        {eDefensePosition::BASE2, eString::Vexor_Ingame_Position_2B},
        {eDefensePosition::BASE3, eString::Vexor_Ingame_Position_3B},
        {eDefensePosition::SHORTSTOP, eString::Vexor_Ingame_Position_SS},
        {eDefensePosition::FIELDER_LEFT, eString::Vexor_Ingame_Position_LF},
        {eDefensePosition::FIELDER_CENTER, eString::Vexor_Ingame_Position_CF},
        {eDefensePosition::FIELDER_RIGHT, eString::Vexor_Ingame_Position_RF}};
    return NameOrMember(Names, position);
}
std::string KFSLocalization::GetVexorBasePosition(eBASE base) {
    static constexpr Name<eBASE> Names[] = {{eBASE::BASE_HOME, eString::Vexor_Ingame_Position_H},
                                            {eBASE::BASE_1, eString::Vexor_Ingame_Position_1B},
                                            {eBASE::BASE_2, eString::Vexor_Ingame_Position_2B},
                                            {eBASE::BASE_3, eString::Vexor_Ingame_Position_3B}};
    return NameOrMember(Names, base);
}

// ---- chests, goods, clubs, leagues, seasons

std::string KFSLocalization::GetChest(eChestType type) {
    static constexpr Name<eChestType> Names[] = {
        {eChestType::Tutorial_Chest, eString::Common_Chest_Grade_Tutorial},
        {eChestType::Score_Chest, eString::Common_Info_DailyChest},
        {eChestType::Common_Chest, eString::Common_Chest_Grade_Common},
        {eChestType::Rare_Chest, eString::Common_Chest_Grade_Rare},
        {eChestType::Epic_Chest, eString::Common_Chest_Grade_Epic},
        {eChestType::Legendary_Chest, eString::Common_Chest_Grade_Legendary},
        {eChestType::ChanceChest_Legendary, eString::Shop_Info_ReplaceChest_Title}};
    return NameOrMember(Names, type);
}
std::string KFSLocalization::GetChest(std::string_view type) {
    return GetChest(KXUtil::StringToEnum<eChestType>(type));
}

std::string KFSLocalization::GetGoods(eGoodsType type) {
    static constexpr Name<eGoodsType> Names[] = {{eGoodsType::GEM, eString::Common_Gem},
                                                 {eGoodsType::GOLD, eString::Common_Gold}};
    return NameOrMember(Names, type);
}
std::string KFSLocalization::GetGoods(std::string_view type) {
    return GetGoods(KXUtil::StringToEnum<eGoodsType>(type));
}

std::string KFSLocalization::GetClubRoleName(PacketData::eClubRole role) {
    using PacketData::eClubRole;
    static constexpr Name<eClubRole> Names[] = {{eClubRole::Member, eString::Club_List_Chat_Grade_Mem},
                                                {eClubRole::Elder, eString::Club_List_Chat_Grade_Eld},
                                                {eClubRole::Co_leader, eString::Club_List_Chat_Grade_CoL},
                                                {eClubRole::Leader, eString::Club_List_Chat_Grade_Lea}};
    return NameOrNothing(Names, role);
}

std::string KFSLocalization::GetSeasonpassName(int seasonPassIDN) {
    return Get(Format("Common_SEASON_{0}", seasonPassIDN));
}

// "Season 12" gives "Season " and "12"; a text that begins with its number has no first piece.
void KFSLocalization::GetSeasonpassNameSplit(int seasonPassIDN, std::string& season, std::string& number) {
    const std::string name = GetSeasonpassName(seasonPassIDN);
    season = name.substr(0, name.find_first_of("0123456789"));
    number = Trim(season.empty() ? name : Replace(name, season, ""));
}

std::string KFSLocalization::GetLeagueName(const StaticData::sd_LeagueInfo& league) {
    return league.IsUpperLeague() ? Get(league.League + "_subtitle")
                                  : Get(Format(Get(eString::Common_League), league.LeagueIDN));
}

std::string KFSLocalization::GetClubLeagueName(const StaticData::sd_ClubLeague& league) {
    static constexpr Name<eClubLeague> Names[] = {{eClubLeague::Bronze, eString::Club_League_Rank_NameNo1},
                                                  {eClubLeague::Silver, eString::Club_League_Rank_NameNo2},
                                                  {eClubLeague::Gold, eString::Club_League_Rank_NameNo3},
                                                  {eClubLeague::Platinum, eString::Club_League_Rank_NameNo4}};
    const Name<eClubLeague>* name = Find(Names, league.League);
    return Format(Get(name ? name->id : eString::Club_League_Rank_NameNo1), KXUtil::ToRoman(league.Tire));
}

std::string KFSLocalization::GetErrorMsg(Network::PacketErrorCode code) {
    using enum Network::PacketErrorCode;
    static constexpr Name<Network::PacketErrorCode> Names[] = {
        {ClubMessageNotFound, eString::Club_Invite_Notice_AlreadyClub},
        {ClubDoesNotExists, eString::Club_List_Chat_FM_JoinBT_Notice_Kick},
        {ClubPermissionDenied, eString::Club_Notice_Join_Grade_Change},
        {ClubAlreadyJoined, eString::Club_Invite_Notice_AlreadyClub},
        {ClubJoinRequestFailed, eString::Club_Invite_Notice_Cannot},
        {ClubDisbanded, eString::Club_League_Result_Rank_List_Notice_Disband},
        {ClubAlreadyInviteMessage, eString::Club_Invite_Notice_Already},
        {ClubJoinFailed, eString::Club_Notice_Join_ChangeJoin},
        {ClubJoinRequestFailedInviteOnly, eString::Club_Notice_Join_ChangeJoin},
        {ClubJoinRequestFailedCooldown, eString::Club_Notice_Join_OutClubCooltime},
        {ClubMaxedDonate, eString::Club_List_Chat_Msg_RequestCardFail},
        {ClubDailyDonateFull, eString::Club_Notice_Donate_limit},
        {ClubMaxedMember, eString::Club_Notice_Join_JamMember},
        {ClubMemeberDoesNotExists, eString::Club_Member_Kick_Notice_alreadyleft},
        {ClubMemberElderRoleEditFailed, eString::Club_Member_Notice_LimitElder},
        {ClubMemberCoLeaderRoleEditFailed, eString::Club_Member_Notice_LimitCoLeader},
        {ClubTextNotAllow, eString::Club_Create_Notice_CantName},
        {ClubCancelFriendlyMatch, eString::Club_List_Chat_FM_JoinBT_Notice_CreatorKick},
        {ClubInviteFailedFullMemberCount, eString::Club_Invite_Notice_Memberfull},
        {ClubAlreadyFriendlyMatchShare, eString::FriendlyMatch_CreateGame_BT_ClubCopy_Notice_failed}};
    if (const std::string key = "Refusal_" + NameOf(code); GetInfo(key)) return Get(key);
    return NameOrMember(Names, code);
}
