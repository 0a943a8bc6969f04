#pragma once
// Names of sprites, colours, and what screens do with scene objects. All of it is called as KXUtil::...
#include "Script/Game.h"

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

struct KXUtilLook {
    // ---- sprites. Each name is a picture of Look/Pictures.tsv.
    static std::string Get_GoodsSpriteName(eGoodsType eType);
    static std::string Get_GoodsSpriteName(eGoodsType eType, int iAmount);  // heaps of gems and gold; else empty
    static std::string Get_GoodsSpriteBaseName(eGoodsType eType);
    static std::string Get_MoneySpriteName(eGoodsType eType);
    static std::string Get_PromotionBaseSpriteName(bool bNormal) { return bNormal ? "promo_item_01" : "promo_item_02"; }
    static std::string Get_MentalSpriteName(eMentalState eState);
    static std::string Get_BoxSpriteName(eChestType eType);
    static std::string Get_CloseBoxSpriteName(eChestType eType) { return "Box_close_" + BoxEnding(eType); }
    static std::string Get_BoxTopSpriteName(eChestType eType) { return "Box_top_" + BoxEnding(eType); }
    static std::string Get_BoxBottomSpriteName(eChestType eType) { return "Box_down_" + BoxEnding(eType); }
    static std::string Get_CardBackSpriteName(eCardGrade eGrade);
    static std::string Get_PlayerCardSpriteName(eCardGrade eGrade);
    static std::string Get_GradeSmallCardSpriteName(eCardGrade eGrade);
    static std::string Get_UniformName(int iUniformIDN);  // empty when there is none
    static std::string GetSpriteName(pe_ItemType eType, std::string_view strKey,
                                     int iCount);  // of an item in a shop row

    // ---- sprites on the screens
    using AtlasSet = std::span<const std::shared_ptr<Atlas>>;
    static void SetUISpriteNameInAtlasSets(Sprite* pSprite, std::string_view strName, AtlasSet atlases);
    static void SetUIEmblemSpriteNameInAtlasSets(Sprite* pSprite, std::string_view strName,
                                                 AtlasSet atlases);                         // lit, dimmed
    static void Set_FrameSprite(const StaticData::sd_Appearance* pFrame, Sprite* pSprite);  // with its effect
    static void Set_Badge(const StaticData::sd_Badge* pBadge, Sprite* pSprite);

    // ---- colours; those of texts as the label's own mark, like [8d7099]
    static Color Get_LineUpGradeColor(eCardGrade eGrade, uint8_t uAlpha);
    static Color Get_GradeGradientTop(eChestType eType);
    static Color Get_GradeGradientTop(eCardGrade eGrade);
    static Color Get_GradeGradientBottom(eChestType eType);
    static Color Get_GradeGradientBottom(eCardGrade eGrade);
    static Color Get_CardCountSliderColor(eCardGrade eGrade);
    static Color Get_CardCountSliderBottomColor(eCardGrade eGrade);
    static Color GetStatColor(float fStat);
    static std::string Get_MentalTextColor(eMentalState eState);
    static std::string Get_StatChangeTextColor(std::optional<bool> bUp);

    // ---- objects. A missing one is passed over.
    static void Activate(SceneObject* _goTarget, bool _bActive);
    static void InActive_AllGameoObjects(std::span<const Ref<SceneObject>> _gos,
                                         int _activeindex);  // shows one; -1: none
    static void ActivateCollider(BoxCollider* _collider, bool _bActive);
    static void Set_Transform(SceneObject* _o, SceneObject* _parent, Vec3 _pos = {}, Vec3 _scale = {1, 1, 1});
    static void StartTweenScale(const SceneObject* _goTarget);
    static std::string GetGameObjectPath(const SceneObject* obj);
    // Copies. They throw when the template is missing or the copy has no such component.
    static SceneObject* Get_GameObjectClone(const SceneObject* _o, SceneObject* _parent, Vec3 _pos = {},
                                            Vec3 _scale = {1, 1, 1});
    template<class M> static M* Get_GameObjectClone(const SceneObject* _o, SceneObject* _parent, Vec3 _pos = {},
                                                    Vec3 _scale = {1, 1, 1}) {
        const std::string strStart = "[GetGameObjectClone<" + FullName(typeid(M)) + ">] ";
        SceneObject* pObject = Get_GameObjectClone(_o, _parent, _pos, _scale);
        return Part<M>(Held(pObject, strStart + "gameobject is null"), strStart + "component is null");
    }
    static SceneObject* Get_GameObjectCloneFromResources(std::string_view strPath, SceneObject* _parent, Vec3 _pos = {},
                                                         Vec3 _scale = {1, 1, 1});
    template<class T> static T* Get_GameObjectCloneFromResources(std::string_view strPath, SceneObject* _parent,
                                                                 Vec3 _pos = {}, Vec3 _scale = {1, 1, 1}) {
        return Part<T>(Get_GameObjectCloneFromResources(strPath, _parent, _pos, _scale),
                       "[" + std::string(strPath) + "] " + FullName(typeid(T)) + " in Get_GameObjectClone");
    }

    // ---- movements and clips
    static bool SafePlayTweenEvent(const SceneObject* _goObject, std::string_view _strEventName,
                                   float fDelay = 0);  // false: no such event
    static bool SafeStopTweenEvent(const SceneObject* _goObject, std::string_view _strEventName);
    static float Get_Cliplength_fromAnimator(const StateAnimator* animator, std::string_view clipName);  // or 0
    static Routine<> WaitAnimationPlay(Ref<ClipPlayer> anim, std::string animName,
                                       float time = 0);  // 0: the clip's length

    // ---- the part of the screen beside the notch, in pixels
    static Rect GetSafeArea(const Rect* pCamera, const Rect& vDevice, float fOffset);  // without a camera the device's
    static float GetNotch(const Rect& vCamera, const Rect& vDevice, float fOffset);

    // ---- the rest
    static std::shared_ptr<const Texture> GetPlayerTexture(const StaticData::sd_PlayerCard* pCard);  // or none
    static int GetClubLeaguePoint(const StaticData::sd_ClubLeague& league, int iRank, int iWins);
    static eChestType GetClubLeagueChestType(int iRank);
    static eChestType GetChestType(std::string_view strText);  // by a word in it, else the common chest
    // Shows the time left; at its end the action runs instead.
    static void UpdateRemainTimeLabel(const Callback<const std::string&>& pShow, DateTime endTime,
                                      const Callback<>& pFinish = {});
    static Routine<> GetRequest(std::string uri, Callback<const HttpAnswer&> onResult);
    static void GetRequest(Component* pHost, std::string url, Callback<const HttpAnswer&> onResult);

private:
    static std::string BoxEnding(eChestType eType);
    static SceneObject* Held(SceneObject* pObject, const std::string& strMissing);
    template<class T> static T* Part(SceneObject* pObject, const std::string& strMissing) {
        T* pPart = pObject->Get<T>();
        if (!pPart) Held(nullptr, strMissing);
        return pPart;
    }
};
