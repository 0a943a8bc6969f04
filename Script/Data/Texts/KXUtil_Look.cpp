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
template<class T> const T& ByGrade(const T (&list)[4], int iGrade) {
    return list[iGrade >= 1 && iGrade <= 3 ? iGrade - 1 : 3];
}
int GradeOf(eCardGrade eGrade) { return static_cast<int>(eGrade); }

}  // namespace

// ---- sprites

std::string KXUtil::Get_GoodsSpriteName(eGoodsType eType) {
    return eType == eGoodsType::GEM     ? "icon_item_21"
           : eType == eGoodsType::QUEST ? "icon_item_30"
           : eType == eGoodsType::SHARD ? "icon_item_50"
                                        : "icon_item_11";
}
std::string KXUtil::Get_GoodsSpriteName(eGoodsType eType, int iAmount) {
    if (eType == eGoodsType::GEM)
        return iAmount < 500 ? "icon_item_21" : iAmount < 1000 ? "icon_item_22" : "icon_item_25";
    if (eType == eGoodsType::GOLD)
        return iAmount < 10000 ? "icon_item_12" : iAmount < 20000 ? "icon_item_13" : "icon_item_14";
    return {};
}
std::string KXUtil::Get_GoodsSpriteBaseName(eGoodsType eType) {
    return eType == eGoodsType::GEM ? "icon_item_20" : eType == eGoodsType::QUEST ? "icon_item_30" : "icon_item_10";
}
std::string KXUtil::Get_MoneySpriteName(eGoodsType eType) {
    return eType == eGoodsType::GEM     ? "icon_cash"
           : eType == eGoodsType::QUEST ? "icon_quest"
           : eType == eGoodsType::SHARD ? "icon_shard"
                                        : "icon_gold";
}
std::string KXUtil::Get_MentalSpriteName(eMentalState eState) {
    return "icon_mental_" + std::to_string(static_cast<int>(eState) + 1);
}
std::string KXUtil::Get_BoxSpriteName(eChestType eType) {
    switch (eType) {
    case eChestType::Tutorial_Chest: return "icon_item_01";
    case eChestType::Score_Chest: return "icon_item_00";
    case eChestType::Free_Chest: return {};
    case eChestType::ChanceChest_Wood: return "icon_item_club_01";
    case eChestType::ChanceChest_Bronze: return "icon_item_club_02";
    case eChestType::ChanceChest_Silver: return "icon_item_club_03";
    case eChestType::ChanceChest_Gold:
    case eChestType::ChanceChest_Legendary: return "icon_item_club_04";
    case eChestType::SeasonPassBonusOne: return "icon_item_06";
    default: return "icon_item_0" + std::to_string(static_cast<int>(eType) - 2);
    }
}
namespace {
std::string BoxEnding(eChestType eType) {
    static constexpr const char* Endings[] = {"01",      "00",      "04",      "01",      "02",      "03",
                                              "04",      "05",      "09",      "10",  // by eChestType
                                              "club_01", "club_02", "club_03", "club_04", "club_04", "11"};
    const auto i = static_cast<size_t>(eType);
    return i < std::size(Endings) ? Endings[i] : "04";
}
}  // namespace
std::string KXUtil::Get_CloseBoxSpriteName(eChestType eType) { return "Box_close_" + BoxEnding(eType); }
std::string KXUtil::Get_BoxTopSpriteName(eChestType eType) { return "Box_top_" + BoxEnding(eType); }
std::string KXUtil::Get_BoxBottomSpriteName(eChestType eType) { return "Box_down_" + BoxEnding(eType); }
std::string KXUtil::Get_CardBackSpriteName(eCardGrade eGrade) {
    static constexpr const char* Names[] = {"card_back_01", "card_back_02", "card_back_03", "card_back_04"};
    return ByGrade(Names, GradeOf(eGrade));
}
std::string KXUtil::Get_PlayerCardSpriteName(eCardGrade eGrade) {
    if (eGrade < eCardGrade::Common || eGrade > eCardGrade::Legendary) return {};
    return "icon_item_" + std::to_string(GradeOf(eGrade) + 30);
}
std::string KXUtil::Get_GradeSmallCardSpriteName(eCardGrade eGrade) {
    return Format("grade_img_{0:D2}", GradeOf(eGrade));
}
std::string KXUtil::Get_UniformName(int iUniformIDN) {
    const auto* pUniform = TableOf<UniformTable>().Get_UniformInfo(iUniformIDN);
    return pUniform ? pUniform->UniformName : "";
}
std::string KXUtil::GetSpriteName(pe_ItemType eType, std::string_view strKey, int iCount) {
    const std::string strPlain = Replace(Replace(strKey, "[", ""), "]", "");
    switch (eType) {
    case pe_ItemType::Goods: return Get_GoodsSpriteName(KXUtil::StringToEnum<eGoodsType>(strPlain), iCount);
    case pe_ItemType::Chest: return Get_BoxSpriteName(KXUtil::StringToEnum<eChestType>(strPlain));
    case pe_ItemType::Player: return Get_PlayerCardSpriteName(KXUtil::StringToEnum<eCardGrade>(strPlain));
    case pe_ItemType::Uniform: {
        const int iUniformIDN = static_cast<int>(ReadInt(strPlain).value_or(0));
        const auto* pUniform = TableOf<UniformTable>().Get_UniformInfo(iUniformIDN);
        return pUniform ? pUniform->spriteName : "";
    }
    default: return {};
    }
}

