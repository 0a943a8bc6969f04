#include "Script/Match/Players/KXObjects.h"

#include "Script/Data/Rules/HardValueTable.h"
#include "Script/Data/Tables/KXResourceData.h"
#include "Script/Data/Texts/Spare/KXDynamicText.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Ball/KXBall.h"

KXObjects::~KXObjects() = default;

std::vector<std::unique_ptr<KXBall>> KXObjects::GetBalls() {
    if (!m_pRootBall) m_pRootBall = Create("KXBalls");
    std::vector<std::unique_ptr<KXBall>> balls;
    for (int i = 0; i < Single::HardValue()->i_MaxBallCount; ++i) balls.push_back(CreateBallObject(std::to_string(i)));
    return balls;
}

std::unique_ptr<KXBall> KXObjects::CreateBallObject(std::string_view suffix) {
    SceneObject* object = Single::ResourceData()->GetGameObject("KXBallPrefab");
    if (!object) object = Create("KXBall");
    object->name = "KXBall_" + std::string(suffix);
    object->SetParent(m_pRootBall);
    auto ball = std::make_unique<KXBall>(object);
    ball->SetActive(false);
    ball->Initialize();
    return ball;
}

OrderedMap<eJudge, SceneObject*> KXObjects::GetJudges() {
    if (m_pRootJudge) Destroy(m_pRootJudge.Get());
    m_pRootJudge = Create("KXJudges");
    OrderedMap<eJudge, SceneObject*> judges;
    for (eJudge judgeID : {eJudge::Chief, eJudge::Base1, eJudge::Base2, eJudge::Base3}) {
        SceneObject* judge = Single::ResourceData()->GetGameObject("Judge");
        if (!judge) continue;
        judge->SetActive(false);
        judge->name = NameOf(judgeID);
        judge->SetParent(m_pRootJudge);
        judges.Add(judgeID, judge);
    }
    return judges;
}

// ---- not called by the game itself

KXDynamicText* KXObjects::GetDynamicText() {
    if (!m_pRootDyText) m_pRootDyText = Single::ResourceData()->GetGameObject("DynamicTextOfWidget");
    return m_pRootDyText ? m_pRootDyText->Get<KXDynamicText>() : nullptr;
}
