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
    const Cues* Find(std::string_view strClip, int iFrame) const {
        if (const Clip* pClip = FindClip(strClip))
            for (const auto& [iCueFrame, listCues] : pClip->listFrames)
                if (iCueFrame == iFrame) return &listCues;
        return nullptr;
    }
    bool Has(std::string_view strClip) const { return FindClip(strClip) != nullptr; }  // at any of its frames
    bool Empty() const { return m_listClips.empty(); }

private:
    struct Clip {
        uint64_t iKey;
        std::string strName;
        std::vector<std::pair<int, Cues>> listFrames;
    };
    const Clip* FindClip(std::string_view strClip) const {
        if (m_listPlaces.empty()) return nullptr;
        const uint64_t iKey = KeyOf(strClip);
        for (size_t i = iKey & (m_listPlaces.size() - 1);; i = (i + 1) & (m_listPlaces.size() - 1)) {
            const int iClip = m_listPlaces[i];
            if (iClip < 0) return nullptr;
            const Clip& clip = m_listClips[static_cast<size_t>(iClip)];
            if (clip.iKey == iKey && clip.strName == strClip) return &clip;
        }
    }
    static uint64_t KeyOf(std::string_view strClip) {  // names differ at both ends and in the middle
        auto Eight = [&](size_t iFrom) {
            uint64_t iBytes = 0;
            std::memcpy(&iBytes, strClip.data() + iFrom, std::min<size_t>(8, strClip.size() - iFrom));
            return iBytes;
        };
        const size_t iSize = strClip.size();
        uint64_t iKey = iSize;
        for (size_t iFrom : {size_t(0), iSize / 2, iSize < 8 ? 0 : iSize - 8})
            iKey = (iKey ^ Eight(iFrom)) * 0x9E3779B97F4A7C15u, iKey ^= iKey >> 32;
        return iKey;
    }
    std::vector<R> m_listRows;
    std::vector<Clip> m_listClips;
    std::vector<int> m_listPlaces;  // of the clips, by key; a power of two, half of them -1
};

class AnimationEffectTable : public KXFileTable<AnimationEffectTable> {
public:
    AnimationEffectTable() : KXFileTable("AnimationEffect") {}
    void Read(KXTableFile& file);
    const std::vector<const AnimationEffectData*>* GetAnimationEffect(std::string_view strAnimation, int iFrame) const {
        return m_Data->Find(strAnimation, iFrame);  // or none
    }
    TableRows<FrameCues<AnimationEffectData>> m_Data;
};

class AnimationSoundTable : public KXFileTable<AnimationSoundTable> {
public:
    AnimationSoundTable() : KXFileTable("AnimationSound") {}
    void Read(KXTableFile& file);
    const std::vector<const AnimationSoundData*>* GetAnimationSound(std::string_view strAnimation, int iFrame) const {
        return m_Data->Find(strAnimation, iFrame);  // or none
    }
    TableRows<FrameCues<AnimationSoundData>> m_Data;
};

// Where clips move the body that plays them: one point a frame.
class AnimationPositionTable : public KXFileTable<AnimationPositionTable> {
public:
    AnimationPositionTable() : KXFileTable("Fix/ClientAnimationPosition") {}
    void Read(KXTableFile& file);
    const std::vector<AniPositionData>* GetAniPosData(const std::string& strAnimation) {  // or none
        return m_Data->Find(strAnimation);
    }
    RowMap<std::string, std::vector<AniPositionData>> m_Data;
};

class AddEffectTable : public KXFileTable<AddEffectTable> {
public:
    AddEffectTable() : KXFileTable("ClientAddEffect") {}
    void Read(KXTableFile& file);
    const AddEffectData* GetData(int iID) const { return m_Data->Find(iID); }
    bool Contains(int iID) const { return GetData(iID); }
    RowMap<int, AddEffectData> m_Data;
};

class CommonEffectTable : public KXFileTable<CommonEffectTable> {
public:
    using Rows = OrderedMap<eCommonEffect, CommonEffectData>;
    CommonEffectTable() : KXFileTable("ClientCommonEffect") {}
    void Read(KXTableFile& file);
    const CommonEffectData* GetCommonEffectData(eCommonEffect eEffect) {  // or none
        return m_Data->Find(eEffect);
    }
    const Rows& GetAllData() const { return *m_Data; }
    TableRows<Rows> m_Data;
};

class CameraViewPointTable : public KXFileTable<CameraViewPointTable> {
public:
    CameraViewPointTable() : KXFileTable("ClientCameraViewPoint") {}
    void Read(KXTableFile& file);
    const CameraViewData* operator[](int iID) const { return m_Data->Find(iID); }
    RowMap<int, CameraViewData> m_Data;
};

class SoundTable : public KXFileTable<SoundTable> {
public:
    using Rows = OrderedMap<eSoundID, SoundData>;
    SoundTable() : KXFileTable("ClientSound") {}
    void Read(KXTableFile& file);
    const SoundData* GetSoundData(eSoundID eID);  // a missing one is reported
    const Rows& GetAllData() const { return *m_Data; }
    TableRows<Rows> m_Data;

    // Not called by the game itself.
    bool ContainsKey(eSoundID eID) { return m_Data->Has(eID); }
};

class StadiumDecorationTable : public KXFileTable<StadiumDecorationTable> {
public:
    StadiumDecorationTable() : KXFileTable("ClientStadiumDecoration") {}
    void Read(KXTableFile& file);
    const StadiumDecorationData* GetStadiumDecorationData(int iIndex) const { return m_Data->Find(iIndex); }
    RowMap<int, StadiumDecorationData> m_Data;
};

class StadiumInfoTable : public KXFileTable<StadiumInfoTable> {
public:
    StadiumInfoTable() : KXFileTable("ClientStadiumInfoTable") {}
    void Read(KXTableFile& file);
    const std::vector<StadiumInfoTableData>* GetData(eStadium eStadiumID) {  // or none
        return m_Data->Find(eStadiumID);
    }
    RowMap<eStadium, std::vector<StadiumInfoTableData>> m_Data;
};
