#include "Script/Data/Texts/KXUtil_Look.h"

#include <cstdio>
#include <stdexcept>

#include "Script/Data/Tables/KXTableData.h"
#include "Script/Data/Tables/Records/Appearance.h"
#include "Script/Data/Tables/Records/Leagues.h"
#include "Script/Data/Tables/Records/PlayerCards.h"
#include "Script/Data/Tables/UniformTable.h"
#include "Script/Data/Texts/KXUtil_Text.h"
#include "Script/Framework/Single.h"
#include "Script/Records/ServerTime.h"
#include "engine/anim/ClipPlayer.h"
#include "engine/anim/Tween.h"
#include "engine/net/Http.h"
#include "engine/physics/Physics.h"
#include "engine/render/Texture.h"
#include "engine/render/Theme.h"
#include "engine/scene/Template.h"
#include "engine/ui/ColorTag.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/Tween.h"

namespace {

// One value for each grade from Common to Legendary; the last one for all others too.
template<class T> const T& ByGrade(const T (&list)[4], int grade) {
    return list[grade >= 1 && grade <= 3 ? grade - 1 : 3];
}
int GradeOf(eCardGrade grade) { return static_cast<int>(grade); }

}  // namespace

// ---- sprites

std::string KXUtil::Get_GoodsSpriteName(eGoodsType type) {
    return type == eGoodsType::GEM     ? "icon_item_21"
           : type == eGoodsType::QUEST ? "icon_item_30"
           : type == eGoodsType::SHARD ? "icon_item_50"
                                       : "icon_item_11";
}
std::string KXUtil::Get_GoodsSpriteName(eGoodsType type, int amount) {
    if (type == eGoodsType::GEM) return amount < 500 ? "icon_item_21" : amount < 1000 ? "icon_item_22" : "icon_item_25";
    if (type == eGoodsType::GOLD)
        return amount < 10000 ? "icon_item_12" : amount < 20000 ? "icon_item_13" : "icon_item_14";
    return {};
}
std::string KXUtil::Get_GoodsSpriteBaseName(eGoodsType type) {
    return type == eGoodsType::GEM ? "icon_item_20" : type == eGoodsType::QUEST ? "icon_item_30" : "icon_item_10";
}
std::string KXUtil::Get_MoneySpriteName(eGoodsType type) {
    return type == eGoodsType::GEM     ? "icon_cash"
           : type == eGoodsType::QUEST ? "icon_quest"
           : type == eGoodsType::SHARD ? "icon_shard"
                                       : "icon_gold";
}
std::string KXUtil::Get_MentalSpriteName(eMentalState state) {
    return "icon_mental_" + std::to_string(static_cast<int>(state) + 1);
}
std::string KXUtil::Get_BoxSpriteName(eChestType type) {
    switch (type) {
    case eChestType::Tutorial_Chest: return "icon_item_01";
    case eChestType::Score_Chest: return "icon_item_00";
    case eChestType::Free_Chest: return {};
    case eChestType::ChanceChest_Wood: return "icon_item_club_01";
    case eChestType::ChanceChest_Bronze: return "icon_item_club_02";
    case eChestType::ChanceChest_Silver: return "icon_item_club_03";
    case eChestType::ChanceChest_Gold:
    case eChestType::ChanceChest_Legendary: return "icon_item_club_04";
    case eChestType::SeasonPassBonusOne: return "icon_item_06";
    default: return "icon_item_0" + std::to_string(static_cast<int>(type) - 2);  // 1 for Common_Chest, and so on
    }
}
namespace {
std::string BoxEnding(eChestType type) {
    static constexpr const char* Endings[] = {"01",      "00",      "04",      "01",      "02",      "03",
                                              "04",      "05",      "09",      "10",  // by eChestType
                                              "club_01", "club_02", "club_03", "club_04", "club_04", "11"};
    const auto i = static_cast<size_t>(type);
    return i < std::size(Endings) ? Endings[i] : "04";
}
}  // namespace
std::string KXUtil::Get_CloseBoxSpriteName(eChestType type) { return "Box_close_" + BoxEnding(type); }
std::string KXUtil::Get_BoxTopSpriteName(eChestType type) { return "Box_top_" + BoxEnding(type); }
std::string KXUtil::Get_BoxBottomSpriteName(eChestType type) { return "Box_down_" + BoxEnding(type); }
std::string KXUtil::Get_CardBackSpriteName(eCardGrade grade) {
    static constexpr const char* Names[] = {"card_back_01", "card_back_02", "card_back_03", "card_back_04"};
    return ByGrade(Names, GradeOf(grade));
}
std::string KXUtil::Get_PlayerCardSpriteName(eCardGrade grade) {
    if (grade < eCardGrade::Common || grade > eCardGrade::Legendary) return {};
    return "icon_item_" + std::to_string(GradeOf(grade) + 30);
}
std::string KXUtil::Get_GradeSmallCardSpriteName(eCardGrade grade) {
    return Format("grade_img_{0:D2}", GradeOf(grade));
}
std::string KXUtil::Get_UniformName(int uniformIDN) {
    const auto* uniform = TableOf<UniformTable>().Get_UniformInfo(uniformIDN);
    return uniform ? uniform->UniformName : "";
}
std::string KXUtil::GetSpriteName(pe_ItemType type, std::string_view key, int count) {
    const std::string plain = Replace(Replace(key, "[", ""), "]", "");
    switch (type) {
    case pe_ItemType::Goods: return Get_GoodsSpriteName(KXUtil::StringToEnum<eGoodsType>(plain), count);
    case pe_ItemType::Chest: return Get_BoxSpriteName(KXUtil::StringToEnum<eChestType>(plain));
    case pe_ItemType::Player: return Get_PlayerCardSpriteName(KXUtil::StringToEnum<eCardGrade>(plain));
    case pe_ItemType::Uniform: {
        const int uniformIDN = static_cast<int>(ReadInt(plain).value_or(0));
        const auto* uniform = TableOf<UniformTable>().Get_UniformInfo(uniformIDN);
        return uniform ? uniform->spriteName : "";
    }
    default: return {};
    }
}

