#include "Script/Match/Engine/KXGameData.h"

#include "Script/Data/Tables/KXDataManagerKXT.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActionHitter.h"
#include "Script/Match/Ball/KXBall.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Players/KXObjects.h"

KXGameData* Single::GameData() { return Single::Data()->GameData(); }

KXGameData::KXGameData()
    : m_cStadiumController(std::make_unique<KXStadiumController>()), m_KXObjects(std::make_unique<KXObjects>()) {}
KXGameData::~KXGameData() = default;

std::vector<std::unique_ptr<KXBall>> KXGameData::BallList() { return m_KXObjects->GetBalls(); }
std::unique_ptr<KXBall> KXGameData::CreateBall(std::string_view strSuffix) {
    return m_KXObjects->CreateBallObject(strSuffix);
}
OrderedMap<eJudge, SceneObject*> KXGameData::Judges() { return m_KXObjects->GetJudges(); }

Vec3 KXGameData::GetPositionToBase(eBASE eBaseID, bool bRandom) const {
    constexpr float Beside = 0.3f;  // metres
    Vec3 vPos = m_cStadiumController->GetPosToBase(eBaseID).Flat();
    if (vPos == Vec3{} || (eBaseID == eBASE::BASE_HOME && vPos.z == 0))
        vPos.z = -0.01f;  // a point at the origin reads as none
    if (!bRandom) return vPos;

    int iAngle = Dice().Between(-90, -45);
    if (const KXGameState* pState = Single::GameState()) {
        for (eEnterOrder eRunner : pState->m_pRunners) {
            const KXActionHitter* pRunner = Single::Engine()->GetActionToAttacker(eRunner);
            if (!pRunner || pRunner->m_eBaseOfDest() != eBaseID || pRunner->m_eDir() != eDirectionToDepth::Back)
                continue;
            iAngle = Dice().Between(45, 90);
            break;
        }
    }
    return vPos + Quat::Around(Axis::Up, static_cast<float>(iAngle)) * Vec3{0, 0, Beside};
}

// ---- not called by the game itself

SceneObject* KXGameData::GetRootBall() const { return m_KXObjects->GetRootBall(); }
KXDynamicText* KXGameData::DynamicText() { return m_KXObjects->GetDynamicText(); }
void KXGameData::Dispose() {
    m_cStadiumController.reset();
    m_KXObjects.reset();
}
