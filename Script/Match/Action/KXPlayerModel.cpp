#include "Script/Match/Action/KXPlayerModel.h"

#include "Script/Data/Tables/Records/PlayerCards.h"
#include "Script/Framework/Single.h"
#include "Script/Look/CardLook.h"
#include "Script/Match/Engine/KXTimerKXT.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/Match/Step/KXGameStepManager.h"
#include "engine/scene/Template.h"

using enum ePlayerMesh;

namespace {
// Where each part comes from. One without a bone is a child of the body that has the given name.
struct PartSource {
    ePlayerMesh ePart;
    std::string_view strName, strBone;
};
constexpr std::string_view OnBody = "", HeadBone = "Bip01 Head", HandBone = "Bip01 Prop1";
constexpr PartSource BodyChildren[] = {
    {ShadowPlane, "ShadowPlane", OnBody},
    {BallCatchEffect, "BallCatchEffect", OnBody},
    {BodyPants, "BodyPants", OnBody},
    {BodySocks, "BodySocks", OnBody},
    {GuardCatcher, "GuardCatcher", OnBody},
    {Hand, "hand_hitter", OnBody},
    {GloveFielder_L, "glove_fielder_L", OnBody},
    {GloveFielder_R, "glove_fielder_R", OnBody},
    {GloveCatcher, "glove_catcher", OnBody},
    {Shoes, "shoes", OnBody},
    {BaseFace, "BaseFace", OnBody},
    {Hand_L, "hand_fielder_L", OnBody},
    {Hand_R, "hand_fielder_R", OnBody},
    {HandCatcher, "hand_catcher", OnBody},
};
constexpr PartSource Separate[] = {
    {Face, "Face", OnBody},
    {GuardHitterArm, "GuardHitterArm", "Bip01 {0} Forearm"},
    {GuardHitterLeg, "GuardHitterLeg", "Bip01 {0} Calf"},
    {GuardHitterFoot, "GuardHitterFoot", "Bip01 {0} Foot"},
    {Bat, "Bat", HandBone},
    {HelmetHitter, "HelmetHitter", HeadBone},
    {HelmetCatcher, "HelmetCatcher", HeadBone},
    {Cap, "Cap_Normal", HeadBone},
    {MaskCatcher, "MaskCatcher", HeadBone},
    {Roginbag, "Roginbag_None", HandBone},
};

// Who wears what: one letter for pitcher, batter, catcher, runner, fielder; L and R show by his throwing hand.
struct PartOfRole {
    ePlayerMesh ePart;
    std::string_view strRoles;
};
constexpr PartOfRole PartsOfRoles[] = {
    {GuardCatcher, "--C--"},
    {GuardHitterArm, "-H---"},
    {GuardHitterLeg, "-H---"},
    {GuardHitterFoot, "-H---"},
    {HandCatcher, "--C--"},
    {Hand_L, "L---L"},
    {Hand_R, "R---R"},
    {Hand, "-H-R-"},
    {GloveFielder_L, "L---L"},
    {GloveFielder_R, "R---R"},
    {GloveCatcher, "--C--"},
    {Bat, "-H---"},
    {HelmetHitter, "-H-H-"},
    {HelmetCatcher, "--C--"},
    {Cap, "P---D"},
    {MaskCatcher, "--C--"},
    {BallCatchEffect, "-----"},
    {Roginbag, "-----"},
};
// Which flag stands for a part in pictures. A preview always hides those without one.
constexpr std::pair<ePlayerMesh, eEquipment> LobbyParts[] = {
    {GuardCatcher, eEquipment::GuardCatcher},
    {GuardHitterArm, eEquipment::GuardHitterArm},
    {GuardHitterLeg, eEquipment::GuardHitterLeg},
    {GuardHitterFoot, eEquipment::GuardHitterFoot},
    {HandCatcher, eEquipment::None},
    {Hand_L, eEquipment::GloveFielder_L},
    {Hand_R, eEquipment::GloveFielder_R},
    {Hand, eEquipment::Hand},
    {GloveFielder_L, eEquipment::GloveFielder_L},
    {GloveFielder_R, eEquipment::GloveFielder_R},
    {GloveCatcher, eEquipment::None},
    {Bat, eEquipment::Bat},
    {HelmetHitter, eEquipment::HelmetHitter},
    {HelmetCatcher, eEquipment::HelmetCatcher},
    {Cap, eEquipment::Cap},
    {MaskCatcher, eEquipment::MaskCatcher},
    {BallCatchEffect, eEquipment::None},
    {Roginbag, eEquipment::None},
};
int ColumnOf(eActorType eType) {
    switch (eType) {
    case eActorType::Pitcher: return 0;
    case eActorType::Hitter: return 1;
    case eActorType::Catcher: return 2;
    case eActorType::Runner: return 3;
    case eActorType::Defender: return 4;
    default: return -1;
    }
}
bool IsByHand(ePlayerMesh ePart) {
    return ePart == Hand_L || ePart == Hand_R || ePart == GloveFielder_L || ePart == GloveFielder_R;
}
}  // namespace