// ---- sprites on the screens

void KXUtil::SetUISpriteNameInAtlasSets(Sprite* sprite, std::string_view name, AtlasSet atlases) {
    if (!sprite || atlases.empty()) return;
    sprite->sprite = name;
    if (sprite->atlas && sprite->atlas->Has(sprite->sprite)) return;
    const auto found = std::find_if(atlases.begin(), atlases.end(),
                                    [&](const auto& atlas) { return atlas && atlas->Has(sprite->sprite); });
    sprite->atlas = found == atlases.end() ? nullptr : *found;
}
void KXUtil::SetUIEmblemSpriteNameInAtlasSets(Sprite* sprite, std::string_view name, AtlasSet atlases) {
    const size_t i = name.find("_dis") == std::string_view::npos ? 0 : 1;
    if (!sprite || i >= atlases.size()) return;
    sprite->atlas = atlases[i];
    sprite->sprite = Replace(name, "_dis", "");
}

namespace {
SceneObject* Decorate(Sprite& sprite, const std::string& name, const std::string& effectPath) {
    sprite.sprite = name;
    for (SceneObject* old : std::vector(sprite.Object().Children())) Destroy(old);
    if (effectPath.empty() || effectPath == "None") return nullptr;
    SceneObject* effect = Instantiate(Template::FromContent(effectPath));
    if (effect) KXUtil::Set_Transform(effect, &sprite.Object());
    return effect;
}
}  // namespace
void KXUtil::Set_FrameSprite(const StaticData::sd_Appearance* frame, Sprite* sprite) {
    if (frame && sprite) Decorate(*sprite, frame->ProfileName, frame->ProfileEffect);
}
void KXUtil::Set_Badge(const StaticData::sd_Badge* badge, Sprite* sprite) {
    SceneObject* effect = badge && sprite ? Decorate(*sprite, badge->ProfileName, badge->ProfileEffect) : nullptr;
    if (!effect) return;
    for (Widget* widget : effect->AllDown<Widget>()) {
        widget->depth = sprite->depth + 1;
        widget->SetSize(sprite->Width(), sprite->Height());
    }
}

