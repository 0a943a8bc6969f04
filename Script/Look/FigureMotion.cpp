#include "Script/Look/FigureMotion.h"

#include "engine/render/Theme.h"

namespace {

constexpr float MostTurn = 80, MostNod = 40;                          // of a head, degrees
constexpr float ArmReach = 0.48f;                                     // metres
constexpr float LeanPerMetre = 40, MostLean = 35, MostSideLean = 15;  // degrees, towards what is out of reach
constexpr Vec3 Shoulders{0, 0.33f, 0}, Neck{0, 0.63f, 0};             // above the hips

bool IsCalm(ePoseKind kind) {
    return kind == ePoseKind::Stand || kind == ePoseKind::Idle || kind == ePoseKind::Ready || kind == ePoseKind::Walk;
}

void AimBat(PoseTargets& pose, Vec3 point, float part, const FigureLook& look) {
    const Vec3 knob = Solve(pose, look.build.trunk, look.leftHanded).bones[static_cast<size_t>(eBone::Bat)].Position();
    pose.bat = Mix(pose.bat.Normalized(), (point - knob).Normalized(), part);
}

// Around the moment of contact, hands and bat leave the key pose to put the barrel on a point in figure space.
void SwingThrough(PoseTargets& pose, Vec3 point, float phase, const FigureLook& look) {
    constexpr float Barrel = 0.62f, Span = 0.07f;  // metres from the hands; of the swing
    constexpr float BendPerMetre = 45;             // degrees, for a ball below the hands
    const float part = Clamp01(1 - Abs(phase - FigurePose::Contact) / Span);
    if (part == 0) return;
    const Vec3 hands = Mix(pose.handL, pose.handR, 0.5f);
    const float low = std::max(hands.y - point.y, 0.0f);
    pose.hips.y -= 0.2f * low * part;
    pose.lean += BendPerMetre * low * part;
    const Vec3 shoulders = pose.hips + Shoulders;
    const Vec3 shift = (point + (shoulders - point).Normalized() * Barrel - hands) * part;
    pose.handL += shift;
    pose.handR += shift;
    AimBat(pose, point, part, look);
}

// A bat that is held out for a bunt is brought in front of a point in figure space.
void HoldOut(PoseTargets& pose, Vec3 point, float part, const FigureLook& look) {
    constexpr float Barrel = 0.5f, Most = 0.35f, MostDown = 0.5f;  // metres from the hands; that they move
    constexpr float Knees = 0.5f;                                  // of the way down
    const Vec3 way = point - Mix(pose.handL, pose.handR, 0.5f);
    const Vec3 shift{Clamp(way.x, -Most, Most), Clamp(way.y, -MostDown, Most), Clamp(way.z - Barrel, -Most, Most)};
    pose.hips += Vec3{0, std::min(shift.y, 0.0f), shift.z} * Knees * part;
    pose.handL += shift * part;
    pose.handR += shift * part;
    AimBat(pose, point, part, look);
}

Vec3 InOwnSpace(const StadiumPicture::Figure& figure, Vec3 world) {
    return Quat::Around(Axis::Up, -figure.turn) * (world - figure.at) / figure.scale;
}

}  // namespace

void FigureMotion::Pose(const StadiumPicture::Figure& figure, float seconds) {
    place = Matrix::Of(figure.at, Quat::Around(Axis::Up, figure.turn), Vec3{1, 1, 1} * figure.scale);
    m_fresh |= figure.pose.sudden;
    FlowTo(Wanted(figure), figure.pose.kind, seconds);
    Look(figure, seconds);
    PoseTargets shown = m_now;
    shown.headTurn += m_turn;
    shown.headNod += m_nod;
    skeleton = Solve(shown, figure.look.build.trunk, figure.look.leftHanded);
}

