#pragma once
// Names of sprites, colours, and what screens do with scene objects.
#include "Script/Framework/KXUtil.h"

namespace engine {
class BoxCollider;
class ClipPlayer;
class Sprite;
class StateAnimator;
struct Atlas;
struct HttpAnswer;
struct Texture;
}  // namespace engine
namespace StaticData {
struct sd_Appearance;
struct sd_Badge;
struct sd_ClubLeague;
struct sd_PlayerCard;
}  // namespace StaticData

namespace KXUtil {

// ---- sprites. Each name is a picture of Look/Pictures.tsv.
std::string Get_GoodsSpriteName(eGoodsType type);
std::string Get_GoodsSpriteName(eGoodsType type, int amount);  // heaps of gems and gold; else empty
std::string Get_GoodsSpriteBaseName(eGoodsType type);
std::string Get_MoneySpriteName(eGoodsType type);
inline std::string Get_PromotionBaseSpriteName(bool isNormal) { return isNormal ? "promo_item_01" : "promo_item_02"; }
std::string Get_MentalSpriteName(eMentalState state);
inline eChestType PicturedChest(eChestType type) {  // the free chest is shown as the common one
    return type == eChestType::Free_Chest ? eChestType::Common_Chest : type;
}
std::string Get_BoxSpriteName(eChestType type);
std::string Get_CloseBoxSpriteName(eChestType type);
std::string Get_BoxTopSpriteName(eChestType type);
std::string Get_BoxBottomSpriteName(eChestType type);
std::string Get_CardBackSpriteName(eCardGrade grade);
std::string Get_PlayerCardSpriteName(eCardGrade grade);
std::string Get_GradeSmallCardSpriteName(eCardGrade grade);
std::string Get_UniformName(int uniformIDN);                                             // empty when there is none
std::string GetSpriteName(pe_ItemType type, std::string_view key, int count);            // of an item in a shop row
std::shared_ptr<const Texture> GetPlayerTexture(const StaticData::sd_PlayerCard* card);  // or none
void Set_FrameSprite(const StaticData::sd_Appearance* frame, Sprite* sprite);            // with its effect
void Set_Badge(const StaticData::sd_Badge* badge, Sprite* sprite);

// ---- colours
Color Get_GradeColor(eCardGrade grade, std::string_view role);  // "LineUp", "GradientTop", "Count" ...
Color Get_LineUpGradeColor(eCardGrade grade, uint8_t alpha);
Color GetStatColor(float stat);

// ---- objects. A missing one is passed over.
void Activate(SceneObject* target, bool active);
void InActive_AllGameoObjects(std::span<const Ref<SceneObject>> objects, int activeIndex);  // shows one; -1: none
void Set_Transform(SceneObject* object, SceneObject* parent, Vec3 position = {}, Vec3 scale = {1, 1, 1});
// Copies of templates. They throw when the template is missing or the copy has no such component.
SceneObject* Get_GameObjectCloneFromResources(std::string_view path, SceneObject* parent, Vec3 position = {},
                                              Vec3 scale = {1, 1, 1});
template<class T> T* Get_GameObjectCloneFromResources(std::string_view path, SceneObject* parent, Vec3 position = {},
                                                      Vec3 scale = {1, 1, 1}) {
    if (T* part = Get_GameObjectCloneFromResources(path, parent, position, scale)->template Get<T>()) return part;
    throw std::runtime_error("[" + std::string(path) + "] " + FullName(typeid(T)) + " in Get_GameObjectClone");
}

// ---- the part of the screen beside the notch. `camera` is the whole screen, `device` the part that the system calls
// safe; without a camera that part is the answer.
Rect GetSafeArea(const Rect* camera, const Rect& device, float offset);

// ---- club leagues
int GetClubLeaguePoint(const StaticData::sd_ClubLeague& league, int rank, int wins);
eChestType GetClubLeagueChestType(int rank);

// ---- Not called by the game itself.
using AtlasSet = std::span<const std::shared_ptr<Atlas>>;
void SetUISpriteNameInAtlasSets(Sprite* sprite, std::string_view name, AtlasSet atlases);
void SetUIEmblemSpriteNameInAtlasSets(Sprite* sprite, std::string_view name, AtlasSet atlases);  // lit, dimmed
std::string Get_MentalTextColor(eMentalState state);  // as the label's own mark, like [8d7099]
std::string Get_StatChangeTextColor(std::optional<bool> isUp);
void ActivateCollider(BoxCollider* collider, bool active);
void StartTweenScale(const SceneObject* target);
SceneObject* Get_GameObjectClone(const SceneObject* object, SceneObject* parent, Vec3 position = {},
                                 Vec3 scale = {1, 1, 1});
bool SafePlayTweenEvent(const SceneObject* object, std::string_view eventName, float delay = 0);
bool SafeStopTweenEvent(const SceneObject* object, std::string_view eventName);               // false: no such event
float Get_Cliplength_fromAnimator(const StateAnimator* animator, std::string_view clipName);  // or 0
Routine<> WaitAnimationPlay(Ref<ClipPlayer> anim, std::string animName, float time = 0);      // 0: the clip's length
float GetNotch(const Rect& camera, const Rect& device, float offset);
eChestType GetChestType(std::string_view text);  // by a word in it, else the common chest
// Shows the time left; at its end the action runs instead.
void UpdateRemainTimeLabel(const Callback<const std::string&>& show, DateTime endTime, const Callback<>& finish = {});
Routine<> GetRequest(std::string uri, Callback<const HttpAnswer&> onResult);
void GetRequest(Component* host, std::string url, Callback<const HttpAnswer&> onResult);

}  // namespace KXUtil