// ---- sprites on the screens

void KXUtil::SetUISpriteNameInAtlasSets(Sprite* pSprite, std::string_view strName, AtlasSet atlases) {
    if (!pSprite || atlases.empty()) return;
    pSprite->sprite = strName;
    if (pSprite->atlas && pSprite->atlas->Has(pSprite->sprite)) return;
    const auto pFound = std::find_if(atlases.begin(), atlases.end(),
                                     [&](const auto& pAtlas) { return pAtlas && pAtlas->Has(pSprite->sprite); });
    pSprite->atlas = pFound == atlases.end() ? nullptr : *pFound;
}
void KXUtil::SetUIEmblemSpriteNameInAtlasSets(Sprite* pSprite, std::string_view strName, AtlasSet atlases) {
    const size_t i = strName.find("_dis") == std::string_view::npos ? 0 : 1;
    if (!pSprite || i >= atlases.size()) return;
    pSprite->atlas = atlases[i];
    pSprite->sprite = Replace(strName, "_dis", "");
}

namespace {
SceneObject* Decorate(Sprite& sprite, const std::string& strName, const std::string& strEffect) {
    sprite.sprite = strName;
    for (SceneObject* pOld : std::vector(sprite.Object().Children())) Destroy(pOld);
    if (strEffect.empty() || strEffect == "None") return nullptr;
    SceneObject* pEffect = Instantiate(Template::FromContent(strEffect));
    if (pEffect) KXUtil::Set_Transform(pEffect, &sprite.Object());
    return pEffect;
}
}  // namespace
void KXUtil::Set_FrameSprite(const StaticData::sd_Appearance* pFrame, Sprite* pSprite) {
    if (pFrame && pSprite) Decorate(*pSprite, pFrame->ProfileName, pFrame->ProfileEffect);
}
void KXUtil::Set_Badge(const StaticData::sd_Badge* pBadge, Sprite* pSprite) {
    SceneObject* pEffect = pBadge && pSprite ? Decorate(*pSprite, pBadge->ProfileName, pBadge->ProfileEffect) : nullptr;
    if (!pEffect) return;
    for (Widget* pWidget : pEffect->AllDown<Widget>()) {
        pWidget->depth = pSprite->depth + 1;
        pWidget->SetSize(pSprite->Width(), pSprite->Height());
    }
}

