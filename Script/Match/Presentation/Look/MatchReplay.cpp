#include "Script/Match/Presentation/Look/MatchReplay.h"

#include "Script/Framework/Single.h"
#include "Script/Match/Engine/KXFrameReplayKXT.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Presentation/Look/MatchFigures.h"

namespace {

bool IsIgnored(int32_t id) {
    const KXFrameReplayKXT& replay = *Single::FrameReplay();
    const auto isHe = [id](auto who) { return MatchFigures::IdOf(who) == id; };
    return std::ranges::any_of(replay.IgnoredActors(), isHe) || std::ranges::any_of(replay.IgnoredJudges(), isHe);
}

}  // namespace

MatchReplay::MatchReplay() {
    Single::Sound()->EventToPlay.Add(Call<&MatchReplay::OnSoundEventToPlay>(this));
    Single::Effect()->EventToPlay.Add(Call<&MatchReplay::OnEffectEventToPlay>(this));
    Single::Effect()->EventToStop.Add(Call<&MatchReplay::OnEffectEventToStop>(this));
}

// What plays on an object is kept with the place that the object had: the object itself has moved on since.
void MatchReplay::OnSoundEventToPlay(PlaySoundEventInfo sound) {
    if (!Single::FrameReplay()->IsRecord() || sound.m_ePlayType == eEffectSoundPlayType::Loop) return;
    if (const SceneObject* target = std::exchange(sound.m_pTarget, nullptr)) sound.m_v3Point = target->place.Position();
    m_next.sounds.push_back(sound);
}
void MatchReplay::OnEffectEventToPlay(PlayEffectEventInfo effect) {
    if (!Single::FrameReplay()->IsRecord()) return;
    if (effect.m_pObject) effect.m_vPos = effect.m_pObject->place.Position() + Axis::Up * effect.m_fYGap;
    m_next.effects.push_back(effect);
}
void MatchReplay::OnEffectEventToStop(StopEffectEventInfo effect) {
    if (Single::FrameReplay()->IsRecord() && effect.m_eEffectType != eCommonEffect::None)
        m_next.stopped.push_back(effect.m_eEffectType);
}

void MatchReplay::Film(StadiumPicture& picture) {
    const KXFrameReplayKXT& replay = *Single::FrameReplay();
    const int records = replay.RecordCount(), plays = replay.PlayCount();
    if (std::exchange(m_records, records) != records) m_frames.clear();
    const bool before = m_played > 0, isAnew = std::exchange(m_plays, plays) != plays;
    if (isAnew) m_played = 0;
    if (replay.IsRecord() && !Single::Engine()->IsPause) {
        m_next.tic = static_cast<float>(replay.GetRecordTic()) + Time().TickPart();
        m_next.figures = picture.figures;
        for (StadiumPicture::Figure& figure : m_next.figures) figure.id = -figure.id;  // no pose flows in from now
        m_next.ball = picture.ball;
        m_frames.push_back(std::exchange(m_next, {}));
    }
    if (replay.IsPlayMode() && !m_frames.empty()) {
        Play(picture, replay.m_fTicToPlay + Time().TickPart() * replay.m_fPlaySpeed);
    } else {
        m_played = 0;
    }
    if (isAnew || before != (m_played > 0))
        picture.ball.trail = eBallTrail::None;  // it hasn't flown from there to here
}

void MatchReplay::Play(StadiumPicture& picture, float tic) {
    ShowDice scope;
    for (; m_played < m_frames.size() && (m_played == 0 || m_frames[m_played].tic <= tic); ++m_played) {
        const Frame& frame = m_frames[m_played];
        for (const PlaySoundEventInfo& sound : frame.sounds)
            Single::Sound()->PlayOneShotSoundEffect(sound.m_eSoundID, sound.m_v3Point);
        for (const PlayEffectEventInfo& effect : frame.effects)
            Single::Effect()->PlayEffectCommon(effect.m_eEffectType, effect.m_vPos, effect.m_qRot, effect.m_strName,
                                               effect.m_fPlayTime, effect.m_fScale);
        for (eCommonEffect effect : frame.stopped) Single::Effect()->StopCommonEffect(effect);
    }
    std::erase_if(picture.figures, [](const StadiumPicture::Figure& figure) { return !IsIgnored(figure.id); });
    for (const StadiumPicture::Figure& figure : m_frames[m_played - 1].figures)
        if (!IsIgnored(-figure.id)) picture.figures.push_back(figure);
    picture.ball = m_frames[m_played - 1].ball;
}
