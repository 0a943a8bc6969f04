#include "Script/Match/Presentation/Look/MatchReplay.h"

#include "Script/Framework/Single.h"
#include "Script/Match/Engine/KXFrameReplayKXT.h"

MatchReplay::MatchReplay() {
    Single::Sound()->EventToPlay.Add(Call<&MatchReplay::OnSoundEventToPlay>(this));
    Single::Effect()->EventToPlay.Add(Call<&MatchReplay::OnEffectEventToPlay>(this));
}

// What plays on somebody has gone on with him: only what began at a place begins again.
void MatchReplay::OnSoundEventToPlay(Tracked*, const KXEventArgs* args) {
    const auto sound = KXEventKXT::GetArgs<PlaySoundEventInfo>(args);
    if (Single::FrameReplay()->IsRecord() && sound.m_ePlayType == eEffectSoundPlayType::OneShotOfPos)
        m_next.sounds.push_back(sound);
}
void MatchReplay::OnEffectEventToPlay(Tracked*, const KXEventArgs* args) {
    const auto effect = KXEventKXT::GetArgs<PlayEffectEventInfo>(args);
    if (Single::FrameReplay()->IsRecord() && effect.m_ePlayType == eEffectPlayType::CommonTrans)
        m_next.effects.push_back(effect);
}

void MatchReplay::Film(StadiumPicture& picture) {
    const KXFrameReplayKXT& replay = *Single::FrameReplay();
    if (replay.IsRecord()) {
        m_next.tic = static_cast<float>(replay.GetRecordTic()) + Time().TickPart();
        m_next.figures = picture.figures;
        for (StadiumPicture::Figure& figure : m_next.figures) figure.id = -figure.id;  // no pose flows in from now
        m_next.ball = picture.ball;
        if (!m_frames.empty() && m_next.tic < m_frames.back().tic) m_frames.clear();  // another swing
        m_frames.push_back(std::exchange(m_next, {}));
    }
    const bool before = m_played > 0;
    if (replay.IsPlayMode() && !m_frames.empty()) {
        Play(picture, replay.m_fTicToPlay + Time().TickPart() * replay.m_fPlaySpeed);
    } else {
        m_played = 0;
    }
    if (before != (m_played > 0)) picture.ball.trail = eBallTrail::None;  // it hasn't flown from there to here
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
    }
    picture.figures = m_frames[m_played - 1].figures;
    picture.ball = m_frames[m_played - 1].ball;
}
