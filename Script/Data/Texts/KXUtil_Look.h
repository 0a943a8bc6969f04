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
std::string Get_GoodsSpriteName(eGoodsType eType);
std::string Get_GoodsSpriteName(eGoodsType eType, int iAmount);  // heaps of gems and gold; else empty
std::string Get_GoodsSpriteBaseName(eGoodsType eType);
std::string Get_MoneySpriteName(eGoodsType eType);
inline std::string Get_PromotionBaseSpriteName(bool bNormal) { return bNormal ? "promo_item_01" : "promo_item_02"; }
std::string Get_MentalSpriteName(eMentalState eState);
inline eChestType PicturedChest(eChestType eType) {  // the free chest is shown as the common one
    return eType == eChestType::Free_Chest ? eChestType::Common_Chest : eType;
}
std::string Get_BoxSpriteName(eChestType eType);
std::string Get_CloseBoxSpriteName(eChestType eType);
std::string Get_BoxTopSpriteName(eChestType eType);
std::string Get_BoxBottomSpriteName(eChestType eType);
std::string Get_CardBackSpriteName(eCardGrade eGrade);
std::string Get_PlayerCardSpriteName(eCardGrade eGrade);
std::string Get_GradeSmallCardSpriteName(eCardGrade eGrade);
std::string Get_UniformName(int iUniformIDN);                                             // empty when there is none
std::string GetSpriteName(pe_ItemType eType, std::string_view strKey, int iCount);        // of an item in a shop row
std::shared_ptr<const Texture> GetPlayerTexture(const StaticData::sd_PlayerCard* pCard);  // or none
void Set_FrameSprite(const StaticData::sd_Appearance* pFrame, Sprite* pSprite);           // with its effect
void Set_Badge(const StaticData::sd_Badge* pBadge, Sprite* pSprite);

// ---- colours
Color Get_GradeColor(eCardGrade eGrade, std::string_view strRole);  // "LineUp", "GradientTop", "Count" ...
Color Get_LineUpGradeColor(eCardGrade eGrade, uint8_t uAlpha);
Color GetStatColor(float fStat);

// ---- objects. A missing one is passed over.
void Activate(SceneObject* _goTarget, bool _bActive);
void InActive_AllGameoObjects(std::span<const Ref<SceneObject>> _gos, int _activeindex);  // shows one; -1: none
void Set_Transform(SceneObject* _o, SceneObject* _parent, Vec3 _pos = {}, Vec3 _scale = {1, 1, 1});
// Copies of templates. They throw when the template is missing or the copy has no such component.
SceneObject* Get_GameObjectCloneFromResources(std::string_view strPath, SceneObject* _parent, Vec3 _pos = {},
                                              Vec3 _scale = {1, 1, 1});
template<class T> T* Get_GameObjectCloneFromResources(std::string_view strPath, SceneObject* _parent, Vec3 _pos = {},
                                                      Vec3 _scale = {1, 1, 1}) {
    if (T* pPart = Get_GameObjectCloneFromResources(strPath, _parent, _pos, _scale)->template Get<T>()) return pPart;
    throw std::runtime_error("[" + std::string(strPath) + "] " + FullName(typeid(T)) + " in Get_GameObjectClone");
}

// ---- the part of the screen beside the notch; without a camera the device's
Rect GetSafeArea(const Rect* pCamera, const Rect& vDevice, float fOffset);

// ---- club leagues
int GetClubLeaguePoint(const StaticData::sd_ClubLeague& league, int iRank, int iWins);
eChestType GetClubLeagueChestType(int iRank);

// ---- Not called by the game itself.
using AtlasSet = std::span<const std::shared_ptr<Atlas>>;
void SetUISpriteNameInAtlasSets(Sprite* pSprite, std::string_view strName, AtlasSet atlases);
void SetUIEmblemSpriteNameInAtlasSets(Sprite* pSprite, std::string_view strName, AtlasSet atlases);  // lit, dimmed
std::string Get_MentalTextColor(eMentalState eState);  // as the label's own mark, like [8d7099]
std::string Get_StatChangeTextColor(std::optional<bool> bUp);
void ActivateCollider(BoxCollider* _collider, bool _bActive);
void StartTweenScale(const SceneObject* _goTarget);
SceneObject* Get_GameObjectClone(const SceneObject* _o, SceneObject* _parent, Vec3 _pos = {}, Vec3 _scale = {1, 1, 1});
bool SafePlayTweenEvent(const SceneObject* _goObject, std::string_view _strEventName, float fDelay = 0);
bool SafeStopTweenEvent(const SceneObject* _goObject, std::string_view _strEventName);        // false: no such event
float Get_Cliplength_fromAnimator(const StateAnimator* animator, std::string_view clipName);  // or 0
Routine<> WaitAnimationPlay(Ref<ClipPlayer> anim, std::string animName, float time = 0);      // 0: the clip's length
float GetNotch(const Rect& vCamera, const Rect& vDevice, float fOffset);
eChestType GetChestType(std::string_view strText);  // by a word in it, else the common chest
// Shows the time left; at its end the action runs instead.
void UpdateRemainTimeLabel(const Callback<const std::string&>& pShow, DateTime endTime, const Callback<>& pFinish = {});
Routine<> GetRequest(std::string uri, Callback<const HttpAnswer&> onResult);
void GetRequest(Component* pHost, std::string url, Callback<const HttpAnswer&> onResult);

}  // namespace KXUtil
