#include "Script/UI/ClubLeague/Control_ClubStadiumBase.h"

#include "Script/UI/Controls/ClubLeagueSubColor.h"
#include "engine/ui/Tween.h"

namespace {

struct StadiumModel {
    std::string_view PoolKey, Path;
};
constexpr StadiumModel Models[] = {
    // by league
    {"ClubStadium_Bronze", "UI/Prefab/ClubLeague/Stadiums/ClubStadium_Bronze"},
    {"ClubStadium_Silver", "UI/Prefab/ClubLeague/Stadiums/ClubStadium_Silver"},
    {"ClubStadium_Gold", "UI/Prefab/ClubLeague/Stadiums/ClubStadium_Gold"},
    {"ClubStadium_Platinum", "UI/Prefab/ClubLeague/Stadiums/ClubStadium_Platinum"},
};
constexpr Vec3 FullSize{1, 1, 1};

}  // namespace

Control_ClubStadiumBase* Control_ClubStadiumBase::Get(eClubLeague league, int tier, SceneObject& parent) {
    const StadiumModel& model = Models[static_cast<size_t>(league)];
    auto* stadium = static_cast<Control_ClubStadiumBase*>(Take(model.PoolKey, model.Path, &parent));
    stadium->Set(tier);
    return stadium;
}

void Control_ClubStadiumBase::Return(Ref<Control_ClubStadiumBase>& held) {
    if (held) held->ReturnPool();
    held = nullptr;
}

void Control_ClubStadiumBase::Set(int tier) const {
    for (ClubLeagueSubColor* part : Object().AllDown<ClubLeagueSubColor>(true)) part->SetColor(tier);
}

void Control_ClubStadiumBase::SetParent(SceneObject& parent, bool isTween) {
    Object().SetParent(&parent, true);
    prevPos = Place().LocalPosition();
    prevScale = Place().LocalScale();
    if (isTween) return GlideTo({}, FullSize);
    Tween_Position->SetEnabled(false);
    Tween_Scale->SetEnabled(false);
    Place().SetLocalPosition({});
    Place().SetLocalScale(FullSize);
    Place().SetLocalEuler({});
}

void Control_ClubStadiumBase::PlayPrevValue() { GlideTo(prevPos, prevScale); }

void Control_ClubStadiumBase::GlideTo(Vec3 position, Vec3 scale) {
    Tween::Begin<TweenPosition>(Object(), Tween_Position->duration, position);
    Tween::Begin<TweenScale>(Object(), Tween_Scale->duration, scale);
}

DESCRIBE(Control_ClubStadiumBase)
