// What the developer's tools change in a team. They edit each player's own copy of his card and of his server record.
#include "Script/Data/Rules/CalcStatPlayer.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Action/KXPlayerModel.h"
#include "Script/Match/Engine/KXTeam.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Players/KXPlayerInfo.h"

void KXTeam::SwapDefensPos(eDefensePosition one, eDefensePosition other) {
    KXActor *first = GetActorToDefender(one), *second = GetActorToDefender(other);
    if (one == other || !first || !second) return;
    m_dicActorToDefPos.Set(one, second);
    m_dicActorToDefPos.Set(other, first);
    first->Info()->eDefensePos = other;
    second->Info()->eDefensePos = one;
}

void KXTeam::SetCheatSkill() {
    const Vec3 skills = Single::Hard()->m_vSkill;
    ForEachToEnterActor([&](eEnterOrder orderID) {
        KXActor* actor = GetActorToOrderID(orderID);
        if (!actor) return;
        StaticData::sd_PlayerCard& card = actor->Info()->OwnCard();
        card.Skill1 = static_cast<int>(skills.x);
        card.Skill2 = static_cast<int>(skills.y);
        card.Skill3 = static_cast<int>(skills.z);
    });
}

void KXTeam::ChangeLevel(KXPlayerInfo& player, int level, int userLevel) {
    const auto& old = player.m_pServerPlayerInfo;
    auto record = std::make_shared<ObscuredPlayerInfo>();
    record->Data =
        std::make_shared<PacketData::pd_PlayerData>(old && old->Data ? *old->Data : PacketData::pd_PlayerData());
    record->Data->player_idn = player.CardUID;
    record->Data->player_level = static_cast<int16_t>(level);
    record->Stats =
        std::make_shared<ClientGameData::ObscuredPlayerStatData>(CalcStatPlayer(player.Card(), level, userLevel));
    player.m_pServerPlayerInfo = std::move(record);
}

void KXTeam::CheatPlayerLv(int level) {
    for (const auto& [orderID, actor] : m_dicActorToEnter) ChangeLevel(*actor->Info(), level, 0);
}

void KXTeam::CheatUserLv(int userLevel) {
    for (const auto& [orderID, actor] : m_dicActorToEnter)
        ChangeLevel(*actor->Info(), actor->Info()->GetLevel(false), userLevel);
}

void KXTeam::CheatPlayerUnifrom(std::string_view uniform, bool isHome) {
    m_pInfo->strUniformInfo = uniform;
    m_wearsHomeSet = isHome;
    for (const auto& [orderID, actor] : m_dicActorToEnter)
        if (actor->Model()) actor->Model()->ChangeUniform(uniform, isHome ? eHomeGround::Home : eHomeGround::Away);
}
