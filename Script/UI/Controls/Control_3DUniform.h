#pragma once
// A moving toy player in a uniform. He is drawn in a square 2.3 m high, with room for his bat above it, whose
// object stands at his feet; SetSize gives its side.
#include <deque>
#include <variant>

#include "Script/Look/Char_eyeUV.h"
#include "Script/Match/Action/KXAction.h"
#include "Script/Match/Action/KXPlayerModel.h"
#include "Script/Match/Action/States/eStateToHitter.h"
#include "Script/Match/Action/States/eStateToPitcher.h"
#include "Script/UI/Controls/Control_Base.h"

class FigureView;

class Control_3DUniform : public Control_Base {
public:
    static constexpr std::string_view PoolKey = "Control_3DUniform", Path = "UI/Prefab/Control/Control_3DUniform";
    using Equipment = eEquipment;
    using ActionState = std::variant<eStateToHitter, eStateToPitcher, KXAction::eStateToCommon>;

    Ref<FigureView> m_figure;
    FIELDS_AFTER(Control_Base, m_figure)

    // Another card builds a new model; the same card only changes its uniform.
    void Create(const StaticData::sd_PlayerCard* card, std::string_view uniformName, eHomeGround homeGround,
                Equipment equipment);
    void Refresh();
    void SetSize(int side);
    const KXPlayerModel& Model() const { return m_model; }

    void n_Play(ActionState state, bool clearQueue);  // at once
    // After what plays and what is queued. With a position, in metres, he moves there while the clip plays.
    void n_PlayQueue(ActionState state, float crossFadeSeconds, std::optional<Vec3> targetPosition = {});
    void PlayFilm(const StaticData::sd_PlayerCard* card);  // he pitches or bats over and over; none: nobody
    const std::string& PlayingClip() const { return m_playing.clip; }

    void OnFrame() override;

private:
    struct Take {
        std::string clip;
        float crossFade = 0;
        std::optional<Vec3> target;
    };
    std::string ClipOf(ActionState state) const;
    bool IsLeftHanded() const;
    void Begin(Take take);
    void QueueFilm();
    void Pose();
    void Blink();

    KXPlayerModel m_model;
    const StaticData::sd_PlayerCard* m_card = nullptr;
    Equipment m_equipment = Equipment::None;
    Take m_playing;
    std::deque<Take> m_queue;
    Vec3 m_start;        // his position when the clip began
    float m_played = 0;  // seconds
    Char_eyeUV m_eyes;
    bool m_isFilm = false;
};
