#include "Script/UI/Controls/Control_3DUniform.h"

#include "Script/Data/Tables/Records/PlayerCards.h"
#include "Script/Look/FigureView.h"
#include "engine/anim/Clip.h"

namespace {

constexpr float FilmFade = 0.2f;  // seconds
constexpr float Soles = 0.065f;   // above the picture's lower edge, of its side

struct StateClip {
    int32_t state;
    std::string_view clip;
};
constexpr StateClip HitterClips[] = {
#define STATE(number, name, clip, ...) {number, clip},
#include "Script/Match/Action/States/Hitter.inc"
};
constexpr StateClip PitcherClips[] = {
#define STATE(number, name, clip, ...) {number, clip},
#include "Script/Match/Action/States/Pitcher.inc"
};

template<class State> std::string ClipIn(std::span<const StateClip> table, State state, bool leftHanded) {
    for (const StateClip& row : table)
        if (row.state == static_cast<int32_t>(state)) return ClipOfHand(row.clip, leftHanded);
    return {};
}

// The stances of a match hide the shirt behind arms and glove; who rests here is to show it.
ePoseKind WithFreeChest(ePoseKind stance) {
    if (stance == ePoseKind::BatWait) return ePoseKind::Hero;
    return stance == ePoseKind::SetWide ? ePoseKind::Toss : stance;
}

}  // namespace

void Control_3DUniform::Create(const StaticData::sd_PlayerCard* card, std::string_view uniformName,
                               eHomeGround homeGround, Equipment equipment) {
    m_isFilm = false;
    m_equipment = equipment;
    if (card && m_card && card->CardUID == m_card->CardUID) {
        m_model.ChangeUniform(uniformName, homeGround);
    } else {
        m_card = m_model.CreatePlayer(card, uniformName, homeGround) ? card : nullptr;
        if (m_card) m_model.GetParts(ePlayerMesh::Body)->SetParent(&Object(), false);
        m_figure->bodyScale = m_card ? static_cast<float>(m_card->BodyScale) * 0.01f : 1;
        m_figure->offset = {};
        m_queue.clear();
        Begin({});
    }
    Refresh();
}

void Control_3DUniform::Refresh() {
    m_figure->look.reset();
    if (!m_card) return;
    m_model.ToggleOnToLobby(m_equipment);
    m_figure->look = m_model.Look();
    m_figure->look->leftHanded = IsLeftHanded();
}

void Control_3DUniform::SetSize(int side) {
    const auto length = static_cast<float>(side);
    m_figure->SetRect({-length / 2, -length * Soles, length, length * (1 + m_figure->headroom)});
}

bool Control_3DUniform::IsLeftHanded() const {
    if (HasAny(m_equipment, Equipment::Bat)) return m_card->BattingDirection() == eDirection::Left;
    if (HasAny(m_equipment, Equipment::GloveFielder_L | Equipment::GloveFielder_R))
        return HasAny(m_equipment, Equipment::GloveFielder_L);
    return m_card->ThrowingHand == eDirection::Left;
}

// ---- clips

std::string Control_3DUniform::ClipOf(ActionState state) const {
    if (const auto* common = std::get_if<KXAction::eStateToCommon>(&state))
        return KXAction::ToClipName(*common, *m_card);
    if (const auto* hitter = std::get_if<eStateToHitter>(&state)) return ClipIn(HitterClips, *hitter, IsLeftHanded());
    const std::string clip = ClipIn(PitcherClips, std::get<eStateToPitcher>(state), IsLeftHanded());
    if (Clips().Find(clip)) return clip;
    const ePitchForm form = m_card->FormPitch;  // deliveries have a clip for each form
    return clip + (form == ePitchForm::Sidearm ? "_Sidearm" : form == ePitchForm::Under ? "_Underhand" : "_Overhand");
}

void Control_3DUniform::n_Play(ActionState state, bool clearQueue) {
    if (!m_card) return;
    if (clearQueue) m_queue.clear();
    Begin({ClipOf(state), 0, {}});
}

void Control_3DUniform::n_PlayQueue(ActionState state, float crossFadeSeconds, std::optional<Vec3> targetPosition) {
    if (m_card) m_queue.push_back({ClipOf(state), crossFadeSeconds, targetPosition});
}

void Control_3DUniform::PlayFilm(const StaticData::sd_PlayerCard* card) {
    if (!card) {
        m_card = nullptr;
        return Refresh();
    }
    const Equipment glove =
        card->ThrowingHand == eDirection::Left ? Equipment::GloveFielder_L : Equipment::GloveFielder_R;
    const bool isPitcher = card->GroupPosition == eGroupPosition::Pitcher;
    Create(card, "Lanterns", eHomeGround::Home,
           isPitcher ? Equipment::Cap | glove : Equipment::HelmetHitter | Equipment::Bat);
    m_isFilm = true;
    m_queue.clear();
    Begin({});
}

// He rests for two clips before he plays: only at rest does he face the player.
void Control_3DUniform::QueueFilm() {
    using Hitter = eStateToHitter;
    using Pitcher = eStateToPitcher;
    if (HasAny(m_equipment, Equipment::Bat)) {
        for (const Hitter state :
             {Hitter::Idle_N, Hitter::Idle_N, Hitter::SwingReady_N, Hitter::SwingStart, Hitter::RapidSwingInCenter})
            n_PlayQueue(state, FilmFade);
    } else {
        for (const Pitcher state : {Pitcher::Wide_Idle, Pitcher::Wide_Idle, Pitcher::Wide_PitchA, Pitcher::Wide_PitchB})
            n_PlayQueue(state, FilmFade);
    }
}

void Control_3DUniform::Begin(Take take) {
    m_playing = std::move(take);
    m_played = 0;
    m_start = m_figure->offset;
    // A toy has few key poses, so a cut between two of them would jump: without a time the usual blend serves.
    if (m_playing.crossFade > 0) m_figure->BlendNextPoseOver(m_playing.crossFade);
    Pose();
}

void Control_3DUniform::OnFrame() {
    if (!m_card) return;
    m_played += Time().UnscaledDelta();
    Pose();
    if (m_isFilm && m_queue.empty()) QueueFilm();
    if (!m_queue.empty() && m_played >= Clips().Length(m_playing.clip)) {
        Begin(std::move(m_queue.front()));
        m_queue.pop_front();
    }
    Blink();
}

void Control_3DUniform::Pose() {
    const Clip* clip = Clips().Find(m_playing.clip);
    const float part = clip && clip->length > 0 ? m_played / clip->length : 1;
    const bool rests = clip && clip->wrap == Wrap::Loop;
    m_figure->pose = PoseOfClip(m_playing.clip, rests ? part : Clamp01(part));
    if (rests) m_figure->pose.kind = WithFreeChest(m_figure->pose.kind);
    m_figure->holdsBall = m_figure->pose.kind == ePoseKind::Toss;
    if (m_playing.target) m_figure->offset = Mix(m_start, *m_playing.target, Clamp01(part));
}

void Control_3DUniform::Blink() {
    m_eyes.AreShut(Time().UnscaledDelta()) ? m_model.CloseEye() : m_model.OpenEye();
    m_figure->look->eyesShut = m_model.AreEyesShut();
}

DESCRIBE(Control_3DUniform)
