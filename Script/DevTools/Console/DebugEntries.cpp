#include "Script/DevTools/Console/DebugEntries.h"

#include "Script/ClientGameData/GameDataManager.h"
#include "Script/ClientGameData/LineUpInfo.h"
#include "Script/ClientGameData/PlayerInfo.h"
#include "Script/ClientGameData/PlayersBaseInfo.h"
#include "Script/ClientGameData/VexorLeague.h"
#include "Script/Network/Messages/Cards.h"
#include "Script/Records/Message.h"
#include "Script/Session/ServerInfo.h"
#include "Script/UI/Framework/ExceptionHandler.h"
#include "Script/UI/Framework/PopupCenterToast.h"
#include "Script/UI/Notices/Spare/NativePopupUI.h"
#include "engine/ui/Ui.h"

using ClientGameData::GameDataManager;
using ClientGameData::Model;

std::span<const DebugCategory> DebugCategories() {
    using namespace DebugEntries;
    static constexpr DebugCategory Categories[] = {
        {"Ingame", Ingame},
        {"Stadium", Stadium},
        {"Net", Net},
        {"NetGame", NetGame},
        {"NetPVP", NetPVP},
        {"PromotionPackage Test", PromotionPackage},
        {"InApp Test", InApp},
        {"Reward AD", RewardAD},
        {"AD", DebugEntries::AD},
        {"Dorle", Dorle},
        {"Facebook", Facebook},
        {"ETC", Etc},
        {"Scroll", Scroll},
        {"TrophyBoost", TrophyBoost},
        {"SeasonPass", SeasonPass},
        {"WorldClass", WorldClass},
        {"VexorLeague", DebugEntries::VexorLeague},
    };
    return Categories;
}

namespace {

// Puts a card that the event mode bans into its line-up.
void TestBanPlayer() {
    constexpr int BannedCard = 10070;
    if (!ServerInfo::CanSend()) return;
    const auto lineUp = Model<ClientGameData::LineUpInfo>().GetLineup(PacketData::eLineupType::EventMode_FullCount);
    const auto card = Model<ClientGameData::PlayersBaseInfo>().GetPlayerDataByIdn(BannedCard);
    if (!card) return KXUIManager::Instance()->OpenUI<PopupCenterToast>()->Set("덱에 해당 선수가 없습니다.");
    if (!lineUp || lineUp->slot_player_seqs.empty()) return;
    const int64_t seq = card->m_pd_PlayerData->player_seq;
    // It takes the pitcher's place, on the mound and at bat.
    std::ranges::replace(lineUp->hitter_player_seqs, std::exchange(lineUp->slot_player_seqs.front(), seq), seq);
    Tcp::Session::Game::LineupSet request;
    request.lineup = std::make_shared<PacketData::pd_Lineup>(*lineUp);
    ServerInfo::C2S_Send(request);
}

void ShowNativePopup() {
    NativePopupUI::Instance()->ShowNativePopup("네이티브 팝업", "이것은 네이티브 Android 팝업입니다.",
                                               {nullptr, "OK", [] { Log("OK"); }},
                                               {nullptr, "Cancel", [] { Log("Cancel"); }});
}

DevEntry ServerException(std::string name, Network::PacketErrorType type, Network::PacketErrorCode code,
                         std::string request) {
    Network::PacketError error;
    error.error_type = type;
    error.error_code = code;
    error.message = "Test Error " + NameOf(type);
    error.packet_name = "Tcp.Session.Game." + request;
    return DevEntry::Command(std::move(name), [error] { ExceptionHandler::SetServerException(error); });
}

void SetScrolling(float DebugOptions::*field, std::string_view notice, float value) {
    Options().*field = value;
    TheUi().scrolling = {Options().fMomentumAmount, Options().fDampenStrength, Options().fStopDampenStrength};
    Options().OnValueChanged(notice, value);
}
void SetMomentum(float value) { SetScrolling(&DebugOptions::fMomentumAmount, "MomentumAmount", value); }
void SetDampen(float value) { SetScrolling(&DebugOptions::fDampenStrength, "DampenStrength", value); }
void SetStopDampen(float value) {
    SetScrolling(&DebugOptions::fStopDampenStrength, "StopDampenStrength", std::max(value, Options().fDampenStrength));
}

DevEntry RankedFigure(std::string name, int64_t ClientGameData::VexorLeague::*field, std::string notice) {
    return DevEntry::Value(
        std::move(name),
        [field] { return static_cast<int>(GameDataManager::GetData<ClientGameData::VexorLeague>()->*field); },
        [field, notice](int value) {
            GameDataManager::GetData<ClientGameData::VexorLeague>()->*field = value;
            Options().OnValueChanged(notice, value);
        });
}

}  // namespace

