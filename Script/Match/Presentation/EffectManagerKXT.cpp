#include "Script/Match/Presentation/EffectManagerKXT.h"

#include "Script/Data/Objects/KXObjectPoolKXT.h"
#include "Script/Data/Tables/KXTableData.h"
#include "Script/Data/Tables/PresentationTables.h"
#include "Script/Framework/KXUtil.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Engine/KXTimerKXT.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Presentation/Effects/EffectShow.h"
#include "Script/Match/Presentation/SoundManagerKXT.h"
#include "Script/Match/Step/KXGameStepManager.h"
#include "engine/render/Display.h"

EffectManagerKXT* Single::Effect() { return EffectManagerKXT::Instance(); }
SoundManagerKXT* Single::Sound() { return SoundManagerKXT::Instance(); }

namespace {

constexpr float Rest = 0.1f;  // seconds that an effect stays after its time

const CommonEffectData* RowOf(eCommonEffect eEffect) {
    return TableOf<CommonEffectTable>().GetCommonEffectData(eEffect);
}
void GiveBack(const EffectInstance& cEffect) {
    if (SceneObject* pShown = cEffect.effResource) Single::ObjectPool()->RemoveObject(cEffect.aniName, pShown, true);
}
void PlaceAt(SceneObject* pShown, Vec3 vPosition, Quat qRotation) {  // none without a picture
    if (!pShown) return;
    pShown->place.SetPosition(vPosition);
    pShown->place.SetRotation(qRotation);
}
void Show(const EffectInstance& cEffect, bool bInWorld) {
    if (auto* pShow = cEffect.effResource->Get<EffectShow>())
        pShow->Begin(EffectLook::Find(NameOf(cEffect.commonEffectType), cEffect.aniName), bInWorld, cEffect.loop);
}
bool KeepsUpright(eCommonEffect eEffect) {  // these turn with the body's heading alone
    using enum eCommonEffect;
    return eEffect == FX_Skill_Barehands_Throw_R || eEffect == FX_Skill_Barehands_Throw_L ||
           eEffect == FX_Skill_Quick_Defense;
}

}  // namespace

// ---- starting

bool EffectManagerKXT::MayStart(eCommonEffect eEffect, bool bException) {
    if (eEffect == eCommonEffect::None) return false;
    bException = bException && IsLowEffectException(eEffect);
    const KXHardKXT* pHard = Single::Hard();
    if (pHard && !pHard->LowGameOptionToEffect() && !bException) return false;
    return bException || (Single::Timer()->GameSpeed() <= 1 && !KXGameStepManager::IsSkipSimulation());
}

EffectManagerKXT::Instance_t EffectManagerKXT::Make(eCommonEffect eEffect, bool bException, SceneObject* pParent) {
    if (!MayStart(eEffect, bException)) return nullptr;
    const CommonEffectData* pRow = RowOf(eEffect);
    if (!pRow) return nullptr;
    auto pEffect = std::make_shared<EffectInstance>();
    pEffect->commonEffectType = eEffect;
    pEffect->aniName = pRow->ResourcePath;
    pEffect->followObject = pRow->FollowObject;
    pEffect->followRotation = pRow->FollowRotation;
    pEffect->loop = pRow->PlayFrame == 0;
    pEffect->playTime = pRow->PlayFrame + Rest;
    pEffect->delayTime = pRow->DelayFrame;
    if (!TheDisplay().Draws()) return pEffect;
    KXObjectPoolKXT* pPool = Single::ObjectPool();
    pPool->SetResource(pEffect->aniName, EffectShow::Template);
    SceneObject* pShown = pParent ? pPool->GetObject(pEffect->aniName, pParent) : pPool->GetObject(pEffect->aniName);
    if (!pShown) return nullptr;
    pEffect->effResource = pShown;
    Show(*pEffect, !pParent);
    return pEffect;
}

SceneObject* EffectManagerKXT::PlayEffectCommon(eCommonEffect _eCommonEffectType, Vec3 _v3Position, Quat _qRotation,
                                                std::string_view _strName, float _fPlayTime, float _fScale,
                                                Callback<> endAction, bool loop) {
    const Instance_t pEffect = Make(_eCommonEffectType, false);
    if (!pEffect) return nullptr;
    pEffect->playTime = _fPlayTime != 0 ? _fPlayTime : pEffect->playTime - Rest;
    pEffect->loop = loop;
    pEffect->delayTime = 0;
    pEffect->scale = _fScale;
    pEffect->endAction = std::move(endAction);
    PlaceAt(pEffect->effResource, _v3Position, _qRotation);
    Begin(pEffect);
    SendEventToPlay(eEffectPlayType::CommonTrans, *pEffect, _strName, {}, true, 0, _v3Position, _qRotation, _fPlayTime);
    return pEffect->effResource;
}

