#pragma once
// The server's operating settings: prices, limits and switches that the client must not hard-code. Each running game
// has its own, the server too: it charges from the values that it sends.
#include "Script/Game.h"
#include "Script/Records/Enums.h"

namespace Network {
enum class PacketErrorCode : int32_t;
}
namespace PacketData {
struct pd_GameConfigData;
struct pd_Goods;
}  // namespace PacketData

class GameConfig {
public:
    using Settings = OrderedMap<std::string, std::string>;
    using Records = std::vector<std::shared_ptr<PacketData::pd_GameConfigData>>;

    static GameConfig& Instance() { return Runtime::Current().Service<GameConfig>(); }

    // One reader for each setting, as GameConfig::ClubMemberMaxCount(). A missing setting logs an error once and reads
    // as its default. A missing required one, and a text that does not convert, throw std::invalid_argument.
#define SETTING(Type, Reader, name, fallback) static Type Reader();
#include "Script/Records/GameSettings.inc"
#undef SETTING

    static bool IsInit() { return Instance().m_isInit; }
    static void SetData(Settings data);
    static void SetData(const Records& records);                      // throws when a name is repeated
    static void SetValue(const std::string& name, std::string text);  // throws for a name that is not there
    static std::string Value(const std::string& name);                // the same
    static std::string Value(const std::string& name, std::string fallback);

    // For the server: every setting that has a default, and what is set now in the form of the login answer.
    static Settings Defaults();
    static Records ToRecords();

    // Developer overrides.
    eStadium FixStadium = eStadium::None;
    PacketData::eStadiumTimeZone StadiumTimeSlot = PacketData::eStadiumTimeZone::DayTime;
    Network::PacketErrorCode TestErrorCode{};

    eDynamicParameters DynamicParameters = eDynamicParameters::None;  // from the answer to DynamicParametersGet

private:
    Settings Data;
    bool m_isInit = false;

public:
    // Not called by the game itself.
    static PacketData::pd_Goods QuestSlotAddPriceInfo();
};
