#pragma once
// What a developer can force in a match. As they stand here, they force nothing. KXHardKXT holds them for all to read.
// They are changed through MatchCheats; only the step of a chosen walk itself tells the batter not to swing.
#include "Script/Framework/MatchEnums.h"
#include "Script/Records/Enums.h"

struct DevSwitches {
    Vec2 ForcedStat(eStatType type) const {  // x for the user's players, y for the others; 0 is none
        using D = DevSwitches;
        constexpr Vec2 D::*Stats[] = {
            &D::m_vPower,          &D::m_vContact,        &D::m_vRunSpeed,       &D::m_vThrowing,
            &D::m_vDefend,         &D::m_vControl,        &D::m_vStamina,        &D::m_vVelocity,
            &D::m_vMovement,       &D::m_vPitchSpinStat,  &D::m_vPitchSlot1Stat, &D::m_vPitchSlot2Stat,
            &D::m_vPitchSlot3Stat, &D::m_vPitchSlot4Stat, &D::m_vPitchSlot5Stat, &D::m_vPitchSlot6Stat};
        if (type < eStatType::Power || type > eStatType::PitchSlot6) return {};
        return this->*Stats[static_cast<int>(type) - 1];
    }
    eGameStep HomeAction() const { return m_eHomeAction; }
    bool ThrowError() const { return m_bThrowError; }
    bool HeadRotate() const { return m_bHeadRotate; }
    ePitchType PitchType() const { return m_ePitchType; }
    eBASE AICheckBase() const { return m_eAICheckBase; }
    bool ShowHittingArea() const { return m_bShowHittingArea; }
    bool DoNotReturn() const { return m_bDoNotReturn; }
    bool StaticCount() const { return m_bStaticCount; }
    bool AutoSwing() const { return m_bAutoSwing; }
    bool AISwing() const { return m_bAiSwing; }
    bool AimBatting() const { return m_bAimBatting; }
    bool AIDoTagUp() const { return m_bAiDoTagUp; }
    bool IsEditHitBalance() const { return m_bEditHitBalance; }
    bool IsEditHitBalanceOutFind() const { return m_bEditHitBalanceOutFind; }
    bool bIsFoulFly() const { return m_fbIsFoulFly; }
    bool bIsFalseSwing() const { return m_fbIsFalseSwing; }
    eRunnerTypeToStop RunnerStopType() const { return m_eRunnerStopType; }
    bool IsNoStatDefense() const { return m_bIsNoStatDefense; }
    bool IsDefenderMistate() const { return m_bIsDefenderMistate; }
    bool IsNoChangeBaseCamera() const { return m_bIsNoChangeBaseCamera; }

    void SetAutoSwing(bool on) {  // these three exclude each other when turned on
        if (on) m_bAiSwing = false;
        m_bAutoSwing = on;
    }
    void SetAISwing(bool on) {
        if (on) m_bAutoSwing = false;
        m_bAiSwing = on;
    }
    void SetAINonSwing(bool on) {
        if (on) m_bAutoSwing = m_bAiSwing = false;
        m_bAiNonSwing = on;
    }

    PacketData::eGameMode m_eGameMode = PacketData::eGameMode::None;
    eGameStep m_eHomeAction = eGameStep::None;
    float m_fPvPSync = 0.02f;
    Vec2 m_vPower, m_vContact, m_vRunSpeed, m_vThrowing, m_vDefend, m_vControl, m_vStamina;
    Vec3 m_vSkill;  // ids of the three skills that all players get
    Vec2 m_vVelocity, m_vMovement, m_vPitchSpinStat;
    Vec2 m_vPitchSlot1Stat, m_vPitchSlot2Stat, m_vPitchSlot3Stat, m_vPitchSlot4Stat, m_vPitchSlot5Stat,
        m_vPitchSlot6Stat;
    bool m_bThrowError = false;
    eSimulCtrlShift m_eSimulCtrlShift = eSimulCtrlShift::Base;
    bool m_bHeadRotate = true;
    ePitchType m_ePitchType = ePitchType::None;
    bool m_bPitchToCenterPos = false;
    Vec3 vPitchPos;               // every pitch ends there; the zero vector: none
    float m_fPitchingStrong = 0;  // how far the computer's pitcher fills the speed gauge
    int m_iStatPitch = 0, m_iPitchStatControll = 0;
    bool m_bIsErrorPitching = false, m_bIsDeadBallPitching = false;
    eBASE m_eAICheckBase = eBASE::BASE_NONE;
    bool m_bShowHittingArea = false;
    bool m_bDoNotReturn = false;  // runners never turn round
    bool m_bStaticCount = false;  // set while the count of balls and strikes is held
    bool m_bAutoSwing = false, m_bAimBatting = false, m_bAiSwing = false, m_bAiNonSwing = false;
    bool m_bAiBuntting = false, m_bAiDoTagUp = false;
    float m_fHittingPower = 0;
    Vec3 vHittingDirection;
    bool m_bEditHitBalance = false;  // no errors or late catches are drawn; the next decides which catch is hard
    bool m_bEditHitBalanceOutFind = false;
    bool m_fbIsFoulFly = false, m_fbIsFalseSwing = false;
    float m_fRunnerRunSpeed = 0;
    float m_fAddDirectionX = 0;  // the drift of a hit to the side
    eRunnerTypeToStop m_eRunnerStopType = eRunnerTypeToStop::None;
    bool m_bIsNoDefendding = false, m_bIsNoStatDefense = false, m_bIsDefenderMistate = false;
    eCardGrade m_eEffectAuraGrade = eCardGrade::Invalid;
    int m_iEffectAuraLeve = 0;
    bool m_bIsNoChangeBaseCamera = false;
    float m_fChangeToPitch = 0;
    int PitcingType = 1;        // variant of the pitching data, 1 to 5
    float fSwingTic = 1.5f;     // time scale of the batter's swing
    bool IsSkip = false;        // waits are cut short
    bool m_bStoreHits = false;  // the last hit is kept in the preferences, and one marked there is played again
};