SceneObject* EffectManagerKXT::PlayEffectCommon(eCommonEffect _eCommonEffectType, Vec3 _v3Position, Quat _qRotation,
                                                std::string_view _strName, Ref<SceneObject> _goDummy, float _fScale) {
    const Instance_t pEffect = Make(_eCommonEffectType, false);
    if (!pEffect) return nullptr;
    pEffect->delayTime = 0;
    pEffect->scale = _fScale;
    PlaceAt(pEffect->effResource, _v3Position, _qRotation);
    Begin(pEffect);
    SendEventToPlay(eEffectPlayType::CommonTransDummy, *pEffect, _strName, _goDummy, true, 0, _v3Position, _qRotation);
    return pEffect->effResource;
}

EffectManagerKXT::Instance_t EffectManagerKXT::Attach(Instance_t pEffect, SceneObject* pObject, Vec3 vOffset,
                                                      float fYGap, float fScale) {
    SceneObject* pDummy = FindEffectDummy(RowOf(pEffect->commonEffectType)->DummyPath, pObject);
    pEffect->refObject = pObject;
    pEffect->effDummy = pDummy ? pDummy : pObject;  // "this", and a part that the body lacks
    pEffect->positionOffset = vOffset;
    pEffect->yGap = fYGap;
    pEffect->scale = fScale;
    SetPosObj(*pEffect);
    Begin(pEffect);
    return pEffect;
}

EffectManagerKXT::Instance_t EffectManagerKXT::PlayEffectCommon(eCommonEffect _eCommonEffectType,
                                                                SceneObject* _goRefObject, std::string_view _strName,
                                                                float _fYGap, float _fEffectScale, bool _bScaleRef,
                                                                Callback<> endAction, float timedelay) {
    Instance_t pEffect = Make(_eCommonEffectType, true);
    if (!pEffect) return nullptr;
    if (!_goRefObject) LogError("_goRefObj null");
    pEffect->endAction = std::move(endAction);
    Attach(pEffect, _goRefObject, RowOf(_eCommonEffectType)->PositionOffset, _fYGap, _fEffectScale);
    SendEventToPlay(eEffectPlayType::CommonObject, *pEffect, _strName, _goRefObject, _bScaleRef, timedelay);
    return pEffect;
}

EffectManagerKXT::Instance_t EffectManagerKXT::PlayEffectCommon(eCommonEffect _eCommonEffectType,
                                                                SceneObject* _goRefObject, Vec3 vecOffSet,
                                                                std::string_view _strName, float _fYGap,
                                                                float _fEffectScale, bool _bScaleRef, bool bAura) {
    Instance_t pEffect = bAura ? Make(_eCommonEffectType, false) : nullptr;
    if (!pEffect) return nullptr;
    pEffect->IsAura = true;
    Attach(pEffect, _goRefObject, vecOffSet, _fYGap, _fEffectScale);
    SendEventToPlay(eEffectPlayType::CommonObject, *pEffect, _strName, _goRefObject, _bScaleRef, 0);
    return pEffect;
}

EffectManagerKXT::Instance_t EffectManagerKXT::PlayEffectCommon(eCommonEffect _eCommonEffectType, float _fDelayTime,
                                                                SceneObject* _goRefObject, std::string_view _strName,
                                                                float _fYGap, float _fEffectScale, bool _bScaleRef) {
    Instance_t pEffect = Make(_eCommonEffectType, false);
    if (!pEffect) return nullptr;
    if (_fDelayTime != 0) pEffect->delayTime = _fDelayTime;
    Attach(pEffect, _goRefObject, {}, _fYGap, _fEffectScale);
    SendEventToPlay(eEffectPlayType::CommonObjectDelay, *pEffect, _strName, _goRefObject, _bScaleRef, _fDelayTime);
    return pEffect;
}

void EffectManagerKXT::PlayEffectCommonUI(eCommonEffect _eCommonEffectType, SceneObject* _goRefObject,
                                          std::string_view _strName, float _fYGap, float _fEffectScale, bool _bScaleRef,
                                          Callback<> endAction) {
    const Instance_t pEffect = Make(_eCommonEffectType, true, _goRefObject);
    if (!pEffect) return;
    pEffect->endAction = std::move(endAction);
    Attach(pEffect, _goRefObject, RowOf(_eCommonEffectType)->PositionOffset, _fYGap, _fEffectScale);
    SendEventToPlay(eEffectPlayType::CommonObject, *pEffect, _strName, _goRefObject, _bScaleRef, 0);
}