std::string KXPlayerModel::GetStrToFBX(ePlayerMesh ePart, const StaticData::sd_PlayerCard& card) {
    const std::string strBody = NameOf(static_cast<eBodyType>(card.BodyType));
    switch (ePart) {
    case Body: return "Player/Body_" + strBody + "_None";
    case GuardHitterArm: return "Player/GuardHitterArm_" + strBody + "_None";
    case GuardHitterLeg: return "Player/GuardHitterLeg_" + strBody + "_None";
    case Bat: return "Player/Bat_" + NameOf(card.BatType) + "_None";
    case HelmetHitter: return "Player/HelmetHitter_" + NameOf(card.BattingHand);
    case Face: return "Player/Face/Face_" + card.PlayerName;
    default: break;
    }
    for (const PartSource& source : Separate)
        if (source.ePart == ePart) return "Player/" + std::string(source.strName);
    return {};
}

bool KXPlayerModel::CreatePlayer(const KXPlayerInfo* pInfo) {
    if (pInfo)
        ChangeUniform(pInfo->strClubToUnifor(), pInfo->IsHomeTo3DManager() ? eHomeGround::Home : eHomeGround::Away);
    return CreateObject(pInfo ? pInfo->m_pCardData : nullptr);
}
bool KXPlayerModel::CreatePlayer(const StaticData::sd_PlayerCard* pCard, std::string_view uniformName,
                                 eHomeGround homeGround) {
    if (!CreateObject(pCard)) return false;
    ChangeUniform(uniformName, homeGround);
    return true;
}
bool KXPlayerModel::ChangeUniform(std::string_view uniformName, eHomeGround homeGround) {
    if (m_UniformName == uniformName && m_HomeGround == homeGround) return false;
    m_UniformName = uniformName;
    m_HomeGround = homeGround;
    return true;
}
FigureLook KXPlayerModel::Look() const {
    if (!m_PlayerCard) return {};
    FigureLook look = LookOf(*m_PlayerCard, FindUniform(m_UniformName), m_HomeGround);
    look.eyesShut = AreEyesShut();
    look.equipment = Equipment();
    return look;
}
eEquipment KXPlayerModel::Equipment() const {
    const auto IsOn = [this](ePlayerMesh ePart) { return GetParts(ePart) && GetParts(ePart)->ActiveSelf(); };
    // In pictures a catcher wears the same glove as the others.
    eEquipment equipment = IsOn(GloveCatcher) ? eEquipment::GloveFielder_R : eEquipment::None;
    for (const auto& [ePart, flag] : LobbyParts)
        if (IsOn(ePart)) equipment = equipment | flag;
    return equipment;
}

bool KXPlayerModel::CreateObject(const StaticData::sd_PlayerCard* pCard) {
    DeletePlayer();
    if (!pCard) {
        LogError("Exception!! PlayerObject Create Null PlayerInfo!!");
        return false;
    }
    m_PlayerCard = pCard;
    auto Make = [&](ePlayerMesh ePart) {
        std::string strName = GetStrToFBX(ePart, *m_PlayerCard);
        if (ePart == Face && !Template::HasContent(strName)) strName = "Player/Face/Face";
        m_dicParts[static_cast<size_t>(ePart)] = Instantiate(Template::FromContent(strName));
    };
    Make(Body);
    SceneObject* pBody = GetParts(Body);
    if (!pBody) return false;
    for (const PartSource& source : BodyChildren)
        m_dicParts[static_cast<size_t>(source.ePart)] = pBody->Below(source.strName);
    for (const PartSource& source : Separate) {
        Make(source.ePart);
        SetHierarchy(source.ePart);
    }
    SetActive(false);
    return true;
}
void KXPlayerModel::DeletePlayer() {
    if (SceneObject* pBody = GetParts(Body); pBody && !Runtime::Current().Quitting()) Destroy(pBody);
    m_dicParts = {};
}
SceneObject* KXPlayerModel::GetBoneTo(std::string_view strName) const {
    return GetParts(Body) ? GetParts(Body)->Below(strName) : nullptr;
}

