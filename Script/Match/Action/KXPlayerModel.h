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
    bool CreatePlayer(const KXPlayerInfo* pInfo);
    bool CreatePlayer(const StaticData::sd_PlayerCard* pCard, std::string_view uniformName, eHomeGround homeGround);
    bool ChangeUniform(std::string_view uniformName, eHomeGround homeGround);  // false: he wears it already
    FigureLook Look() const;       // how a preview draws him, with his equipment
    eEquipment Equipment() const;  // whose parts are switched on: pictures draw it
    void DeletePlayer();
    SceneObject* GetParts(ePlayerMesh ePart) const { return m_dicParts[static_cast<size_t>(ePart)].Get(); }
    SceneObject* GetBoneTo(std::string_view strName) const;

    void SetActive(bool bActive);
    void ToggleToParts(ePlayerMesh ePart, bool bShow);
    void ToggleOnTo(eActorType eType);  // none: as he is
    void ToggleOnToLobby(eEquipment equipment);
    void SetOnOffBallCatchEffect(bool shown);  // the ring under the ball's holder; acts only while a hit is in play
    bool IsBallCatchEffectOn() const;
    void ReAttachGuardHitter();  // after the batter has changed sides

    void SetFaceExpression(eFaceExpression eExpression) { m_eExpression = eExpression; }
    void CloseEye() { m_bEyesShut = true; }  // until OpenEye
    void OpenEye() { m_bEyesShut = false; }
    void Blink(bool bMayBegin);  // once a tick; closes the eyes briefly now and then
    bool AreEyesShut() const { return m_bEyesShut || m_bBlinks; }

    bool m_bIsActive = false;  // counts as shown; a hidden player's action stands still
    eActorType m_eRole = eActorType::None;
    eFaceExpression m_eExpression = eFaceExpression::Normal;

private:
    static std::string GetStrToFBX(ePlayerMesh ePart, const StaticData::sd_PlayerCard& card);
    bool CreateObject(const StaticData::sd_PlayerCard* pCard);
    void ToggleLegwear();
    void SetHierarchy(ePlayerMesh ePart);
    void Attach(ePlayerMesh ePart, std::string_view strBone);

    const StaticData::sd_PlayerCard* m_PlayerCard = nullptr;
    std::string m_UniformName;
    eHomeGround m_HomeGround = eHomeGround::None;
    std::array<Ref<SceneObject>, 28> m_dicParts;  // by ePlayerMesh
    bool m_bEyesShut = false, m_bBlinks = false;
    int m_iBlinkTic = 0;  // until the blink begins or ends

public:
    // Not called by the game itself.
    void ChangeParentBone(ePlayerMesh ePart, const BoneInfo& info);
};