DevEntries DebugEntries::Etc() {
    DevEntry allUniforms = Option("AllUseUniform", &DebugOptions::IsAllUseUniform, "AllUseUniform");
    allUniforms.read = [] { return "false"; };  // the list of uniforms always keeps its filter
    return {
        allUniforms,
        Option("AllUseEmoji", &DebugOptions::IsAllUseEmoji, "AllUseEmoji"),
        Option("DelayResetSeasonPopup", &DebugOptions::fDelayResetSeasonPopup, "Delay"),
        DevEntry::Value(
            "LoginFailCount", [] { return DebugOptions::LoginFailCount(); },
            [](int count) { DebugOptions::LoginFailCount(count); }),
        Option("Notch_Offset", &DebugOptions::mNotch_Offset),
        DevEntry::Value(
            "Time_CustomPackage", [] { return DebugOptions::Time_CustomPackage(); },
            [](bool on) { DebugOptions::Time_CustomPackage(on); }),
        DevEntry::Command("TestBanPlayer", TestBanPlayer),
        DevEntry::Command("NativePopup", ShowNativePopup),
        ServerException("SetServerException_Normal", Network::PacketErrorType::Normal, {},
                        "OutGameAdsProgressComplete"),
        ServerException("SetServerException_Alert", Network::PacketErrorType::Alert,
                        Network::PacketErrorCode::ClubRequestDonateFull, "ClubDonate"),
    };
}

DevEntries DebugEntries::Scroll() {
    return {
        DevEntry::Value(
            "MomentumAmount", [] { return Options().fMomentumAmount; }, SetMomentum),
        DevEntry::Value(
            "DampenStrength", [] { return Options().fDampenStrength; }, SetDampen),
        DevEntry::Value(
            "StopDampenStrength", [] { return Options().fStopDampenStrength; }, SetStopDampen),
        DevEntry::Command("ResetScroll",
                          [] {
                              SetMomentum(0);
                              SetDampen(0);
                              SetStopDampen(0);
                          }),
    };
}

DevEntries DebugEntries::TrophyBoost() {
    return {Option("AddTrophyBoost", &DebugOptions::iAddTrophyBoost),
            Option("AddTrophyTime", &DebugOptions::iAddTrophyTime)};
}

DevEntries DebugEntries::SeasonPass() {
    return {Option("PrismRotationValue", &DebugOptions::prismRotationValue, "PrismRotationValue "),
            Option("PrismMinMax", &DebugOptions::prismMinMax, "prismMinMax ")};
}

DevEntries DebugEntries::WorldClass() { return {Option("ShowAllRank", &DebugOptions::isShowAllRank)}; }

DevEntries DebugEntries::VexorLeague() {
    return {
        Option("Ignore_ClubLeague_MinMember", &DebugOptions::IsIgnore_ClubLeague_MinMember,
               "Ignore_ClubLeague_MinMember "),
        Option("Ignore_VexorLeague_RankingCount", &DebugOptions::IsIgnore_VexorLeague_RankingCount,
               "IsIgnore_VexorLeague_RankingCount "),
        RankedFigure("VexorLegue_Rank", &ClientGameData::VexorLeague::MyRank, "Set_VexorLegue_Rank"),
        RankedFigure("VexorLegue_Total_Member", &ClientGameData::VexorLeague::Total_week_member,
                     "VexorLegue_Total_Member"),
    };
}
