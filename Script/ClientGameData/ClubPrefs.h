#pragma once
// What this device remembers of the joined club. A record that was saved for another club reads as an empty one.
#include "Script/ClientGameData/ClubGroup.h"
#include "Script/ClientGameData/GameDataManager.h"
#include "Script/Session/PlayerPrefsInfo.h"

namespace ClientGameData::ClubPrefs {

template<std::derived_from<PlayerPrefsInfo::ClubRecord> T> T Load() {
    const auto saved = PlayerPrefsInfo::GetInfoByAccount<T>();
    return saved && saved->ClubIdx == Model<ClubGroup>().m_ClubInfo->club_idx ? *saved : T();
}

template<std::derived_from<PlayerPrefsInfo::ClubRecord> T> void Save(T record) {
    record.ClubIdx = Model<ClubGroup>().m_ClubInfo->club_idx;
    PlayerPrefsInfo::SetInfoByAccout(record);
}

}  // namespace ClientGameData::ClubPrefs
