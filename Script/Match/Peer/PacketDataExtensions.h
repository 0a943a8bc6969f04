#pragma once
// Converts the match's play structures to the records that the peer gets, and back. Enumerations that only the match
// knows travel as the names of their members; an unknown name reads as 0.
#include <memory>

struct CatchBallInfo;
struct CheckAIResultToCatchedAction;
struct HitFlyHistory;
struct HitInfo;
struct RunParam;
struct ThrowActionInfo;

namespace PacketData {

struct pd_CatchBallInfo;
struct pd_CheckAIResultToCatchedAction;
struct pd_HitFlyHistory;
struct pd_RunParam;
struct pd_SwingData;
struct pd_ThrowActionInfo;

struct PacketDataExtensions {
    static std::shared_ptr<pd_HitFlyHistory> ToPacketData(const HitFlyHistory& play);
    static HitFlyHistory ToData(const pd_HitFlyHistory& record);
    static std::shared_ptr<pd_CatchBallInfo> ToPacketData(const CatchBallInfo& play);
    static CatchBallInfo ToData(const pd_CatchBallInfo& record);
    static std::shared_ptr<pd_ThrowActionInfo> ToPacketData(const ThrowActionInfo& play);
    static ThrowActionInfo ToData(const pd_ThrowActionInfo& record);
    static std::shared_ptr<pd_SwingData> ToPacketData(const HitInfo& play);
    static HitInfo ToData(const pd_SwingData& record);  // its flight is still to be worked out
    static std::shared_ptr<pd_RunParam> ToPacketData(const RunParam& play);
    static RunParam ToData(const pd_RunParam& record);
    static std::shared_ptr<pd_CheckAIResultToCatchedAction> ToPacketData(const CheckAIResultToCatchedAction& play);
    static CheckAIResultToCatchedAction ToData(const pd_CheckAIResultToCatchedAction& record);
};

}  // namespace PacketData
