#pragma once
// The owner of the game's data: the tables, the resources, the stadium's scene, what the match scene shares, and the
// loader. It lives as long as the game.
#include "Script/Data/Tables/KXBaseData.h"
#include "Script/Framework/MonoSingleton.h"

namespace engine {
class TextureWidget;
}
class KXGameData;
class KXLoader;
class KXResourceData;
class KXSceneData;
class KXTableData;

class KXDataManagerKXT : public MonoSingleton<KXDataManagerKXT> {
public:
    KXDataManagerKXT();
    ~KXDataManagerKXT() override;

    KXTableData* TableData() const { return m_pTableData.get(); }
    KXResourceData* ResourcesData() const { return m_pResourcesData.get(); }
    KXGameData* GameData() const { return m_pGameData.get(); }
    KXLoader* Loader() const { return m_pLoader.get(); }

    // Once a game: reads the tables on a worker, then the match's resources, one a frame.
    void LoadBackground();
    // What a scene needs. The end is told once; IsFail says whether something is missing that a match can't do without.
    void Load(eSceneType scene, KXLoadNotice::Handler done = {}, KXLoadNotice::Handler progress = {});
    std::vector<KXLoadList> GetLoadList(eSceneType scene);  // tables, resources, scene
    bool IsLoadComplate() const;
    bool IsLoadComplate(eDataType type) const;
    bool IsFail() const;
    void ThrowIfFailed() const;  // names what has failed

    // "/SkillIcon/NAME.png": a file of the content's StreamingAssets, or else the picture NAME. The size is not used.
    static void Load_Texture_FromStreamingAsset(TextureWidget* widget, int size, std::string_view path);

    void OnInitialize() override;
    void OnFinalize() override;
    void OnFrame() override;

    bool IsLoadBackground = true;  // not started yet
    RoutineHandle LoadTableTask;   // runs while LoadBackground reads the tables

private:
    Routine<> LoadTables();
    Routine<> LoadBackgroundResources();

    std::unique_ptr<KXTableData> m_pTableData;
    std::unique_ptr<KXResourceData> m_pResourcesData;
    std::unique_ptr<KXSceneData> m_pSceneData;
    std::unique_ptr<KXGameData> m_pGameData;
    std::unique_ptr<KXLoader> m_pLoader;
    RoutineHandle m_LoadBackgroundResourcesCoroutine;

public:
    // Not called by the game itself.
    KXSceneData* SceneData() const { return m_pSceneData.get(); }
};

extern template class MonoSingleton<KXDataManagerKXT>;
