#include "Script/Data/Tables/KXSceneData.h"

#include "Script/Data/Tables/KXDataManagerKXT.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Engine/KXGameData.h"
#include "Script/Match/Engine/KXGamePlayData.h"
#include "engine/scene/Scenes.h"

KXLoadList KXSceneData::GetLoadList(eSceneType eScene) {
    if (eScene != eSceneType::InGame && eScene != eSceneType::Tutorial) return {};
    const std::string strStadium = NameOf(Single::GameInfo()->m_eStadium);
    return {{strStadium, GetLoadData(strStadium)}};
}

std::shared_ptr<KXLoadData> KXSceneData::GetLoadData(std::string_view strScene) {
    auto pData = std::make_shared<KXLoadData>();
    pData->m_eDataType = eDataType::Scene;
    pData->m_strName = strScene;
    pData->m_pTriggerLoadCall = [] {
        return Single::Data()->IsLoadComplate(eDataType::LocalTable) &&
               Single::Data()->IsLoadComplate(eDataType::ServerTable);
    };
    pData->m_pLoadFunc = [this](KXLoadData& data, const KXLoadStartCall& pStart, const KXLoadDoneCall& pDone) {
        Load(data, pStart, pDone);
    };
    return pData;
}

void KXSceneData::Load(KXLoadData& pData, const KXLoadStartCall& pStart, const KXLoadDoneCall& pDone) {
    const std::string strScene =
        pData.m_strName == strOutGameStadiumLoadKey ? NameOf(Single::GameInfo()->m_eStadium) : pData.m_strName;
    LogWarning("AddScene " + strScene);
    Operation pOperation = TheScenes().Add(strScene);
    pStart(pData.m_strName, KXLoadStartInfo{pOperation});
    Run(AddScene(pData.m_strName, pOperation, pDone));
}

Routine<> KXSceneData::AddScene(std::string strName, Operation pOperation, KXLoadDoneCall pDone) {
    const bool bAdded = co_await pOperation;
    if (bAdded) Single::GameData()->Stadium()->SetStadium(Single::GameInfo()->m_eStadium);
    pDone(strName, KXLoadEndInfo{bAdded});
}
