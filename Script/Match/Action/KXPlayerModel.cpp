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
    ePlayerMesh part;
    std::string_view name, bone;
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
    ePlayerMesh part;
    std::string_view roles;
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
int ColumnOf(eActorType type) {
    switch (type) {
    case eActorType::Pitcher: return 0;
    case eActorType::Hitter: return 1;
    case eActorType::Catcher: return 2;
    case eActorType::Runner: return 3;
    case eActorType::Defender: return 4;
    default: return -1;
    }
}
bool IsByHand(ePlayerMesh part) {
    return part == Hand_L || part == Hand_R || part == GloveFielder_L || part == GloveFielder_R;
}
}  // namespace

std::string KXPlayerModel::GetStrToFBX(ePlayerMesh part, const StaticData::sd_PlayerCard& card) {
    const std::string body = NameOf(static_cast<eBodyType>(card.BodyType));
    switch (part) {
    case Body: return "Player/Body_" + body + "_None";
    case GuardHitterArm: return "Player/GuardHitterArm_" + body + "_None";
    case GuardHitterLeg: return "Player/GuardHitterLeg_" + body + "_None";
    case Bat: return "Player/Bat_" + NameOf(card.BatType) + "_None";
    case HelmetHitter: return "Player/HelmetHitter_" + NameOf(card.BattingHand);
    case Face: return "Player/Face/Face_" + card.PlayerName;
    default: break;
    }
    for (const PartSource& source : Separate)
        if (source.part == part) return "Player/" + std::string(source.name);
    return {};
}

bool KXPlayerModel::CreatePlayer(const KXPlayerInfo* info) {
    if (info) ChangeUniform(info->strClubToUnifor(), info->IsHomeTo3DManager() ? eHomeGround::Home : eHomeGround::Away);
    return CreateObject(info ? info->m_pCardData : nullptr);
}
bool KXPlayerModel::CreatePlayer(const StaticData::sd_PlayerCard* card, std::string_view uniformName,
                                 eHomeGround homeGround) {
    if (!CreateObject(card)) return false;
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
    const auto IsOn = [this](ePlayerMesh part) { return GetParts(part) && GetParts(part)->ActiveSelf(); };
    // In pictures a catcher wears the same glove as the others.
    eEquipment equipment = IsOn(GloveCatcher) ? eEquipment::GloveFielder_R : eEquipment::None;
    for (const auto& [part, flag] : LobbyParts)
        if (IsOn(part)) equipment = equipment | flag;
    return equipment;
}

bool KXPlayerModel::CreateObject(const StaticData::sd_PlayerCard* card) {
    DeletePlayer();
    if (!card) {
        LogError("Exception!! PlayerObject Create Null PlayerInfo!!");
        return false;
    }
    m_PlayerCard = card;
    auto Make = [&](ePlayerMesh part) {
        std::string name = GetStrToFBX(part, *m_PlayerCard);
        if (part == Face && !Template::HasContent(name)) name = "Player/Face/Face";
        m_dicParts[static_cast<size_t>(part)] = Instantiate(Template::FromContent(name));
    };
    Make(Body);
    SceneObject* body = GetParts(Body);
    if (!body) return false;
    for (const PartSource& source : BodyChildren)
        m_dicParts[static_cast<size_t>(source.part)] = body->Below(source.name);
    for (const PartSource& source : Separate) {
        Make(source.part);
        SetHierarchy(source.part);
    }
    SetActive(false);
    return true;
}
void KXPlayerModel::DeletePlayer() {
    if (SceneObject* body = GetParts(Body); body && !Runtime::Current().Quitting()) Destroy(body);
    m_dicParts = {};
}
SceneObject* KXPlayerModel::GetBoneTo(std::string_view name) const {
    return GetParts(Body) ? GetParts(Body)->Below(name) : nullptr;
}

// ---- where the parts hang

void KXPlayerModel::Attach(ePlayerMesh part, std::string_view boneName) {
    SceneObject *partObject = GetParts(part), *bone = boneName.empty() ? GetParts(Body) : GetBoneTo(boneName);
    if (!partObject || !bone) return;
    partObject->SetParent(bone, false);
    partObject->place.SetLocalPosition({});
    partObject->place.SetLocalRotation({});
}
void KXPlayerModel::SetHierarchy(ePlayerMesh part) {
    for (const PartSource& source : Separate)
        if (source.part == part)
            Attach(part, Format(source.bone, m_PlayerCard->BattingDirection() == eDirection::Left ? "R" : "L"));
}
void KXPlayerModel::ReAttachGuardHitter() {
    for (ePlayerMesh part : {GuardHitterArm, GuardHitterLeg, GuardHitterFoot}) SetHierarchy(part);
}
void KXPlayerModel::ChangeParentBone(ePlayerMesh part, const BoneInfo& info) {
    SceneObject *partObject = GetParts(part), *bone = GetBoneTo(info.boneName);
    if (!partObject || !bone) return;
    partObject->SetParent(bone, false);
    partObject->place.SetLocalPosition(info.postion);
    partObject->place.SetLocalEuler(info.rotate);
}

// ---- what shows

void KXPlayerModel::ToggleToParts(ePlayerMesh part, bool shown) {
    SceneObject* partObject = GetParts(part);
    if (partObject && partObject->ActiveInTree() != shown) partObject->SetActive(shown);
}
void KXPlayerModel::SetActive(bool active) {
    m_bIsActive = active;
    ToggleToParts(Body, active);
}
void KXPlayerModel::ToggleOnTo(eActorType type) {
    SetActive(true);
    const int column = ColumnOf(type);
    if (column < 0) return;
    m_eRole = type;
    ToggleLegwear();
    for (const PartOfRole& row : PartsOfRoles) {
        const char mark = row.roles[static_cast<size_t>(column)];
        const eDirection hand = mark == 'L' ? eDirection::Left : eDirection::Right;
        ToggleToParts(row.part, mark != '-' && (!IsByHand(row.part) || m_PlayerCard->ThrowingHand == hand));
    }
}
void KXPlayerModel::ToggleOnToLobby(eEquipment equipment) {
    if (!m_PlayerCard) return;
    SetActive(true);
    ToggleLegwear();
    // Their own flags are set, since a preview is often dressed while its screen is hidden.
    for (const auto& [part, flag] : LobbyParts)
        if (SceneObject* partObject = GetParts(part)) partObject->SetActive(HasAny(equipment, flag));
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

void KXPlayerModel::Blink(bool mayBegin) {
    constexpr int Shut = 3;  // ticks
    if (--m_iBlinkTic > 0) return;
    ShowDice scope;
    m_bBlinks = mayBegin && !m_bBlinks;
    m_iBlinkTic = m_bBlinks ? Shut : Dice().Between(90, 130);
}
