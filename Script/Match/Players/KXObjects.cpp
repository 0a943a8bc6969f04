#include "Script/Match/Players/KXObjects.h"

#include "Script/Data/Model/HardValueTable.h"
#include "Script/Data/Tables/KXResourceData.h"
#include "Script/Data/Texts/Spare/KXDynamicText.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Ball/KXBall.h"

KXObjects::~KXObjects() = default;

std::vector<std::unique_ptr<KXBall>> KXObjects::GetBalls() {
    if (!m_pRootBall) m_pRootBall = Create("KXBalls");
    std::vector<std::unique_ptr<KXBall>> listBalls;
    for (int i = 0; i < Single::HardValue()->i_MaxBallCount; ++i)
        listBalls.push_back(CreateBallObject(std::to_string(i)));
    return listBalls;
}

std::unique_ptr<KXBall> KXObjects::CreateBallObject(std::string_view strSuffix) {
    SceneObject* pObject = Single::ResourceData()->GetGameObject("KXBallPrefab");
    if (!pObject) pObject = Create("KXBall");
    pObject->name = "KXBall_" + std::string(strSuffix);
    pObject->SetParent(m_pRootBall);
    auto pBall = std::make_unique<KXBall>(pObject);
    pBall->SetActive(false);
    pBall->Initialize();
    return pBall;
}

OrderedMap<eJudge, SceneObject*> KXObjects::GetJudges() {
    if (m_pRootJudge) Destroy(m_pRootJudge.Get());
    m_pRootJudge = Create("KXJudges");
    OrderedMap<eJudge, SceneObject*> dicJudges;
    for (eJudge eJudgeID : {eJudge::Chief, eJudge::Base1, eJudge::Base2, eJudge::Base3}) {
        SceneObject* pJudge = Single::ResourceData()->GetGameObject("Judge");
        if (!pJudge) continue;
        pJudge->SetActive(false);
        pJudge->name = NameOf(eJudgeID);
        pJudge->SetParent(m_pRootJudge);
        dicJudges.Add(eJudgeID, pJudge);
    }
    return dicJudges;
}

// ---- not called by the game itself

KXDynamicText* KXObjects::GetDynamicText() {
    if (!m_pRootDyText) m_pRootDyText = Single::ResourceData()->GetGameObject("DynamicTextOfWidget");
    return m_pRootDyText ? m_pRootDyText->Get<KXDynamicText>() : nullptr;
}
