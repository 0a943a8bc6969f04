#include "Script/Data/Tables/PresentationTables.h"

#include "Script/Framework/KXUtil.h"
#include "Script/Framework/Single.h"

template<class R> FrameCues<R>::FrameCues(std::vector<R> rows) : m_listRows(std::move(rows)) {
    std::unordered_map<std::string_view, size_t> clips;
    for (const R& row : m_listRows) {
        auto [found, isNew] = clips.try_emplace(row.Animation, m_listClips.size());
        if (isNew) m_listClips.push_back({KeyOf(row.Animation), row.Animation, {}});
        auto& frames = m_listClips[found->second].listFrames;
        auto frame = std::find_if(frames.begin(), frames.end(), [&](const auto& f) { return f.first == row.Frame; });
        if (frame == frames.end()) frame = frames.insert(frame, {row.Frame, {}});
        frame->second.push_back(&row);
    }
    if (m_listClips.empty()) return;
    m_listPlaces.assign(std::bit_ceil(m_listClips.size() * 2), -1);
    for (size_t index = 0; index < m_listClips.size(); ++index) {
        size_t i = m_listClips[index].iKey & (m_listPlaces.size() - 1);
        while (m_listPlaces[i] >= 0) i = (i + 1) & (m_listPlaces.size() - 1);
        m_listPlaces[i] = static_cast<int>(index);
    }
}

void AnimationEffectTable::Read(KXTableFile& file) { m_Data = FrameCues(file.Rows<AnimationEffectData>()); }
void AnimationSoundTable::Read(KXTableFile& file) { m_Data = FrameCues(file.Rows<AnimationSoundData>()); }

void AnimationPositionTable::Read(KXTableFile& file) {
    OrderedMap<std::string, std::vector<AniPositionData>> tracks;
    for (size_t i = 0; i < file.SheetCount(); ++i) tracks.Add(file.SheetName(i), file.Sheet<AniPositionData>(i));
    m_Data = std::move(tracks);
}

void AddEffectTable::Read(KXTableFile& file) {
    m_Data = RowsByKey(file.Rows<AddEffectData>(), &AddEffectData::AddEffectID);
}
void CameraViewPointTable::Read(KXTableFile& file) {
    m_Data = RowsByKey(file.Rows<CameraViewData>(), &CameraViewData::ID);
}
void StadiumDecorationTable::Read(KXTableFile& file) {
    m_Data = RowsByKey(file.Rows<StadiumDecorationData>(), &StadiumDecorationData::Index);
}

void StadiumInfoTable::Read(KXTableFile& file) {
    OrderedMap<eStadium, std::vector<StadiumInfoTableData>> stadiums;
    for (StadiumInfoTableData& row : file.Rows<StadiumInfoTableData>()) stadiums[row.Stadium].push_back(std::move(row));
    m_Data = std::move(stadiums);
}

void CommonEffectTable::Read(KXTableFile& file) {
    auto rows = file.Rows<CommonEffectData>();
    // Turns the names into effects, and drops rows whose own name no effect has.
    std::erase_if(rows, [](CommonEffectData& row) {
        row._eCommonEffectType = KXUtil::StringToEnum<eCommonEffect>(row.CommonEffectType);
        if (!row.PlayTogetherEffect.empty())
            for (const std::string& name : KXUtil::Get_StringtoStringList(row.PlayTogetherEffect))
                row._listTogetherEffect.push_back(KXUtil::StringToEnum<eCommonEffect>(name));
        return row._eCommonEffectType == eCommonEffect{};
    });
    m_Data = RowsByKey(std::move(rows), &CommonEffectData::_eCommonEffectType);
}

void SoundTable::Read(KXTableFile& file) {
    Rows rows;
    for (SoundData& row : file.Rows<SoundData>()) {
        auto id = ValueOf<eSoundID>(row.SoundID);
        if (!id) {
            LogWarning("[Not Defined eSoundID ] " + row.SoundID);
        } else if (!rows.Add(*id, std::move(row))) {
            throw std::runtime_error("The sound " + NameOf(*id) + " stands twice");
        }
    }
    m_Data = std::move(rows);
}

const SoundData* SoundTable::GetSoundData(eSoundID id) {
    const SoundData* data = m_Data->Find(id);
    if (!data) LogOnce(Level::Error, "Not found sound : " + NameOf(id));
    return data;
}
