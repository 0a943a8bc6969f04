#pragma once
// What the session needs from the layers above it. Each of them fills its share, and subscribes to the session's
// messages, in a function that it registers with SESSION_SETUP.
#include "Script/Game.h"

class ServerInfo;
namespace Network {
struct PacketError;
}
namespace PacketData {
struct pd_ClubMember;
}

// A popup or toast of the session, with its texts in the player's language.
struct SessionPopup {
    enum class Kind { Toast, TwoButtons, Error, ForcedError };

    Kind kind = Kind::Toast;
    std::string title = {}, text = {};
    std::function<void()> ok = {}, cancel = {};  // an error popup has a cancel button when `cancel` is set
    std::string okText = {}, cancelText = {};    // empty: the usual ones
};

// A port that is not set does nothing, or answers zero.
struct SessionPorts {
    // ---- the account's models
    std::function<int64_t(eGoodsType)> GetGoodsValue;
    std::function<int64_t(eEventTokenType)> Get_PromotionGoods;
    std::function<bool()> IsOpenShardShop;
    std::function<Routine<>()> RequestAllLinkedPromotionData;              // awaited by every login and reconnection
    std::function<std::shared_ptr<PacketData::pd_ClubMember>()> MyMember;  // the player's own record in the club
    std::function<void()> ClearClubGroup;                                  // the joined club

    // ---- the platform
    std::function<std::string()> GetAdvertisingID;

    // ---- the screens
    std::function<void(SessionPopup)> ShowPopup;  // may be refused while another popup is open
    std::function<void()> ClosePopup;
    std::function<void(std::string_view text)> CloseToast;  // if it still shows
    std::function<void(TimeSpan left)> ShowMaintenance;     // confirming it quits; 0: nobody knows
    std::function<void(const Network::PacketError&)> SetServerException;
    std::function<void()> ClearException;
    std::function<void(eGoodsType lacking)> OpenShop;  // at the shards for SHARD, else at the goods
};

struct SessionSetup {
    using Function = void (*)(ServerInfo& session);
    static bool Register(Function setup);
    static void RunAll(ServerInfo& session);
};

// SESSION_SETUP(ConnectModels) in a source runs ConnectModels(session) whenever a running game makes its ServerInfo.
#define SESSION_SETUP(function)                                                                                        \
    [[maybe_unused]] static const bool function##_registered = SessionSetup::Register(function);