// ---- colours

Color KXUtil::Get_LineUpGradeColor(eCardGrade eGrade, uint8_t uAlpha) {
    return Get_GradeColor(eGrade, "LineUp").WithAlpha(static_cast<float>(uAlpha) / 255);
}
Color KXUtil::Get_GradeColor(eCardGrade eGrade, std::string_view strRole) {
    static constexpr const char* Grades[] = {"Common", "Rare", "Epic", "Legendary"};
    return ColorOf(Format("Grade.{0}.{1}", ByGrade(Grades, GradeOf(eGrade)), strRole));
}
Color KXUtil::GetStatColor(float fStat) {
    for (const int iLimit : {100, 150, 200, 250})
        if (fStat < static_cast<float>(iLimit)) return ColorOf(Format("Stat.Below{0}", iLimit));
    return ColorOf("Stat.Highest");
}
std::string KXUtil::Get_MentalTextColor(eMentalState eState) {
    const bool bListed = eState >= eMentalState::BreakDown && eState <= eMentalState::High;
    return ColorTag(ColorOf(Format("Mental.{0}", bListed ? eState : eMentalState::High)));
}
std::string KXUtil::Get_StatChangeTextColor(std::optional<bool> bUp) {
    return bUp ? ColorTag(ColorOf(*bUp ? "Stat.Up" : "Stat.Down")) : "";
}

// ---- objects

void KXUtil::Activate(SceneObject* _goTarget, bool _bActive) {
    if (_goTarget) _goTarget->SetActive(_bActive);
}
void KXUtil::InActive_AllGameoObjects(std::span<const Ref<SceneObject>> _gos, int _activeindex) {
    for (const auto& pObject : _gos) Activate(pObject, false);
    if (_activeindex >= 0 && _activeindex < static_cast<int>(_gos.size()))
        Activate(_gos[static_cast<size_t>(_activeindex)], true);
}
void KXUtil::ActivateCollider(BoxCollider* _collider, bool _bActive) {
    if (_collider) _collider->SetEnabled(_bActive);
}
void KXUtil::Set_Transform(SceneObject* _o, SceneObject* _parent, Vec3 _pos, Vec3 _scale) {
    _o->SetParent(_parent);
    _o->place.SetLocalPosition(_pos);
    _o->place.SetLocalScale(_scale);
}
void KXUtil::StartTweenScale(const SceneObject* _goTarget) {
    auto* pTween = _goTarget ? _goTarget->Get<TweenScale>() : nullptr;
    if (!pTween) return;
    pTween->Reset();
    pTween->PlayForward();
}
SceneObject* KXUtil::Get_GameObjectClone(const SceneObject* _o, SceneObject* _parent, Vec3 _pos, Vec3 _scale) {
    SceneObject* pObject = _o ? Instantiate(*_o) : nullptr;
    if (pObject) Set_Transform(pObject, _parent, _pos, _scale);
    return pObject;
}
SceneObject* KXUtil::Get_GameObjectCloneFromResources(std::string_view strPath, SceneObject* _parent, Vec3 _pos,
                                                      Vec3 _scale) {
    SceneObject* pObject = Instantiate(Template::FromContent(strPath));
    if (!pObject) throw std::runtime_error("Resource load failed : " + std::string(strPath));
    Set_Transform(pObject, _parent, _pos, _scale);
    return pObject;
}

// ---- movements and clips

