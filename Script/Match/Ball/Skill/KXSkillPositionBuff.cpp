/*
 * Looks up the player's position in a table of four gifts and answers the skill queries from its
 * row: a stat bonus, a percentage, an effect and a description. At other positions the bonuses are
 * 0, the effect passed in is kept and the description is empty.
 */
#include "Script/Match/Ball/Skill/KXSkillPositionBuff.h"

#include "Script/Data/Texts/Extensions.h"
#include "Script/Framework/Ids/eCommonEffect.h"
#include "Script/Match/Players/KXPlayerInfo.h"

namespace {

struct Gift {
    eDefensePosition position;
    eStatType stat;
    int special;  // the number of the stat's special value; the percentage's is the next
    eCommonEffect effect;
    eString description;
};
constexpr Gift Gifts[] = {
    {eDefensePosition::BASE1, eStatType::Power, 1, eCommonEffect::FX_Skill_Pavo_01,
     eString::Skill_Description_110079_1B},
    {eDefensePosition::BASE2, eStatType::RunSpeed, 3, eCommonEffect::FX_Skill_Pavo_02,
     eString::Skill_Description_110079_2B},
    {eDefensePosition::BASE3, eStatType::Throwing, 5, eCommonEffect::FX_Skill_Pavo_03,
     eString::Skill_Description_110079_3B},
    {eDefensePosition::SHORTSTOP, eStatType::Defend, 7, eCommonEffect::FX_Skill_Pavo_04,
     eString::Skill_Description_110079_SS},
};
// The pointer leads into the constant table, so it stays valid; it is null for a position without
// a row.
const Gift* GiftAt(eDefensePosition position) {
    const auto found = std::ranges::find(Gifts, position, &Gift::position);
    return found != std::end(Gifts) ? found : nullptr;
}

}  // namespace

int KXSkillPositionBuff::GetSkillStat(KXPlayerInfo* info, eStatType stat) {
    const Gift* gift = GiftAt(info->eDefensePos);
    return gift && gift->stat == stat ? Special(info, gift->special) : 0;
}
int KXSkillPositionBuff::PercentAt(const KXPlayerInfo* info, eDefensePosition position) {
    // `position` must have a row in Gifts, as the result of GiftAt is used directly. At SHORTSTOP
    // `special` is 7, so the percentage is special value 8.
    return info->eDefensePos == position ? Special(info, GiftAt(position)->special + 1) : 0;
}
eCommonEffect KXSkillPositionBuff::GetSkillEffect(KXPlayerInfo* info, eEffectActive, eCommonEffect effect) {
    const Gift* gift = GiftAt(info->eDefensePos);
    return gift ? gift->effect : effect;
}
std::string KXSkillPositionBuff::HiddenSkillDescription(eDefensePosition position) {
    const Gift* gift = GiftAt(position);
    return gift ? Extensions::Get(gift->description) : std::string();
}
