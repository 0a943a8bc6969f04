#pragma once

// A home run once more. It keeps what was seen and heard since the swing, and shows it when the match asks for it; the
// match goes on meanwhile.

#include <vector>

#include "Script/Look/StadiumView.h"
#include "Script/Match/Presentation/EffectManagerKXT.h"
#include "Script/Match/Presentation/SoundManagerKXT.h"

class MatchReplay : public Tracked {
public:
    MatchReplay();
    void Film(StadiumPicture& picture);  // keeps this frame, or puts an earlier one in its place

private:
    void OnSoundEventToPlay(PlaySoundEventInfo sound);
    void OnEffectEventToPlay(PlayEffectEventInfo effect);
    void OnEffectEventToStop(StopEffectEventInfo effect);
    void Play(StadiumPicture& picture, float tic);

    struct Frame {
        float tic = 0;  // since the swing
        std::vector<StadiumPicture::Figure> figures;
        StadiumPicture::Ball ball;
        std::vector<PlaySoundEventInfo> sounds;  // that began with it
        std::vector<PlayEffectEventInfo> effects;
        std::vector<eCommonEffect> stopped;
    } m_next;
    std::vector<Frame> m_frames;
    size_t m_played = 0;             // frames of the replay that is on
    int m_records = 0, m_plays = 0;  // the match's counts to which these belong
};
