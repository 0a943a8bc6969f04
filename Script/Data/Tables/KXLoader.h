#pragma once
// Loads what a scene needs, one item after the other, at most one a tick; tells how far it is, and ends once, whatever
// failed on the way.
#include <deque>

#include "Script/Data/Tables/KXBaseData.h"

struct KXLoadCount {
    int Value1 = 0, Value2 = 0;  // items, finished ones
};
struct KXLoadTime {
    float Value1 = 0, Value2 = 0;  // seconds since the load began, since the item began
};

// The arguments of both events.
struct KXLoadEvent {
    eDataType m_eType = eDataType::None;  // of the item that has finished
    std::string m_strFileName;
    bool m_bIsSuccess = false;
    bool m_bIsFail = false;  // some item has failed
    KXLoadCount m_pCount;
    KXLoadTime m_pTime;
    float m_fPercent = 0;
    bool m_bIsAsyncPrograss = false;  // a sign of life between two items
};

// The book of one load. Items are known by their file name without folder and ending, in lower case.
class KXLoadPrograss {
public:
    void Initialize() { *this = {}; }
    void AddLoadInfo(const KXLoadList& list);
    void SetLoadData(std::shared_ptr<KXLoadData> data) { m_qLoadQueue.push_back(std::move(data)); }
    std::shared_ptr<KXLoadData> GetLoadData();  // the next to start, or none
    void SetLoadStart(std::string_view name, const KXLoadStartInfo& info);
    std::shared_ptr<KXLoadData> SetLoadFinish(std::string_view name, bool isSuccess);  // none for an unknown name

    bool IsDone(std::string_view name) const;
    bool IsDone(eDataType type) const;
    const KXLoadCount& GetCountInfo() const { return m_pLoadCount; }
    float GetPercent() const;
    void StartLoadTime() { m_dStart = Clock::Real(); }
    float GetLoadTime() const { return static_cast<float>(Clock::Real() - m_dStart); }
    KXLoadTime GetLoadTime(std::string_view name) const;

    bool m_bIsFail = false;                        // an item has failed
    std::vector<std::string> m_listEssentialFail;  // those of them that no match can do without
    bool m_bIsDone = false;

private:
    struct Item {
        std::shared_ptr<KXLoadData> pData;
        KXLoadStartInfo pStart;
        double dStart = 0;
    };
    KXLoadCount m_pLoadCount;
    std::deque<std::shared_ptr<KXLoadData>> m_qLoadQueue;
    OrderedMap<std::string, Item> m_dicLoadDataInfo;
    double m_dStart = 0;

public:
    // Not called by the game itself.
    std::shared_ptr<KXLoadData> GetLoadDataInfo(std::string_view name) const;
};

class KXLoader : public Tracked {
public:
    ~KXLoader() override;

    // Replaces a load that still runs. Without handlers the failures and the end are logged.
    void LoadStart(const std::vector<KXLoadList>& lists, KXLoadNotice::Handler done = {},
                   KXLoadNotice::Handler progress = {});
    void FrameMove();  // tells the end, once

    bool IsLoadComplate() const { return m_pPrograss.m_bIsDone; }
    bool IsLoadComplate(std::string_view name) const { return m_pPrograss.IsDone(name); }
    bool IsLoadComplate(eDataType type) const { return m_pPrograss.IsDone(type); }
    bool IsFail() const { return !Failures().empty(); }
    const std::vector<std::string>& Failures() const { return m_pPrograss.m_listEssentialFail; }
    float GetLoadPrograss() const { return m_pPrograss.GetPercent(); }  // 0 to 100

    void OnEventToLoadStart(const std::string& name, const KXLoadStartInfo& info);
    void OnEventToLoadDone(const std::string& name, const KXLoadEndInfo& info);
    void OnEventToComplate();
    void OnEventToPrograss(const KXLoadEvent& event);

    KXLoadNotice EventToComplate, EventToProgress;

private:
    Routine<> LoadItems();
    Routine<> TellPrograss();
    void StartItem(KXLoadData& data);

    KXLoadPrograss m_pPrograss;
    RoutineHandle m_pLoading, m_pTelling;
};
