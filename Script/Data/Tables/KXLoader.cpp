#include "Script/Data/Tables/KXLoader.h"

#include "Script/Data/Tables/KXResourceData.h"
#include "Script/Framework/KXUtil.h"

// ---- the book

void KXLoadPrograss::AddLoadInfo(const KXLoadList& list) {
    for (const auto& [name, data] : list) {
        if (!data) continue;
        if (!m_dicLoadDataInfo.Add(KXResourceData::GetNameKey(data->m_strName), {data, {}, 0})) {
            KXUtil::LogError("중복파일 발견!!!(FileName : {0})", data->m_strName);
            continue;
        }
        data->m_bIsDone = false;
        m_qLoadQueue.push_back(data);
        ++m_pLoadCount.Value1;
    }
}

std::shared_ptr<KXLoadData> KXLoadPrograss::GetLoadData() {
    if (m_qLoadQueue.empty()) return nullptr;
    auto data = std::move(m_qLoadQueue.front());
    m_qLoadQueue.pop_front();
    m_dicLoadDataInfo.Find(KXResourceData::GetNameKey(data->m_strName))->dStart = Clock::Real();
    return data;
}

void KXLoadPrograss::SetLoadStart(std::string_view name, const KXLoadStartInfo& info) {
    if (Item* item = m_dicLoadDataInfo.Find(KXResourceData::GetNameKey(name))) item->pStart = info;
}

std::shared_ptr<KXLoadData> KXLoadPrograss::SetLoadFinish(std::string_view name, bool isSuccess) {
    Item* item = m_dicLoadDataInfo.Find(KXResourceData::GetNameKey(name));
    if (!item || item->pData->m_bIsDone) return nullptr;
    const eDataType type = item->pData->m_eDataType;
    m_bIsFail |= !isSuccess;
    if (!isSuccess && type != eDataType::Resources && type != eDataType::Bundle) m_listEssentialFail.emplace_back(name);
    item->pData->m_bIsSuccess = isSuccess;
    item->pData->m_bIsDone = true;
    m_bIsDone = ++m_pLoadCount.Value2 == m_pLoadCount.Value1;
    return item->pData;
}

std::shared_ptr<KXLoadData> KXLoadPrograss::GetLoadDataInfo(std::string_view name) const {
    const Item* item = m_dicLoadDataInfo.Find(KXResourceData::GetNameKey(name));
    return item ? item->pData : nullptr;
}

bool KXLoadPrograss::IsDone(std::string_view name) const {
    auto data = GetLoadDataInfo(name);
    return !data || data->m_bIsDone;
}
bool KXLoadPrograss::IsDone(eDataType type) const {
    return std::all_of(m_dicLoadDataInfo.begin(), m_dicLoadDataInfo.end(), [&](const auto& entry) {
        return entry.second.pData->m_eDataType != type || entry.second.pData->m_bIsDone;
    });
}

float KXLoadPrograss::GetPercent() const {
    if (m_pLoadCount.Value1 == m_pLoadCount.Value2) return 100;
    float done = 0;
    for (const auto& [key, item] : m_dicLoadDataInfo) done += item.pData->m_bIsDone ? 1 : item.pStart.GetPrograss();
    return 100 * done / static_cast<float>(m_pLoadCount.Value1);
}

KXLoadTime KXLoadPrograss::GetLoadTime(std::string_view name) const {
    const Item* item = m_dicLoadDataInfo.Find(KXResourceData::GetNameKey(name));
    return {GetLoadTime(), item && item->dStart > 0 ? static_cast<float>(Clock::Real() - item->dStart) : 0};
}

// ---- the loader

KXLoader::~KXLoader() {
    m_pLoading.Stop();
    m_pTelling.Stop();
}

