#include "Script/Data/Tables/KXLoader.h"

#include "Script/Data/Tables/KXResourceData.h"
#include "Script/Framework/KXUtil.h"

// ---- the book

void KXLoadPrograss::AddLoadInfo(const KXLoadList& list) {
    for (const auto& [strName, pData] : list) {
        if (!pData) continue;
        if (!m_dicLoadDataInfo.Add(KXResourceData::GetNameKey(pData->m_strName), {pData, {}, 0})) {
            KXUtil::LogError("중복파일 발견!!!(FileName : {0})", pData->m_strName);
            continue;
        }
        pData->m_bIsDone = false;
        m_qLoadQueue.push_back(pData);
        ++m_pLoadCount.Value1;
    }
}

std::shared_ptr<KXLoadData> KXLoadPrograss::GetLoadData() {
    if (m_qLoadQueue.empty()) return nullptr;
    auto pData = std::move(m_qLoadQueue.front());
    m_qLoadQueue.pop_front();
    m_dicLoadDataInfo.Find(KXResourceData::GetNameKey(pData->m_strName))->dStart = Clock::Real();
    return pData;
}

void KXLoadPrograss::SetLoadStart(std::string_view strName, const KXLoadStartInfo& pInfo) {
    if (Item* pItem = m_dicLoadDataInfo.Find(KXResourceData::GetNameKey(strName))) pItem->pStart = pInfo;
}

std::shared_ptr<KXLoadData> KXLoadPrograss::SetLoadFinish(std::string_view strName, bool bIsSuccess) {
    Item* pItem = m_dicLoadDataInfo.Find(KXResourceData::GetNameKey(strName));
    if (!pItem || pItem->pData->m_bIsDone) return nullptr;
    const eDataType eType = pItem->pData->m_eDataType;
    m_bIsFail |= !bIsSuccess;
    if (!bIsSuccess && eType != eDataType::Resources && eType != eDataType::Bundle)
        m_listEssentialFail.emplace_back(strName);
    pItem->pData->m_bIsSuccess = bIsSuccess;
    pItem->pData->m_bIsDone = true;
    m_bIsDone = ++m_pLoadCount.Value2 == m_pLoadCount.Value1;
    return pItem->pData;
}

std::shared_ptr<KXLoadData> KXLoadPrograss::GetLoadDataInfo(std::string_view strName) const {
    const Item* pItem = m_dicLoadDataInfo.Find(KXResourceData::GetNameKey(strName));
    return pItem ? pItem->pData : nullptr;
}

bool KXLoadPrograss::IsDone(std::string_view strName) const {
    auto pData = GetLoadDataInfo(strName);
    return !pData || pData->m_bIsDone;
}
bool KXLoadPrograss::IsDone(eDataType eType) const {
    return std::all_of(m_dicLoadDataInfo.begin(), m_dicLoadDataInfo.end(), [&](const auto& entry) {
        return entry.second.pData->m_eDataType != eType || entry.second.pData->m_bIsDone;
    });
}

float KXLoadPrograss::GetPercent() const {
    if (m_pLoadCount.Value1 == m_pLoadCount.Value2) return 100;
    float fDone = 0;
    for (const auto& [strKey, item] : m_dicLoadDataInfo) fDone += item.pData->m_bIsDone ? 1 : item.pStart.GetPrograss();
    return 100 * fDone / static_cast<float>(m_pLoadCount.Value1);
}

KXLoadTime KXLoadPrograss::GetLoadTime(std::string_view strName) const {
    const Item* pItem = m_dicLoadDataInfo.Find(KXResourceData::GetNameKey(strName));
    return {GetLoadTime(), pItem && pItem->dStart > 0 ? static_cast<float>(Clock::Real() - pItem->dStart) : 0};
}

// ---- the loader

KXLoader::~KXLoader() {
    m_pLoading.Stop();
    m_pTelling.Stop();
}

void KXLoader::LoadStart(const std::vector<KXLoadList>& lists, KXLoadNotice::Handler pComplate,
                         KXLoadNotice::Handler pProgress) {
    m_pLoading.Stop();
    m_pTelling.Stop();
    m_pPrograss.Initialize();
    EventToComplate.Clear();
    EventToProgress.Clear();
    for (const KXLoadList& list : lists) m_pPrograss.AddLoadInfo(list);
    EventToComplate.Add(pComplate ? std::move(pComplate) : Call<&KXLoader::OnEventToComplate>(this));
    EventToProgress.Add(pProgress ? std::move(pProgress) : Call<&KXLoader::OnEventToPrograss>(this));
    m_pPrograss.StartLoadTime();
    m_pPrograss.m_bIsDone = m_pPrograss.GetCountInfo().Value1 == 0;
    if (m_pPrograss.m_bIsDone) return FrameMove();
    m_pTelling = Run(TellPrograss());
    m_pLoading = Run(LoadItems());
}

Routine<> KXLoader::LoadItems() {
    co_await NextFrame();
    while (auto pData = m_pPrograss.GetLoadData()) {
        const bool bStarts = pData->m_pTriggerLoadCall();
        if (bStarts) {
            StartItem(*pData);
        } else {
            m_pPrograss.SetLoadData(pData);  // after the others
        }
        do {
            co_await NextTick();
        } while (bStarts && !pData->m_bIsDone);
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

void KXLoader::OnEventToLoadStart(const std::string& strName, const KXLoadStartInfo& pInfo) {
    m_pPrograss.SetLoadStart(strName, pInfo);
}

void KXLoader::OnEventToLoadDone(const std::string& strName, const KXLoadEndInfo& pInfo) {
    auto pData = m_pPrograss.SetLoadFinish(strName, pInfo.m_bIsSuccess);
    if (!pData) return KXUtil::LogError("추가되지 않은 파일이 로드됫다고 합니다~~({0})", strName);
    KXLoadEvent event;
    event.m_eType = pData->m_eDataType;
    event.m_strFileName = pData->m_strName;
    event.m_bIsSuccess = pInfo.m_bIsSuccess;
    event.m_bIsFail = m_pPrograss.m_bIsFail;
    event.m_pCount = m_pPrograss.GetCountInfo();
    event.m_pTime = m_pPrograss.GetLoadTime(strName);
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