void EffectManagerKXT::PreLoadEffectCommon(eCommonEffect _eCommonEffectType) {
    const CommonEffectData* pRow = RowOf(_eCommonEffectType);
    if (!pRow || !TheDisplay().Draws() || Single::ObjectPool()->IsExist(pRow->ResourcePath)) return;
    Single::ObjectPool()->SetResource(pRow->ResourcePath, EffectShow::Template);
    Single::ObjectPool()->RemoveObject(pRow->ResourcePath, Single::ObjectPool()->GetObject(pRow->ResourcePath), true);
}

// Itself or the first object below that bears the name; "null" is itself.
SceneObject* EffectManagerKXT::FindEffectDummy(std::string_view _strDummyName, SceneObject* pObject) {
    if (_strDummyName == "null" || !pObject || pObject->name == _strDummyName) return pObject;
    for (SceneObject* pChild : pObject->Children())
        if (pChild->ActiveSelf())
            if (SceneObject* pFound = FindEffectDummy(_strDummyName, pChild)) return pFound;
    return nullptr;
}

void EffectManagerKXT::SetPosObj(const EffectInstance& cEffect) {
    SceneObject *pShown = cEffect.effResource, *pDummy = cEffect.effDummy;
    if (!pShown || !pDummy) return;
    pShown->place.SetPosition(pDummy->place.Position() + cEffect.positionOffset);
    if (cEffect.followRotation) pShown->place.SetRotation(pDummy->place.Rotation());
}

void EffectManagerKXT::Begin(const Instance_t& pEffect) {
    SceneObject* pShown = pEffect->effResource;
    if (pShown) pShown->place.SetLocalScale(Vec3{1, 1, 1} * pEffect->scale);
    if (pEffect->delayTime > 0) {
        if (pShown) pShown->SetActive(false);
        m_listDelayed.push_back(pEffect);
    } else {
        m_listEffcts.push_back(pEffect);
    }
}

// ---- running

bool EffectManagerKXT::Follow(EffectInstance& cEffect) {
    if (cEffect.refObject.Dead() || (cEffect.refObject && !cEffect.refObject->ActiveInTree())) return false;
    SceneObject *pShown = cEffect.effResource, *pDummy = cEffect.effDummy;
    if (!pShown || !pDummy || !cEffect.followObject) return true;
    const Transform& cDummy = pDummy->place;
    if (cEffect.IsAura) {
        pShown->place.SetPosition(cDummy.Position().Flat());
        return true;
    }
    if (KeepsUpright(cEffect.commonEffectType)) {
        pShown->place.SetRotation(Quat::Euler(0, cDummy.Euler().y, 0));
    } else if (cEffect.followRotation) {
        pShown->place.SetRotation(cDummy.Rotation());
    }
    pShown->place.SetPosition(cDummy.Position() + cEffect.positionOffset + Axis::Up * cEffect.yGap);
    return true;
}

void EffectManagerKXT::OnLate() {
    if (m_listEffcts.empty() && m_listDelayed.empty()) return;
    const float fSeconds = Single::Timer()->deltaTime();
    End(
        m_listEffcts,
        [fSeconds](EffectInstance& cEffect) {
            if (!Follow(cEffect)) return true;
            return !cEffect.loop && (cEffect.playTime -= fSeconds) < 0;
        },
        true);

    std::vector<Instance_t> listDue;
    for (const Instance_t& pEffect : m_listDelayed)
        if ((pEffect->delayTime -= fSeconds) <= 0) listDue.push_back(pEffect);
    for (const Instance_t& pEffect : listDue) {
        std::erase(m_listDelayed, pEffect);
        if (!Follow(*pEffect)) {
            KXUtil::Log("EffectRef NULL");
            GiveBack(*pEffect);
            continue;
        }
        if (SceneObject* pShown = pEffect->effResource) {
            pShown->SetActive(true);
            Show(*pEffect, true);
        }
        m_listEffcts.push_back(pEffect);
    }
}

// ---- ending

// An end action may start or stop others: the list is whole again before it runs.
void EffectManagerKXT::End(std::vector<Instance_t>& list, const std::function<bool(EffectInstance&)>& wanted,
                           bool bEndAction) {
    std::vector<Instance_t> listEnded;
    std::erase_if(list, [&](const Instance_t& pEffect) {
        if (!wanted(*pEffect)) return false;
        listEnded.push_back(pEffect);
        return true;
    });
    for (const Instance_t& pEffect : listEnded) {
        GiveBack(*pEffect);
        if (bEndAction) pEffect->endAction();
    }
}