void KXLoader::LoadStart(const std::vector<KXLoadList>& lists, KXLoadNotice::Handler done,
                         KXLoadNotice::Handler progress) {
    m_pLoading.Stop();
    m_pTelling.Stop();
    m_pPrograss.Initialize();
    EventToComplate.Clear();
    EventToProgress.Clear();
    for (const KXLoadList& list : lists) m_pPrograss.AddLoadInfo(list);
    EventToComplate.Add(done ? std::move(done) : Call<&KXLoader::OnEventToComplate>(this));
    EventToProgress.Add(progress ? std::move(progress) : Call<&KXLoader::OnEventToPrograss>(this));
    m_pPrograss.StartLoadTime();
    m_pPrograss.m_bIsDone = m_pPrograss.GetCountInfo().Value1 == 0;
    if (m_pPrograss.m_bIsDone) return FrameMove();
    m_pTelling = Run(TellPrograss());
    m_pLoading = Run(LoadItems());
}

Routine<> KXLoader::LoadItems() {
    co_await NextFrame();
    while (auto data = m_pPrograss.GetLoadData()) {
        const bool starts = data->m_pTriggerLoadCall();
        if (starts) {
            StartItem(*data);
        } else {
            m_pPrograss.SetLoadData(data);  // after the others
        }
        do {
            co_await NextTick();
        } while (starts && !data->m_bIsDone);
    }
}

void KXLoader::StartItem(KXLoadData& data) {
    try {
        data.m_pLoadFunc(data, Call<&KXLoader::OnEventToLoadStart>(this), Call<&KXLoader::OnEventToLoadDone>(this));
    } catch (const std::exception& e) {
        LogError(e.what());
        OnEventToLoadDone(data.m_strName, KXLoadEndInfo{false});
    }
}

Routine<> KXLoader::TellPrograss() {
    for (; !m_pPrograss.m_bIsDone; co_await Seconds(0.2)) {
        KXLoadEvent event;
        event.m_pCount = m_pPrograss.GetCountInfo();
        event.m_fPercent = GetLoadPrograss();
        event.m_bIsAsyncPrograss = true;
        EventToProgress.CallBack(event);
    }
}

void KXLoader::OnEventToLoadStart(const std::string& name, const KXLoadStartInfo& info) {
    m_pPrograss.SetLoadStart(name, info);
}

void KXLoader::OnEventToLoadDone(const std::string& name, const KXLoadEndInfo& info) {
    auto data = m_pPrograss.SetLoadFinish(name, info.m_bIsSuccess);
    if (!data) return KXUtil::LogError("추가되지 않은 파일이 로드됫다고 합니다~~({0})", name);
    KXLoadEvent event;
    event.m_eType = data->m_eDataType;
    event.m_strFileName = data->m_strName;
    event.m_bIsSuccess = info.m_bIsSuccess;
    event.m_bIsFail = m_pPrograss.m_bIsFail;
    event.m_pCount = m_pPrograss.GetCountInfo();
    event.m_pTime = m_pPrograss.GetLoadTime(name);
    event.m_fPercent = GetLoadPrograss();
    EventToProgress.CallBack(event);
}

void KXLoader::FrameMove() {
    if (!m_pPrograss.m_bIsDone || !EventToComplate.IsAddEvent()) return;
    const KXLoadNotice listeners = std::exchange(EventToComplate, {});  // one of them may start the next load
    KXLoadEvent event;
    event.m_bIsFail = m_pPrograss.m_bIsFail;
    event.m_pCount = m_pPrograss.GetCountInfo();
    event.m_pTime.Value1 = m_pPrograss.GetLoadTime();
    event.m_fPercent = 100;
    listeners.CallBack(event);
}

void KXLoader::OnEventToComplate() { KXUtil::Log("<color=yellow>데이터 로드 완료!!</color>"); }

void KXLoader::OnEventToPrograss(const KXLoadEvent& event) {
    if (event.m_bIsAsyncPrograss || event.m_bIsSuccess) return;
    KXUtil::LogError("<color=red>데이터 로드실패</color>(Type:<color=yellow>{0}</color>, "
                     "Name:<color=yellow>{1}</color>, Percent:<color=yellow>{2}%</color>, "
                     "현재Time:<color=yellow>{3:F3}sec</color>, 전체Time:<color=yellow>{4:F2}sec</color>)",
                     event.m_eType, event.m_strFileName, event.m_fPercent, event.m_pTime.Value2, event.m_pTime.Value1);
}
