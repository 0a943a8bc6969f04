#pragma once
// What the loader loads, and the sources that it comes from.
#include "Script/Framework/KXEvent.h"
#include "Script/Framework/eSceneType.h"
#include "Script/Game.h"

struct KXLoadStartInfo {
    std::optional<Operation> m_pResource;  // of a load that takes its time
    float GetPrograss() const { return m_pResource ? m_pResource->Progress() : 0; }
};
struct KXLoadEndInfo {
    bool m_bIsSuccess = false;
};
using KXLoadStartCall = Callback<const std::string&, const KXLoadStartInfo&>;
using KXLoadDoneCall = Callback<const std::string&, const KXLoadEndInfo&>;
using KXLoadNotice = KXEvent<const struct KXLoadEvent&>;

struct KXLoadData {
    bool m_IsBackground = false;  // loaded ahead, before anything asks for it
    eDataType m_eDataType = eDataType::None;
    std::string m_strName;
    std::function<bool()> m_pTriggerLoadCall = [] { return true; };  // whether it may start
    std::function<void(KXLoadData&, const KXLoadStartCall&, const KXLoadDoneCall&)> m_pLoadFunc;
    bool m_bIsSuccess = false, m_bIsDone = false;
};
using KXLoadList = OrderedMap<std::string, std::shared_ptr<KXLoadData>>;  // by name

class KXBaseData : public Tracked {
public:
    virtual void OnInitialize() {}
    virtual void OnFinalize() {}
    virtual void FrameMove() {}
    virtual KXLoadList GetLoadList(eSceneType scene) = 0;  // what the scene needs and isn't loaded yet
    // Calls `done` once when the item has finished, whatever came of it; throws when it can't be begun.
    virtual void Load(KXLoadData& data, const KXLoadStartCall& start, const KXLoadDoneCall& done) = 0;
};