// ---- colours

Color KXUtil::Get_LineUpGradeColor(eCardGrade grade, uint8_t alpha) {
    return Get_GradeColor(grade, "LineUp").WithAlpha(static_cast<float>(alpha) / 255);
}
Color KXUtil::Get_GradeColor(eCardGrade grade, std::string_view role) {
    static constexpr const char* Grades[] = {"Common", "Rare", "Epic", "Legendary"};
    return ColorOf(Format("Grade.{0}.{1}", ByGrade(Grades, GradeOf(grade)), role));
}
Color KXUtil::GetStatColor(float stat) {
    for (const int limit : {100, 150, 200, 250})
        if (stat < static_cast<float>(limit)) return ColorOf(Format("Stat.Below{0}", limit));
    return ColorOf("Stat.Highest");
}
std::string KXUtil::Get_MentalTextColor(eMentalState state) {
    const bool listed = state >= eMentalState::BreakDown && state <= eMentalState::High;
    return ColorTag(ColorOf(Format("Mental.{0}", listed ? state : eMentalState::High)));
}
std::string KXUtil::Get_StatChangeTextColor(std::optional<bool> isUp) {
    return isUp ? ColorTag(ColorOf(*isUp ? "Stat.Up" : "Stat.Down")) : "";
}

// ---- objects

void KXUtil::Activate(SceneObject* target, bool active) {
    if (target) target->SetActive(active);
}
void KXUtil::InActive_AllGameoObjects(std::span<const Ref<SceneObject>> objects, int activeIndex) {
    for (const auto& object : objects) Activate(object, false);
    if (activeIndex >= 0 && activeIndex < static_cast<int>(objects.size()))
        Activate(objects[static_cast<size_t>(activeIndex)], true);
}
void KXUtil::ActivateCollider(BoxCollider* collider, bool active) {
    if (collider) collider->SetEnabled(active);
}
void KXUtil::Set_Transform(SceneObject* object, SceneObject* parent, Vec3 position, Vec3 scale) {
    object->SetParent(parent);
    object->place.SetLocalPosition(position);
    object->place.SetLocalScale(scale);
}
void KXUtil::StartTweenScale(const SceneObject* target) {
    auto* tween = target ? target->Get<TweenScale>() : nullptr;
    if (!tween) return;
    tween->Reset();
    tween->PlayForward();
}
SceneObject* KXUtil::Get_GameObjectClone(const SceneObject* object, SceneObject* parent, Vec3 position, Vec3 scale) {
    SceneObject* copy = object ? Instantiate(*object) : nullptr;
    if (copy) Set_Transform(copy, parent, position, scale);
    return copy;
}
SceneObject* KXUtil::Get_GameObjectCloneFromResources(std::string_view path, SceneObject* parent, Vec3 position,
                                                      Vec3 scale) {
    SceneObject* object = Instantiate(Template::FromContent(path));
    if (!object) throw std::runtime_error("Resource load failed : " + std::string(path));
    Set_Transform(object, parent, position, scale);
    return object;
}

// ---- movements and clips

