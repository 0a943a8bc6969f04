#pragma once
// The figure of one player, put together from parts: a body that holds some of them, and others that hang on its bones.
// His role decides which parts show.
#include "Script/Framework/Enums/Appearance.h"
#include "Script/Framework/MatchEnums.h"
#include "Script/Look/FigureLook.h"
#include "Script/Match/Action/HitterRecords.h"

class KXPlayerInfo;
namespace StaticData {
struct sd_PlayerCard;
}

class KXPlayerModel {
public:
    ~KXPlayerModel() { DeletePlayer(); }

    // Both answer false, with a log line, without a card.
    bool CreatePlayer(const KXPlayerInfo* info);
    bool CreatePlayer(const StaticData::sd_PlayerCard* card, std::string_view uniformName, eHomeGround homeGround);
    bool ChangeUniform(std::string_view uniformName, eHomeGround homeGround);  // false: he wears it already
    FigureLook Look() const;       // how a preview draws him, with his equipment
    eEquipment Equipment() const;  // whose parts are switched on: pictures draw it
    void DeletePlayer();
    SceneObject* GetParts(ePlayerMesh part) const { return m_dicParts[static_cast<size_t>(part)].Get(); }
    SceneObject* GetBoneTo(std::string_view name) const;

    void SetActive(bool active);
    void ToggleToParts(ePlayerMesh part, bool shown);
    void ToggleOnTo(eActorType type);  // none: as he is
    void ToggleOnToLobby(eEquipment equipment);
    void SetOnOffBallCatchEffect(bool shown);  // the ring under the ball's holder; acts only while a hit is in play
    bool IsBallCatchEffectOn() const;
    void ReAttachGuardHitter();  // after the batter has changed sides

    void SetFaceExpression(eFaceExpression expression) { m_eExpression = expression; }
    void CloseEye() { m_bEyesShut = true; }  // until OpenEye
    void OpenEye() { m_bEyesShut = false; }
    void Blink(bool mayBegin);  // once a tick; closes the eyes briefly now and then
    bool AreEyesShut() const { return m_bEyesShut || m_bBlinks; }

    bool m_bIsActive = false;  // counts as shown; a hidden player's action stands still
    eActorType m_eRole = eActorType::None;
    eFaceExpression m_eExpression = eFaceExpression::Normal;

private:
    static std::string GetStrToFBX(ePlayerMesh part, const StaticData::sd_PlayerCard& card);
    bool CreateObject(const StaticData::sd_PlayerCard* card);
    void ToggleLegwear();
    void SetHierarchy(ePlayerMesh part);
    void Attach(ePlayerMesh part, std::string_view boneName);

    const StaticData::sd_PlayerCard* m_PlayerCard = nullptr;
    std::string m_UniformName;
    eHomeGround m_HomeGround = eHomeGround::None;
    std::array<Ref<SceneObject>, 28> m_dicParts;  // by ePlayerMesh
    bool m_bEyesShut = false, m_bBlinks = false;
    int m_iBlinkTic = 0;  // until the blink begins or ends

public:
    // Not called by the game itself.
    void ChangeParentBone(ePlayerMesh part, const BoneInfo& info);
};