bool KXUtil::SafePlayTweenEvent(const SceneObject* _goObject, std::string_view _strEventName, float fDelay) {
    TweenEvent* pTween = _strEventName.empty() ? nullptr : FindTween(_goObject, _strEventName);
    if (!pTween) return false;
    if (fDelay > 0 && pTween->values.Has("delay")) pTween->values["delay"] = ShortText(fDelay);
    pTween->Stop();
    pTween->Play();
    return true;
}
bool KXUtil::SafeStopTweenEvent(const SceneObject* _goObject, std::string_view _strEventName) {
    TweenEvent* pTween = _strEventName.empty() ? nullptr : FindTween(_goObject, _strEventName);
    if (pTween) pTween->Stop();
    return pTween != nullptr;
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
float NotchOf(const Rect& vCamera, const Rect& vDevice) { return vCamera.width - vDevice.width; }
}  // namespace
Rect KXUtil::GetSafeArea(const Rect* pCamera, const Rect& vDevice, float fOffset) {
    if (!pCamera) return vDevice;
    if (*pCamera == vDevice) return *pCamera;
    const float fInset = (vDevice.x != 0 ? vDevice.x : NotchOf(*pCamera, vDevice)) + fOffset;
    return {fInset, 0, pCamera->width - 2 * fInset, pCamera->height};
}
float KXUtil::GetNotch(const Rect& vCamera, const Rect& vDevice, float fOffset) {
    const float fNotch = vCamera == vDevice ? vDevice.x : NotchOf(vCamera, vDevice);
    Log(Format("notch : {0}\noffset : {1}\nsafe area : {2}, {3}", fNotch, fOffset, vDevice.x,
               NotchOf(vCamera, vDevice)));
    return fNotch + fOffset;
}

// ---- the rest

std::shared_ptr<const Texture> KXUtil::GetPlayerTexture(const StaticData::sd_PlayerCard* pCard) {
    return pCard ? Texture::FromContent("UI/Texture/Player/" + pCard->PlayerName + "_B") : nullptr;
}
int KXUtil::GetClubLeaguePoint(const StaticData::sd_ClubLeague& league, int iRank, int iWins) {
    const int listTrophy[] = {league.AddTrophy1st, league.AddTrophy2nd, league.AddTrophy3rd, league.AddTrophy4th,
                              league.AddTrophy5th};
    return (iRank >= 1 && iRank <= 5 ? listTrophy[iRank - 1] : 0) + iWins * league.AddTrophyWins;
}
eChestType KXUtil::GetClubLeagueChestType(int iRank) {
    return iRank == 1   ? eChestType::ChanceChest_Gold
           : iRank == 2 ? eChestType::ChanceChest_Silver
           : iRank == 3 ? eChestType::ChanceChest_Bronze
                        : eChestType::ChanceChest_Wood;
}
eChestType KXUtil::GetChestType(std::string_view strText) {
    for (eChestType eType :
         {eChestType::Tutorial_Chest, eChestType::Score_Chest, eChestType::Free_Chest, eChestType::Rare_Chest,
          eChestType::Epic_Chest, eChestType::Legendary_Chest, eChestType::League_Chest}) {
        const std::string strName = NameOf(eType);
        if (strText.find(strName.substr(0, strName.find('_'))) != std::string_view::npos) return eType;
    }
    return eChestType::Common_Chest;
}
void KXUtil::UpdateRemainTimeLabel(const Callback<const std::string&>& pShow, DateTime endTime,
                                   const Callback<>& pFinish) {
    const TimeSpan left = endTime - ServerTime();
    if (left.ticks > 0) {
        pShow(KXUtil::GetTimeSpanThree(left));
    } else {
        pFinish();
    }
}

Routine<> KXUtil::GetRequest(std::string uri, Callback<const HttpAnswer&> onResult) {
    const std::string strPage(Split(uri, '/').back());
    const HttpAnswer answer = co_await HttpGet(uri);
    if (answer.Good()) {
        Log(strPage + ":\nReceived: " + answer.body);
    } else {
        LogError(strPage + (answer.connected ? ": HTTP Error: " + std::to_string(answer.status) + " " : ": Error: ") +
                 answer.error);
    }
    onResult(answer);
}
void KXUtil::GetRequest(Component* pHost, std::string url, Callback<const HttpAnswer&> onResult) {
    pHost->Start(GetRequest(std::move(url), std::move(onResult)));
}
