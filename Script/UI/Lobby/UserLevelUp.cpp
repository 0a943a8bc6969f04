#include "Script/UI/Lobby/UserLevelUp.h"

#include "Script/ClientGameData/GameDataManager.h"
#include "Script/ClientGameData/UserInfo.h"
#include "Script/Data/Tables/KXTableData.h"
#include "Script/Data/Tables/ProgressTables.h"
#include "Script/Data/Texts/Extensions.h"
#include "Script/Data/Texts/KXUtil_Look.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Presentation/SoundManagerKXT.h"
#include "Script/Records/Account.h"
#include "Script/UI/Framework/ScreenSample.h"
#include "Script/UI/Kit/KeyMotion.h"
#include "Script/UI/Kit/ListBox.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"

namespace {

using LevelRow = StaticData::sd_UserLevel;

struct Bonus {
    eString name;
    int32_t LevelRow::*value;
    std::string_view icon;
};
constexpr Bonus Bonuses[] = {
    {eString::Cards_S_Contact, &LevelRow::AddContact, "Mark.Target"},
    {eString::Cards_S_Power, &LevelRow::AddPower, "Power"},
    {eString::Cards_S_Speed, &LevelRow::AddRunspeed, "Shoe"},
    {eString::Cards_S_Fielding, &LevelRow::AddDefend, "Glove"},
    {eString::Cards_S_Throwing, &LevelRow::AddThrow, "Mark.Ball"},
    {eString::Cards_S_MPT, &LevelRow::AddStamina, "Jar"},
    {eString::Cards_S_Control, &LevelRow::AddControl, "Aim"},
    {eString::Cards_S_Velocity, &LevelRow::AddVelocity, "FourSeam"},
    {eString::Cards_S_Movement, &LevelRow::AddMovement, "Sinker"},
    {eString::Cards_S_Spin, &LevelRow::AddSpin, "Curve"},
};

}  // namespace

void UserLevelUp::Set(int32_t newLevel) {
    source->sprite = "Toy.Jump.Captain." +
                     KXUtil::Get_UniformName(ClientGameData::Model<ClientGameData::UserInfo>().Data().UseUniformIDN);
    level->SetText(std::to_string(newLevel));

    auto& table = TableOf<UserLevelTable>();
    const LevelRow *now = table.Get_UserLevelInfo(newLevel), *before = table.Get_UserLevelInfo(newLevel - 1);
    std::vector<const Bonus*> raised;
    for (const Bonus& bonus : Bonuses)
        if (now && before && now->*bonus.value > before->*bonus.value) raised.push_back(&bonus);
    bonuses->Fill<UserLevelUpRow>(raised.size(), [&](UserLevelUpRow& row, size_t i) {
        row.icon->sprite = raised[i]->icon;
        row.stat->SetText(Extensions::Get(raised[i]->name));
        row.gain->SetText(Format("+{0}", now->*raised[i]->value - before->*raised[i]->value));
    });
    constexpr float AroundRows = 104, RowHeight = 64;
    facts->SetHeight(AroundRows + RowHeight * static_cast<float>(raised.size()));
    facts->Object().SetActive(false);
    motion->Play("Open");
    Single::Sound()->PlayOneShotSoundEffect(eSoundID::Soundeffect_level_up_01, &Object());
}

void UserLevelUp::OnFrame() {
    if (!motion->Playing()) facts->Object().SetActive(true);
}

void UserLevelUp::OnClick_Next() { motion->Playing() ? motion->Finish() : Hide(); }

DESCRIBE(UserLevelUp)
DESCRIBE(UserLevelUpRow)
SCREEN(UserLevelUp, [](UserLevelUp& popup) { popup.Set(5); })