void EffectManagerKXT::StopCommonEffect(eCommonEffect eEffectType) {
    SendEventToStop(eEffectStopType::Common, {}, nullptr, eEffectType);
    auto IsOfType = [=](const EffectInstance& c) { return c.commonEffectType == eEffectType; };
    End(m_listDelayed, IsOfType, false);
    End(m_listEffcts, IsOfType, true);
}
void EffectManagerKXT::StopEffectData(const SceneObject* pObject, std::string_view strAnimName) {
    if (!pObject) return;
    SendEventToStop(eEffectStopType::Name, strAnimName, pObject, eCommonEffect::None);
    End(
        m_listEffcts, [=](const EffectInstance& c) { return c.refObject.Raw() == pObject && c.aniName == strAnimName; },
        false);
}
void EffectManagerKXT::StopEffectData(const SceneObject* pObject, eCommonEffect eEffectType) {
    if (!pObject) return;
    SendEventToStop(eEffectStopType::Type, {}, pObject, eEffectType);
    End(
        m_listEffcts,
        [=](const EffectInstance& c) { return c.refObject.Raw() == pObject && c.commonEffectType == eEffectType; },
        false);
}
void EffectManagerKXT::StopEffectDataOfLoop(const SceneObject* pObject, std::string_view strAnimName) {
    if (!pObject) return;
    SendEventToStop(eEffectStopType::NameOfLoop, strAnimName, pObject, eCommonEffect::None);
    End(
        m_listEffcts,
        [=](const EffectInstance& c) { return c.loop && c.refObject.Raw() == pObject && c.aniName == strAnimName; },
        false);
}
void EffectManagerKXT::StopEffectRef(const SceneObject* pObject) {
    if (!pObject) return;
    SendEventToStop(eEffectStopType::Ref, {}, pObject, eCommonEffect::None);
    End(
        m_listEffcts, [=](const EffectInstance& c) { return c.refObject.Raw() == pObject; }, false);
}
void EffectManagerKXT::StopEffectAni(const SceneObject* pObject, std::string_view strAnimName) {
    SendEventToStop(eEffectStopType::Ani, strAnimName, pObject, eCommonEffect::None);
    if (strAnimName != "LOOP") StopEffectDataOfLoop(pObject, strAnimName);
}
void EffectManagerKXT::EffectToAllStop() {
    for (eCommonEffect eEffect : ValuesOf<eCommonEffect>())
        if (eEffect != eCommonEffect::MAX) StopCommonEffect(eEffect);
}

// ---- asking and telling

bool EffectManagerKXT::IsPlayEffect(eCommonEffect eEffect) const {
    return std::any_of(m_listEffcts.begin(), m_listEffcts.end(),
                       [=](const Instance_t& pEffect) { return pEffect->commonEffectType == eEffect; });
}
SceneObject* EffectManagerKXT::GetCommonEffectRes(eCommonEffect _eCommonEffectType) const {
    for (const Instance_t& pEffect : m_listEffcts)
        if (pEffect->commonEffectType == _eCommonEffectType) return pEffect->effResource;
    return nullptr;
}
void EffectManagerKXT::SendEventToPlay(eEffectPlayType ePlayType, const EffectInstance& cEffect,
                                       std::string_view strName, const Ref<SceneObject>& pObject, bool fScaleRef,
                                       float fDelayTime, Vec3 vPos, Quat qRot, float fPlayTime) {
    if (!EventToPlay.IsAddEvent()) return;
    PlayEffectEventInfo info{ePlayType, cEffect.commonEffectType, vPos, qRot, std::string(strName), fPlayTime};
    info.m_fScale = cEffect.scale;
    info.m_pObject = pObject;
    info.m_fYGap = cEffect.yGap;
    info.m_fScaleRef = fScaleRef;
    info.m_fDelayTime = fDelayTime;
    EventToPlay.CallBack(std::move(info));
}
void EffectManagerKXT::SendEventToStop(eEffectStopType eStopType, std::string_view strAnimName,
                                       const SceneObject* pObject, eCommonEffect eEffectType) {
    if (!EventToStop.IsAddEvent()) return;
    EventToStop.CallBack(
        StopEffectEventInfo{eStopType, std::string(strAnimName), const_cast<SceneObject*>(pObject), eEffectType});
}

template class MonoSingleton<EffectManagerKXT>;
