/*
 * Turns the position within the main music into the number of a lamp group, and changes the looks
 * only when that number differs from the last.
 */
#include "Script/UI/Ranked/StadiumLamps.h"

#include "Script/Framework/Single.h"
#include "Script/Match/Presentation/SoundManagerKXT.h"
#include "engine/audio/Audio.h"
#include "engine/ui/StateLooks.h"

// Without music the lamps stand still.
int StadiumLamps::Step() const {
    const AudioSource* music = Single::Sound()->GetMainBGM();
    const float length = music ? Length(music->clip.get()) : 0;
    if (length <= 0) return 0;
    const auto count = static_cast<float>(groups.size());
    // Rounds up to full rounds: 4 groups, 0.5 s and 61 s give 31 rounds, so 124 steps.
    const float steps = count * std::ceil(length / (count * stepSeconds));
    return ToInt(std::floor(music->Seconds() / length * steps)) % ToInt(count);
}

void StadiumLamps::OnFrame() {
    const int step = Step();
    if (std::exchange(m_shownStep, step) == step) return;
    for (const SceneObject* group : groups) SetLookIfAny(*group, group->Sibling() == step ? "Dim" : "Lit");
}

DESCRIBE(StadiumLamps)
