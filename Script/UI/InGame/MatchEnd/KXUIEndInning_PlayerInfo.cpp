#include "Script/UI/InGame/MatchEnd/KXUIEndInning_PlayerInfo.h"

#include "Script/Data/Tables/KFSLocalization.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Engine/Rules/KXRecorder.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/UI/InGame/MatchFacts.h"
#include "Script/UI/Widgets/OptionalParts.h"

void KXUIEndInning_PlayerInfo::SetPlayerInfo(const KXActor* actor) {
    Object().SetActive(actor != nullptr);
    if (!actor) return;
    const KXPlayerInfo& info = *actor->Info();
    const auto total = [&](eReadRecordToBatter record) {
        return ToInt(KXRecorder::GetTodayRecordOfHitter(record, &info.ServerBatterRecord));
    };
    Write(m_pHitterOrder, KFSLocalization::GetOrderHitter(info.eHitterOrderID));
    Write(playerName, Upper(MatchFacts::PlayerName(info)));
    Write(m_pTodayRecord, Format("{0} / {1}", total(eReadRecordToBatter::Hits), total(eReadRecordToBatter::Atbat)));
}

DESCRIBE(KXUIEndInning_PlayerInfo)