bool KXUtil::SafePlayTweenEvent(const SceneObject* object, std::string_view eventName, float delay) {
    TweenEvent* tween = eventName.empty() ? nullptr : FindTween(object, eventName);
    if (!tween) return false;
    if (delay > 0 && tween->values.Has("delay")) tween->values["delay"] = ShortText(delay);
    tween->Stop();
    tween->Play();
    return true;
}
bool KXUtil::SafeStopTweenEvent(const SceneObject* object, std::string_view eventName) {
    TweenEvent* tween = eventName.empty() ? nullptr : FindTween(object, eventName);
    if (tween) tween->Stop();
    return tween != nullptr;
}
float KXUtil::Get_Cliplength_fromAnimator(const StateAnimator* animator, std::string_view clipName) {
    return animator ? Clips().Length(clipName) : 0;  // an animator may play any clip of the content
}
Routine<> KXUtil::WaitAnimationPlay(Ref<ClipPlayer> anim, std::string animName, float time) {
    if (!anim) co_return;
    if (animName.empty()) animName = anim->defaultClip;
    if (!anim->Play(animName)) co_return;
    co_await Seconds(time == 0 ? anim->State(animName)->Length() : time);
}

// ---- the screen

namespace {
float NotchOf(const Rect& camera, const Rect& device) { return camera.width - device.width; }
}  // namespace
Rect KXUtil::GetSafeArea(const Rect* camera, const Rect& device, float offset) {
    if (!camera) return device;
    if (*camera == device) return *camera;
    const float inset = (device.x != 0 ? device.x : NotchOf(*camera, device)) + offset;
    return {inset, 0, camera->width - 2 * inset, camera->height};
}
float KXUtil::GetNotch(const Rect& camera, const Rect& device, float offset) {
    const float notch = camera == device ? device.x : NotchOf(camera, device);
    Log(Format("notch : {0}\noffset : {1}\nsafe area : {2}, {3}", notch, offset, device.x, NotchOf(camera, device)));
    return notch + offset;
}

// ---- the rest

std::shared_ptr<const Texture> KXUtil::GetPlayerTexture(const StaticData::sd_PlayerCard* card) {
    return card ? Texture::FromContent("UI/Texture/Player/" + card->PlayerName + "_B") : nullptr;
}
int KXUtil::GetClubLeaguePoint(const StaticData::sd_ClubLeague& league, int rank, int wins) {
    const int trophies[] = {league.AddTrophy1st, league.AddTrophy2nd, league.AddTrophy3rd, league.AddTrophy4th,
                            league.AddTrophy5th};
    return (rank >= 1 && rank <= 5 ? trophies[rank - 1] : 0) + wins * league.AddTrophyWins;
}
eChestType KXUtil::GetClubLeagueChestType(int rank) {
    return rank == 1   ? eChestType::ChanceChest_Gold
           : rank == 2 ? eChestType::ChanceChest_Silver
           : rank == 3 ? eChestType::ChanceChest_Bronze
                       : eChestType::ChanceChest_Wood;
}
eChestType KXUtil::GetChestType(std::string_view text) {
    for (eChestType type :
         {eChestType::Tutorial_Chest, eChestType::Score_Chest, eChestType::Free_Chest, eChestType::Rare_Chest,
          eChestType::Epic_Chest, eChestType::Legendary_Chest, eChestType::League_Chest}) {
        const std::string name = NameOf(type);
        if (text.find(name.substr(0, name.find('_'))) != std::string_view::npos) return type;
    }
    return eChestType::Common_Chest;
}
void KXUtil::UpdateRemainTimeLabel(const Callback<const std::string&>& show, DateTime endTime,
                                   const Callback<>& finish) {
    const TimeSpan left = endTime - ServerTime();
    if (left.ticks > 0) {
        show(KXUtil::GetTimeSpanThree(left));
    } else {
        finish();
    }
}

Routine<> KXUtil::GetRequest(std::string uri, Callback<const HttpAnswer&> onResult) {
    const std::string page(Split(uri, '/').back());
    const HttpAnswer answer = co_await HttpGet(uri);
    if (answer.Good()) {
        Log(page + ":\nReceived: " + answer.body);
    } else {
        LogError(page + (answer.connected ? ": HTTP Error: " + std::to_string(answer.status) + " " : ": Error: ") +
                 answer.error);
    }
    onResult(answer);
}
void KXUtil::GetRequest(Component* host, std::string url, Callback<const HttpAnswer&> onResult) {
    host->Start(GetRequest(std::move(url), std::move(onResult)));
}
