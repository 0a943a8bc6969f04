#include "Script/UI/Profile/Profile_Common_BuffTooltip.h"

#include "Script/Data/Tables/Records/PlayerCards.h"
#include "Script/Data/Texts/Extensions.h"
#include "engine/ui/Label.h"

namespace {

using UserLevel = StaticData::sd_UserLevel;
struct Bonus {
    eString name;
    int32_t UserLevel::*value;
};
constexpr Bonus Bonuses[] = {
    {eString::Cards_S_Contact, &UserLevel::AddContact},   {eString::Cards_S_Power, &UserLevel::AddPower},
    {eString::Cards_S_Speed, &UserLevel::AddRunspeed},    {eString::Cards_S_Fielding, &UserLevel::AddDefend},
    {eString::Cards_S_Throwing, &UserLevel::AddThrow},    {eString::Cards_S_MPT, &UserLevel::AddStamina},
    {eString::Cards_S_Control, &UserLevel::AddControl},   {eString::Cards_S_Velocity, &UserLevel::AddVelocity},
    {eString::Cards_S_Movement, &UserLevel::AddMovement}, {eString::Cards_S_Spin, &UserLevel::AddSpin}};

}  // namespace

int Profile_Common_BuffTooltip::Total(const StaticData::sd_UserLevel& level) {
    int total = 0;
    for (const Bonus& bonus : Bonuses) total += level.*bonus.value;
    return total;
}

void Profile_Common_BuffTooltip::Set(const StaticData::sd_UserLevel& level) {
    constexpr int HeightAroundLines = 68;
    constexpr float RoomBelowButton = 124;  // to the shelf with the line-up
    std::vector<std::string> names, values;
    for (const Bonus& bonus : Bonuses) {
        if (level.*bonus.value <= 0) continue;
        names.push_back(Extensions::Get(bonus.name));
        values.push_back(Format("+{0}", level.*bonus.value));
    }
    Object().SetActive(true);
    m_names->SetText(Join(names, "\n"));
    m_values->SetText(Join(values, "\n"));
    const float line = static_cast<float>(m_names->fontSize) * Label::LineStep;
    const int height = HeightAroundLines + ToInt(line * static_cast<float>(names.size()));
    m_box->SetHeight(height);
    m_box->Place().SetLocalPosition({0, std::max(static_cast<float>(height) / 2 - RoomBelowButton, 0.0f), 0});
}

DESCRIBE(Profile_Common_BuffTooltip)
