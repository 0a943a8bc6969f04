#include "Script/UI/Lobby/UserLevelUp.h"

#include "Script/Data/Tables/KXTableData.h"
#include "Script/Data/Tables/UserLevelTable.h"
#include "Script/Data/Texts/Extensions.h"
#include "Script/UI/Framework/ScreenSample.h"
#include "Script/UI/Kit/ListBox.h"
#include "engine/ui/Label.h"

namespace {

using LevelRow = StaticData::sd_UserLevel;
constexpr std::pair<eString, int32_t LevelRow::*> Bonuses[] = {
    {eString::Cards_S_Contact, &LevelRow::AddContact},   {eString::Cards_S_Power, &LevelRow::AddPower},
    {eString::Cards_S_Speed, &LevelRow::AddRunspeed},    {eString::Cards_S_Fielding, &LevelRow::AddDefend},
    {eString::Cards_S_Throwing, &LevelRow::AddThrow},    {eString::Cards_S_MPT, &LevelRow::AddStamina},
    {eString::Cards_S_Control, &LevelRow::AddControl},   {eString::Cards_S_Velocity, &LevelRow::AddVelocity},
    {eString::Cards_S_Movement, &LevelRow::AddMovement}, {eString::Cards_S_Spin, &LevelRow::AddSpin},
};

}  // namespace

void UserLevelUp::Set(int32_t level) {
    SetTexts(Extensions::Get(eString::Popup_UserLevelUp),
             Format("{0} {1}", Extensions::Get(eString::Common_Player_Level), level));

    auto& table = TableOf<UserLevelTable>();
    const LevelRow *now = table.Get_UserLevelInfo(level), *before = table.Get_UserLevelInfo(level - 1);
    std::vector<std::pair<eString, int32_t>> gains;
    for (const auto& [stat, bonus] : Bonuses)
        if (now && before && now->*bonus > before->*bonus) gains.emplace_back(stat, now->*bonus - before->*bonus);
    bonuses->Fill<UserLevelUpRow>(gains.size(), [&](UserLevelUpRow& row, size_t i) {
        row.stat->SetText(Extensions::Get(gains[i].first));
        row.gain->SetText(Format("+{0}", gains[i].second));
    });
}

DESCRIBE(UserLevelUp)
DESCRIBE(UserLevelUpRow)
SCREEN(UserLevelUp, [](UserLevelUp& popup) { popup.Set(3); })
