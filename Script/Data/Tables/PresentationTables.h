#pragma once
// The tables that drive what a match looks and sounds like: cues of animation clips, position tracks, effects, sounds,
// camera points, what changes in a stadium with the time of day.
#include <cstring>

#include "Script/Data/Tables/KXBaseTable.h"
#include "Script/Data/Tables/Records/Play.h"
#include "Script/Data/Tables/Records/Presentation.h"

// Rows by the frame of a clip, in file order. Every player asks in every tick, so a clip without rows answers at once.
template<class R> class FrameCues {
public:
    using Cues = std::vector<const R*>;

    FrameCues() = default;
    explicit FrameCues(std::vector<R> rows);
    const Cues* Find(std::string_view clipName, int frame) const {
        if (const Clip* clip = FindClip(clipName))
            for (const auto& [cueFrame, cues] : clip->listFrames)
                if (cueFrame == frame) return &cues;
        return nullptr;
    }
    bool Has(std::string_view clipName) const { return FindClip(clipName) != nullptr; }  // at any of its frames
    bool Empty() const { return m_listClips.empty(); }

private:
    struct Clip {
        uint64_t iKey;
        std::string strName;
        std::vector<std::pair<int, Cues>> listFrames;
    };
    const Clip* FindClip(std::string_view clipName) const {
        if (m_listPlaces.empty()) return nullptr;
        const uint64_t key = KeyOf(clipName);
        for (size_t i = key & (m_listPlaces.size() - 1);; i = (i + 1) & (m_listPlaces.size() - 1)) {
            const int clipIndex = m_listPlaces[i];
            if (clipIndex < 0) return nullptr;
            const Clip& clip = m_listClips[static_cast<size_t>(clipIndex)];
            if (clip.iKey == key && clip.strName == clipName) return &clip;
        }
    }
    static uint64_t KeyOf(std::string_view clipName) {  // names differ at both ends and in the middle
        auto Eight = [&](size_t from) {
            uint64_t bytes = 0;
            std::memcpy(&bytes, clipName.data() + from, std::min<size_t>(8, clipName.size() - from));
            return bytes;
        };
        const size_t size = clipName.size();
        uint64_t key = size;
        for (size_t from : {size_t(0), size / 2, size < 8 ? 0 : size - 8})
            key = (key ^ Eight(from)) * 0x9E3779B97F4A7C15u, key ^= key >> 32;
        return key;
    }
    std::vector<R> m_listRows;
    std::vector<Clip> m_listClips;
    std::vector<int> m_listPlaces;  // of the clips, by key; a power of two, half of them -1
};

class AnimationEffectTable : public KXFileTable<AnimationEffectTable> {
public:
    AnimationEffectTable() : KXFileTable("AnimationEffect") {}
    void Read(KXTableFile& file);
    const std::vector<const AnimationEffectData*>* GetAnimationEffect(std::string_view animation, int frame) const {
        return m_Data->Find(animation, frame);  // or none
    }
    TableRows<FrameCues<AnimationEffectData>> m_Data;
};

class AnimationSoundTable : public KXFileTable<AnimationSoundTable> {
public:
    AnimationSoundTable() : KXFileTable("AnimationSound") {}
    void Read(KXTableFile& file);
    const std::vector<const AnimationSoundData*>* GetAnimationSound(std::string_view animation, int frame) const {
        return m_Data->Find(animation, frame);  // or none
    }
    TableRows<FrameCues<AnimationSoundData>> m_Data;
};

// Where clips move the body that plays them: one point a frame.
class AnimationPositionTable : public KXFileTable<AnimationPositionTable> {
public:
    AnimationPositionTable() : KXFileTable("Fix/ClientAnimationPosition") {}
    void Read(KXTableFile& file);
    const std::vector<AniPositionData>* GetAniPosData(const std::string& animation) {  // or none
        return m_Data->Find(animation);
    }
    RowMap<std::string, std::vector<AniPositionData>> m_Data;
};

class AddEffectTable : public KXFileTable<AddEffectTable> {
public:
    AddEffectTable() : KXFileTable("ClientAddEffect") {}
    void Read(KXTableFile& file);
    const AddEffectData* GetData(int id) const { return m_Data->Find(id); }
    bool Contains(int id) const { return GetData(id); }
    RowMap<int, AddEffectData> m_Data;
};

class CommonEffectTable : public KXFileTable<CommonEffectTable> {
public:
    using Rows = OrderedMap<eCommonEffect, CommonEffectData>;
    CommonEffectTable() : KXFileTable("ClientCommonEffect") {}
    void Read(KXTableFile& file);
    const CommonEffectData* GetCommonEffectData(eCommonEffect effect) {  // or none
        return m_Data->Find(effect);
    }
    const Rows& GetAllData() const { return *m_Data; }
    TableRows<Rows> m_Data;
};

class CameraViewPointTable : public KXFileTable<CameraViewPointTable> {
public:
    CameraViewPointTable() : KXFileTable("ClientCameraViewPoint") {}
    void Read(KXTableFile& file);
    const CameraViewData* operator[](int id) const { return m_Data->Find(id); }
    RowMap<int, CameraViewData> m_Data;
};

class SoundTable : public KXFileTable<SoundTable> {
public:
    using Rows = OrderedMap<eSoundID, SoundData>;
    SoundTable() : KXFileTable("ClientSound") {}
    void Read(KXTableFile& file);
    const SoundData* GetSoundData(eSoundID id);  // a missing one is reported
    const Rows& GetAllData() const { return *m_Data; }
    TableRows<Rows> m_Data;

    // Not called by the game itself.
    bool ContainsKey(eSoundID id) { return m_Data->Has(id); }
};

class StadiumDecorationTable : public KXFileTable<StadiumDecorationTable> {
public:
    StadiumDecorationTable() : KXFileTable("ClientStadiumDecoration") {}
    void Read(KXTableFile& file);
    const StadiumDecorationData* GetStadiumDecorationData(int index) const { return m_Data->Find(index); }
    RowMap<int, StadiumDecorationData> m_Data;
};

class StadiumInfoTable : public KXFileTable<StadiumInfoTable> {
public:
    StadiumInfoTable() : KXFileTable("ClientStadiumInfoTable") {}
    void Read(KXTableFile& file);
    const std::vector<StadiumInfoTableData>* GetData(eStadium stadiumID) {  // or none
        return m_Data->Find(stadiumID);
    }
    RowMap<eStadium, std::vector<StadiumInfoTableData>> m_Data;
};
