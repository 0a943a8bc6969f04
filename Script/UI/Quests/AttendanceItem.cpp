#include "Script/UI/Quests/AttendanceItem.h"

#include "Script/ClientGameData/Attendance.h"
#include "Script/ClientGameData/GameDataManager.h"
#include "Script/ClientGameData/KXUtil_Purchase.h"
#include "Script/Data/Tables/KFSLocalization.h"
#include "Script/Data/Tables/Records/Chests.h"
#include "Script/Network/Messages/Rewards.h"
#include "Script/Records/Quests.h"
#include "Script/Session/ServerInfo.h"
#include "Script/UI/Framework/KXUtil_Reward.h"
#include "Script/UI/Framework/PopupManager.h"
#include "Script/UI/Shop/TrackTicket.h"
#include "engine/render/Theme.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/Tween.h"

using namespace ClientGameData;
using namespace Tcp::Session::Game;

namespace {

int BitOf(int day) { return 1 << (day - 1); }

}  // namespace

void AttendanceItem::Set(const StaticData::sd_AttendanceRewardInfo& row, Track track) {
    RewardInfo = &row;
    Type = track;
    ticket->onClaim = Call<&AttendanceItem::OnClick_GetReward>(this);
    ticket->kind->SetText(Format(KFSLocalization::Get("Attendance_Day"), row.Day));
    SetState();
}

int AttendanceItem::Today() const {
    return Type == Track::NewUser ? Model<Attendance>().ActiveLastDay_NewUser
                                  : Model<Attendance>().ActiveLastDay_ReturnUser;
}

StepState AttendanceItem::State() const {
    const PacketData::pd_AttendanceReward& record = Require(Model<Attendance>().pd_Attendance);
    const auto taken = Type == Track::NewUser ? record.new_user_reward_received : record.returning_user_reward_received;
    const bool isTaken = static_cast<int>(taken) & BitOf(RewardInfo->Day);
    return TrackStep{.isTaken = isTaken, .isLocked = Today() < RewardInfo->Day}.State();
}

void AttendanceItem::SetState() {
    const int day = RewardInfo->Day;
    const int64_t count = ReadInt(RewardInfo->ProvideItem_Count).value_or(0);
    const OfferItem item = OfferItem::Of(RewardInfo->ProvideItem_Type, RewardInfo->ProvideItem_IDN, count);
    ticket->Set(item, State(), Format(KFSLocalization::Get("Attendance_InDays"), day - Today()));
    ticket->SetRail(day, day < Today() ? 1 : day == Today() ? 0.5f : 0, day == Today());
    twin->Object().SetActive(RewardInfo->ProvideItem_Type == pe_ItemType::Chest && count == 2);
    twin->sprite = item.picture;
    twin->color = ticket->picture->color;
}

void AttendanceItem::OnClick_GetReward() {
    if (State() != StepState::Ready) {
        PopupManager::Instance()->Open_Popup_Toast(
            State() == StepState::Taken ? KFSLocalization::Get("Attendance_Taken")
                                        : Format(KFSLocalization::Get("Attendance_Later"), RewardInfo->Day - Today()));
        return;
    }
    if (std::exchange(m_isAsking, true)) return;
    AttendanceRewardReceive request;
    request.attendance_type = Type;
    request.receive_reward_day = static_cast<PacketData::eAttendanceReward>(BitOf(RewardInfo->Day));
    const auto apply = [track = Type](const AttendanceRewardReceiveAck& answer) {
        Model<Attendance>().Update_RecvieReward(track, answer.attendance_reward_info);
        KXUtil::Update_PurchaseItem(answer.results, eUpdateItem::Default);
    };
    const auto show = [this](const AttendanceRewardReceiveAck& answer) {
        SetState();
        KXUtil::Play_PurchaseItem(answer.results, Call<&AttendanceItem::PlayUnLock>(this));
    };
    ServerInfo::C2S_SendSession(request,
                                {.apply = apply, .owner = this, .show = show, .end = [this] { m_isAsking = false; }});
}

void AttendanceItem::PlayUnLock() {
    constexpr Vec3 Swollen{1.2f, 1.2f, 1};
    card->place.SetLocalScale(Swollen);
    Tween::Begin<TweenScale>(*card, TimeOf("NewScore"), Vec3(1, 1, 1));
}

DESCRIBE(AttendanceItem)
