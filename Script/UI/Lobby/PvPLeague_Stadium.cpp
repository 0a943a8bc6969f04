#include "Script/UI/Lobby/PvPLeague_Stadium.h"

#include "Script/Data/Tables/Records/PlayerCards.h"
#include "Script/Data/Texts/KXUtil_Look.h"
#include "engine/ui/Tween.h"
#include "engine/ui/Widget.h"

PvPLeague_Stadium& PvPLeague_Stadium::Make(const StaticData::sd_LeagueInfo& league, SceneObject& parent) {
    auto& stadium = *KXUtil::Get_GameObjectCloneFromResources<PvPLeague_Stadium>(
        "UI/Prefab/Stadiums/" + league.ResourceName(), &parent);
    stadium.Object().name = league.ResourceName();
    StretchBelow(parent);
    return stadium;
}

void PvPLeague_Stadium::SetActvie_Balloon(bool actvie, bool playAnim) {
    m_GoBalloon->SetActive(actvie);
    mAnimBalloon->SetEnabled(playAnim);
}

void PvPLeague_Stadium::MoveTo(SceneObject& parent) {
    KXUtil::Set_Transform(&Object(), &parent);
    StretchBelow(parent);
}

DESCRIBE(PvPLeague_Stadium)
