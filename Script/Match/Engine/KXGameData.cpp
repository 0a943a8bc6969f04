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
std::unique_ptr<KXBall> KXGameData::CreateBall(std::string_view suffix) {
    return m_KXObjects->CreateBallObject(suffix);
}
OrderedMap<eJudge, SceneObject*> KXGameData::Judges() { return m_KXObjects->GetJudges(); }

Vec3 KXGameData::GetPositionToBase(eBASE baseID, bool isRandom) const {
    constexpr float Beside = 0.3f;  // metres
    Vec3 pos = m_cStadiumController->GetPosToBase(baseID).Flat();
    if (pos == Vec3{} || (baseID == eBASE::BASE_HOME && pos.z == 0))
        pos.z = -0.01f;  // a point at the origin reads as none
    if (!isRandom) return pos;

    int angle = Dice().Between(-90, -45);
    if (const KXGameState* state = Single::GameState()) {
        for (eEnterOrder runnerID : state->m_pRunners) {
            const KXActionHitter* runner = Single::Engine()->GetActionToAttacker(runnerID);
            if (!runner || runner->m_eBaseOfDest() != baseID || runner->m_eDir() != eDirectionToDepth::Back) continue;
            angle = Dice().Between(45, 90);
            break;
        }
    }
    return pos + Quat::Around(Axis::Up, static_cast<float>(angle)) * Vec3{0, 0, Beside};
}

// ---- not called by the game itself

SceneObject* KXGameData::GetRootBall() const { return m_KXObjects->GetRootBall(); }
KXDynamicText* KXGameData::DynamicText() { return m_KXObjects->GetDynamicText(); }
void KXGameData::Dispose() {
    m_cStadiumController.reset();
    m_KXObjects.reset();
}
