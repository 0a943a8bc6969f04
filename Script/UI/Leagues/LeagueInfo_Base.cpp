#include "Script/UI/Leagues/LeagueInfo_Base.h"

#include "Script/Data/Tables/KFSLocalization.h"
#include "Script/Data/Tables/ProgressTables.h"
#include "Script/Data/Texts/Extensions.h"
#include "Script/Data/Texts/KXUtil_Look.h"
#include "Script/UI/Leagues/LeagueAccess.h"
#include "Script/UI/Leagues/LeagueRules.h"
#include "Script/UI/Leagues/TrophyPartition.h"
#include "Script/UI/Lobby/PvPLeague_Stadium.h"
#include "engine/scene/Template.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"

void LeagueInfo_Base::Set(const StaticData::sd_LeagueInfo& info, const Cards& /*cards*/, Actions actions) {
    m_actions = std::move(actions);
    m_leagueName->SetText(Extensions::Format(eString::Common_League, info.LeagueIDN));
    m_stadiumName->SetText(KFSLocalization::Get(info.League + "_subtitle"));
    m_emblem->sprite = m_progressStart->sprite = Format("Emblem.{0}", info.LeagueIDN);
    if (mLeagueInfo && mLeagueInfo->LeagueIDN == info.LeagueIDN) return;

    Release();
    mLeagueInfo = &info;
    mStadium = &PvPLeague_Stadium::Make(info, *m_stadiumparent);
    TrophyPartition& cutLine = AddPartition();
    cutLine.Set(info.CutLine);
    cutLine.Place().SetLocalPosition({m_partitionRoot->Place().ToLocal(m_progressStart->Place().Position()).x, 0, 0});
    SetTrophy();
}

void LeagueInfo_Base::SetTrophy() {
    TrophyRewardTable::Rewards rewards = TableOf<TrophyRewardTable>().GetDataAll();
    std::erase_if(rewards, [&](const auto* reward) { return reward->RewardLeague != mLeagueInfo->League; });
    const auto width = static_cast<float>(m_partitionRoot->Width());
    for (size_t i = 0; i < rewards.size(); ++i) {
        TrophyPartition& partition = AddPartition();
        partition.Place().SetLocalPosition(
            {LeagueRules::PartitionOffset(i, rewards.size(), width, m_partitionMinSize), 0, 0});
        partition.Set(*rewards[i]);
    }
}

TrophyPartition& LeagueInfo_Base::AddPartition() {
    SceneObject& copy = *Instantiate(m_origin->Object(), &m_partitionRoot->Object());
    copy.SetActive(true);
    return *mlstPartition.emplace_back(copy.Get<TrophyPartition>());
}

void LeagueInfo_Base::Release() {
    for (const Ref<TrophyPartition>& partition : std::exchange(mlstPartition, {})) {
        partition->Release();
        Destroy(&partition->Object());
    }
    if (mStadium) Destroy(&mStadium->Object());
    mStadium = nullptr;
    mLeagueInfo = nullptr;
}

void LeagueInfo_Base::SetBoost(SceneObject& badge) const { KXUtil::Set_Transform(&badge, m_boostParent); }

void LeagueInfo_Base::OnInfoClick() { m_actions.onInfo(mLeagueInfo->LeagueIDN); }

DESCRIBE(LeagueInfo_Base)