Vec3 FigureMotion::Skin(float part) const {
    using enum eBone;
    constexpr std::pair<eBone, eBone> Limbs[] = {{Hips, Chest},  {Chest, Head},  {ThighL, ShinL}, {ThighR, ShinR},
                                                 {ShinL, FootL}, {ShinR, FootR}, {UpperL, ForeL}, {UpperR, ForeR}};
    const float along = Clamp01(part) * static_cast<float>(std::size(Limbs));
    const size_t limb = std::min(static_cast<size_t>(along), std::size(Limbs) - 1);
    const auto jointOf = [this](eBone bone) { return skeleton.bones[static_cast<size_t>(bone)].Position(); };
    return place.Point(Mix(jointOf(Limbs[limb].first), jointOf(Limbs[limb].second), along - static_cast<float>(limb)));
}

PoseTargets FigureMotion::Wanted(const StadiumPicture::Figure& figure) const {
    PoseTargets wanted = TargetsOf(figure.pose.kind, figure.pose.phase);
    wanted.lean += figure.pose.lean.y;
    wanted.leanSide -= figure.pose.lean.x;
    if (figure.look.leftHanded) wanted = wanted.Mirrored();
    if (figure.pose.barrel && figure.pose.kind == ePoseKind::Swing)
        SwingThrough(wanted, InOwnSpace(figure, *figure.pose.barrel), figure.pose.phase, figure.look);
    if (figure.pose.barrel && (figure.pose.kind == ePoseKind::Bunt || figure.pose.kind == ePoseKind::BuntWait))
        HoldOut(wanted, InOwnSpace(figure, *figure.pose.barrel),
                figure.pose.kind == ePoseKind::Bunt ? Clamp01(figure.pose.phase / FigurePose::BuntShown) : 1,
                figure.look);
    if (!figure.pose.hand) return wanted;
    // The glove reaches there; towards what is too far he leans.
    const Vec3 to = InOwnSpace(figure, *figure.pose.hand);
    (figure.look.leftHanded ? wanted.handR : wanted.handL) = to;
    const Vec3 over = to - wanted.hips - Shoulders;
    const float missing = std::max(over.Length() - ArmReach, 0.0f) * LeanPerMetre;
    wanted.leanSide -= Clamp(over.x * missing, -MostSideLean, MostSideLean);
    wanted.lean += Clamp(over.z * missing, -MostSideLean, MostLean);
    return wanted;
}

// From one movement into the next he flows; a calm one takes longer to come back to.
void FigureMotion::FlowTo(const PoseTargets& wanted, ePoseKind kind, float seconds) {
    if (m_fresh) {
        m_from = m_now = wanted;
        m_fresh = false;
    } else if (m_kind != kind || m_nextTakes) {
        m_from = m_now;
        m_since = 0;
        m_takes = TimeOf(kind == ePoseKind::Swing ? "IntoSwing" : IsCalm(kind) ? "OutOfAction" : "IntoAction");
        m_takes = m_nextTakes.value_or(m_takes);
    }
    m_nextTakes.reset();
    m_kind = kind;
    m_since += seconds;
    const float part = m_takes > 0 ? Clamp01(m_since / m_takes) : 1;
    m_now = part < 1 ? Mix(m_from, wanted, part * part * (3 - 2 * part)) : wanted;
}

void FigureMotion::Look(const StadiumPicture::Figure& figure, float seconds) {
    float turn = 0, nod = 0;
    if (figure.pose.lookAt) {
        const Vec3 to = InOwnSpace(figure, *figure.pose.lookAt) - m_now.hips - Neck;
        const float aside = Atan2(to.x, to.z) * RadToDeg - m_now.hipTurn - m_now.chestTurn;
        turn = Clamp(aside - 360 * std::floor(aside / 360 + 0.5f), -MostTurn, MostTurn) - m_now.headTurn;
        nod = Clamp(-Atan2(to.y, to.Flat().Length()) * RadToDeg, -MostNod, MostNod) - m_now.headNod;
    }
    const float follow = seconds > 0 ? 1 - Exp(-2.5f * seconds / TimeOf("TurnHead")) : 1;
    m_turn = Mix(m_turn, turn, follow);
    m_nod = Mix(m_nod, nod, follow);
}