// ---- where the parts hang

void KXPlayerModel::Attach(ePlayerMesh ePart, std::string_view strBone) {
    SceneObject *pPart = GetParts(ePart), *pBone = strBone.empty() ? GetParts(Body) : GetBoneTo(strBone);
    if (!pPart || !pBone) return;
    pPart->SetParent(pBone, false);
    pPart->place.SetLocalPosition({});
    pPart->place.SetLocalRotation({});
}
void KXPlayerModel::SetHierarchy(ePlayerMesh ePart) {
    for (const PartSource& source : Separate)
        if (source.ePart == ePart)
            Attach(ePart, Format(source.strBone, m_PlayerCard->BattingDirection() == eDirection::Left ? "R" : "L"));
}
void KXPlayerModel::ReAttachGuardHitter() {
    for (ePlayerMesh ePart : {GuardHitterArm, GuardHitterLeg, GuardHitterFoot}) SetHierarchy(ePart);
}
void KXPlayerModel::ChangeParentBone(ePlayerMesh ePart, const BoneInfo& info) {
    SceneObject *pPart = GetParts(ePart), *pBone = GetBoneTo(info.boneName);
    if (!pPart || !pBone) return;
    pPart->SetParent(pBone, false);
    pPart->place.SetLocalPosition(info.postion);
    pPart->place.SetLocalEuler(info.rotate);
}

// ---- what shows

void KXPlayerModel::ToggleToParts(ePlayerMesh ePart, bool bShow) {
    SceneObject* pPart = GetParts(ePart);
    if (pPart && pPart->ActiveInTree() != bShow) pPart->SetActive(bShow);
}
void KXPlayerModel::SetActive(bool bActive) {
    m_bIsActive = bActive;
    ToggleToParts(Body, bActive);
}
void KXPlayerModel::ToggleOnTo(eActorType eType) {
    SetActive(true);
    const int iColumn = ColumnOf(eType);
    if (iColumn < 0) return;
    m_eRole = eType;
    ToggleLegwear();
    for (const PartOfRole& row : PartsOfRoles) {
        const char cMark = row.strRoles[static_cast<size_t>(iColumn)];
        const eDirection eHand = cMark == 'L' ? eDirection::Left : eDirection::Right;
        ToggleToParts(row.ePart, cMark != '-' && (!IsByHand(row.ePart) || m_PlayerCard->ThrowingHand == eHand));
    }
}
void KXPlayerModel::ToggleOnToLobby(eEquipment equipment) {
    if (!m_PlayerCard) return;
    SetActive(true);
    ToggleLegwear();
    // Their own flags are set, since a preview is often dressed while its screen is hidden.
    for (const auto& [ePart, flag] : LobbyParts)
        if (SceneObject* pPart = GetParts(ePart)) pPart->SetActive(HasAny(equipment, flag));
}
void KXPlayerModel::ToggleLegwear() {
    ToggleToParts(BodyPants, m_PlayerCard->FashionType == eFashionType::Pants);
    ToggleToParts(BodySocks, m_PlayerCard->FashionType == eFashionType::Socks);
}
void KXPlayerModel::SetOnOffBallCatchEffect(bool shown) {
    if (Single::GameStep()->IsCurrentStep(eGameStep::HitsPlay)) ToggleToParts(BallCatchEffect, shown);
}
bool KXPlayerModel::IsBallCatchEffectOn() const {
    return GetParts(BallCatchEffect) && GetParts(BallCatchEffect)->ActiveInTree();
}

void KXPlayerModel::Blink(bool bMayBegin) {
    constexpr int Shut = 3;  // ticks
    if (--m_iBlinkTic > 0) return;
    ShowDice scope;
    m_bBlinks = bMayBegin && !m_bBlinks;
    m_iBlinkTic = m_bBlinks ? Shut : Dice().Between(90, 130);
}
