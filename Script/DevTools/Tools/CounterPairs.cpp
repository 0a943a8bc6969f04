#include "Script/DevTools/Tools/CounterPairs.h"

namespace {

using Batter = BatterPlayerRecordInfo;
using Pitcher = PitcherPlayerRecordInfo;

template<auto Field, class R> int Counter(const R& record) { return record.*Field; }

int Pitches(const Pitcher& record) {
    return record.pPitching1Count + record.pPitching2Count + record.pPitching3Count + record.pPitching4Count +
           record.pPitching5Count + record.pPitching6Count;
}

constexpr NamedCounter<Batter> Batting[] = {
    {"v타석", Counter<&Batter::iPlate_appearances>},
    {"v장타", Counter<&Batter::iLongHit>},
    {"v1루타", Counter<&Batter::iHits>},
    {"v2루타", Counter<&Batter::iDouble_hits>},
    {"v3루타", Counter<&Batter::iTriple_hits>},
    {"v홈런", Counter<&Batter::iHomerun_hits>},
    {"v볼넷", Counter<&Batter::iBases_on_balls>},
    {"v삼진", Counter<&Batter::iStrike_outs>},
    {"v도루", Counter<&Batter::iSteal_bases>},
    {"v희생플라이", Counter<&Batter::iSacrifice_fly>},
    {"v희생번트", Counter<&Batter::iSacrifice_bunt>},
    {"v득점", Counter<&Batter::iRuns_score>},
    {"v타점", Counter<&Batter::iAtbats>},
    {"v사구", Counter<&Batter::iDeadballs>},
    {"v뜬볼", Counter<&Batter::iFlyOut>},
    {"v땅볼", Counter<&Batter::iBoundOut>},
    {"v병살", Counter<&Batter::iDoublePlay>},
};

constexpr NamedCounter<Pitcher> Pitching[] = {
    {"v실점", Counter<&Pitcher::iLosePoint>},
    {"v경기수", Counter<&Pitcher::iPlaycount>},
    {"v아웃카운트", Counter<&Pitcher::iOutcount>},
    {"v피안타", Counter<&Pitcher::iHits>},
    {"v피홈런", Counter<&Pitcher::iHomerun_hits>},
    {"v볼넷", Counter<&Pitcher::iBases_on_balls>},
    {"v삼진", Counter<&Pitcher::iStrike_outs>},
    {"v자책점", Counter<&Pitcher::iEarned_runs>},
    {"vB_F", Counter<&Pitcher::iBatters_faces>},
    {"v사구", Counter<&Pitcher::iDeadballs>},
    {"v투구수", Pitches},
};

constexpr NamedCounter<Pitcher> PitchingOfReport[] = {
    {"v아웃카운트", Counter<&Pitcher::iOutcount>}, {"v볼넷", Counter<&Pitcher::iBases_on_balls>},
    {"v삼진", Counter<&Pitcher::iStrike_outs>},    {"v투구수", Pitches},
    {"v승리", Counter<&Pitcher::iWins>},
};

}  // namespace

CheckBatterRecordInfo::CheckBatterRecordInfo() : CounterPairs(Batting) {}
PitcherRecordInfo::PitcherRecordInfo() : CounterPairs(Pitching) {}
PitcherRecordInfo2::PitcherRecordInfo2() : CounterPairs(PitchingOfReport) {}
