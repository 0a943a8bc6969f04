#include "Script/Data/Tables/KXSceneData.h"

#include "Script/Data/Tables/KXDataManagerKXT.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Engine/KXGameData.h"
#include "Script/Match/Engine/KXGamePlayData.h"
#include "engine/scene/Scenes.h"

KXLoadList KXSceneData::GetLoadList(eSceneType scene) {
    if (scene != eSceneType::InGame && scene != eSceneType::Tutorial) return {};
    const std::string stadium = NameOf(Single::GameInfo()->m_eStadium);
    return {{stadium, GetLoadData(stadium)}};
}

std::shared_ptr<KXLoadData> KXSceneData::GetLoadData(std::string_view scene) {
    auto load = std::make_shared<KXLoadData>();
    load->m_eDataType = eDataType::Scene;
    load->m_strName = scene;
    load->m_pTriggerLoadCall = [] {
        return Single::Data()->IsLoadComplate(eDataType::LocalTable) &&
               Single::Data()->IsLoadComplate(eDataType::ServerTable);
    };
    load->m_pLoadFunc = [this](KXLoadData& data, const KXLoadStartCall& start, const KXLoadDoneCall& done) {
        Load(data, start, done);
    };
    return load;
}

void KXSceneData::Load(KXLoadData& data, const KXLoadStartCall& start, const KXLoadDoneCall& done) {
    const std::string scene =
        data.m_strName == strOutGameStadiumLoadKey ? NameOf(Single::GameInfo()->m_eStadium) : data.m_strName;
    LogWarning("AddScene " + scene);
    Operation operation = TheScenes().Add(scene);
    start(data.m_strName, KXLoadStartInfo{operation});
    Run(AddScene(data.m_strName, operation, done));
}

Routine<> KXSceneData::AddScene(std::string name, Operation operation, KXLoadDoneCall done) {
    const bool added = co_await operation;
    if (added) Single::GameData()->Stadium()->SetStadium(Single::GameInfo()->m_eStadium);
    done(name, KXLoadEndInfo{added});
}
