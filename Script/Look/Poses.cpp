#include "Script/Look/Poses.h"

#include <unordered_map>

#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/data/Sheet.h"

namespace {

// Metres, of every player.
constexpr float Thigh = 0.37f, Shin = 0.36f, Ankle = 0.085f, AnkleBack = -0.035f, HipWidth = 0.098f, HipDrop = -0.03f;
constexpr float ShoulderWidth = 0.215f, ShoulderHeight = 0.325f, UpperArm = 0.25f, Forearm = 0.235f;
constexpr Vec3 NeckFromHips{0, 0.63f, 0.015f};  // from the hips to the middle of the head
constexpr float BallAhead = 0.125f;             // from the wrist
constexpr float BatBehind = 0.10f;              // the knob, from the hands
constexpr Vec3 Pocket{0, 0.07f, 0.085f};

constexpr size_t Floats = sizeof(PoseTargets) / sizeof(float);
static_assert(std::is_trivially_copyable_v<PoseTargets> && sizeof(PoseTargets) % sizeof(float) == 0);

struct Joint {
    Vec3 middle, end;
};

// The joint between two bones that lead from a towards b, bent to the side that `pole` names.
Joint Reach(Vec3 a, Vec3 b, float first, float second, Vec3 pole) {
    const Vec3 way = b - a;
    const float reach = Clamp(way.Length(), Abs(first - second) + 0.01f, (first + second) * 0.9995f);
    const Vec3 u = way.Normalized();
    const float along = (first * first - second * second + reach * reach) / (2 * reach);
    const float aside = Sqrt(std::max(first * first - along * along, 0.0f));
    Vec3 bend = pole - u * Dot(pole, u);
    bend = bend.LengthSquared() < 1e-6f ? Axis::Forward : bend.Normalized();
    return {a + u * along + bend * aside, a + u * reach};
}

struct FieldPlace {
    std::string_view name;
    size_t at, count;
};
#define PLACE(name, member, count)                                                                                     \
    { name, offsetof(PoseTargets, member) / sizeof(float), count }
constexpr FieldPlace FieldPlaces[] = {PLACE("lift", lift, 1),
                                      PLACE("hips", hips, 3),
                                      PLACE("hipTurn", hipTurn, 1),
                                      PLACE("hipNod", hipNod, 1),
                                      PLACE("hipRoll", hipRoll, 1),
                                      PLACE("lean", lean, 2),
                                      PLACE("chestTurn", chestTurn, 1),
                                      PLACE("head", headTurn, 3),
                                      PLACE("footL", footL, 5),
                                      PLACE("footR", footR, 5),
                                      PLACE("handL", handL, 3),
                                      PLACE("handR", handR, 3),
                                      PLACE("elbowL", elbowL, 3),
                                      PLACE("elbowR", elbowR, 3),
                                      PLACE("kneeL", kneeL, 3),
                                      PLACE("kneeR", kneeR, 3),
                                      PLACE("gloveFace", gloveFace, 3),
                                      PLACE("gloveUp", gloveUp, 3),
                                      PLACE("bat", bat, 3),
                                      PLACE("batHand", batHand, 1)};
#undef PLACE

struct Movement {
    struct Key {
        float at;
        PoseTargets pose;
    };
    std::vector<Key> keys;
    bool loop = false;
};

struct PoseBook {
    std::unordered_map<std::string, PoseTargets> poses;
    std::vector<Movement> movements = std::vector<Movement>(ValuesOf<ePoseKind>().size());
};

bool ReadField(PoseTargets& pose, std::string_view cell) {
    const auto words = Split(cell, ' ');
    for (const FieldPlace& field : FieldPlaces) {
        if (field.name != words[0] || words.size() != field.count + 1) continue;
        for (size_t i = 0; i < field.count; ++i)
            (reinterpret_cast<float*>(&pose))[field.at + i] = static_cast<float>(ReadFloat(words[i + 1]).value_or(0));
        return true;
    }
    return false;
}

std::shared_ptr<const PoseBook> ReadBook(const Content& content) {
    auto book = std::make_shared<PoseBook>();
    for (const Sheet::Row& row : Sheet(content, "Look/Poses.tsv", Sheet::Header::None)) {
        const auto& cells = row.Cells();
        PoseTargets pose;
        for (size_t i = 1; i < cells.size(); ++i) {
            if (cells[i].starts_with("like ")) pose = book->poses[std::string(cells[i].substr(5))];
            else if (!ReadField(pose, cells[i]))
                row.Complain(Format("{0} has a wrong cell \"{1}\"", cells[0], cells[i]));
        }
        book->poses[std::string(cells[0])] = pose;
    }
    for (const Sheet::Row& row : Sheet(content, "Look/Motions.tsv", Sheet::Header::None)) {
        const auto& cells = row.Cells();
        const auto kind = ValueOf<ePoseKind>(cells[0]);
        if (!kind) {
            row.Complain(Format("there is no movement \"{0}\"", cells[0]));
            continue;
        }
        Movement& movement = book->movements[static_cast<size_t>(*kind)];
        for (size_t i = 1; i < cells.size(); ++i) {
            if (cells[i] == "Loop") {
                movement.loop = true;
                continue;
            }
            const size_t gap = cells[i].find(' '), slash = cells[i].find('/');
            const std::string name(cells[i].substr(gap + 1, slash == cells[i].npos ? slash : slash - gap - 1));
            const auto pose = book->poses.find(name);
            if (pose == book->poses.end()) {
                row.Complain(Format("{0} names an unknown pose \"{1}\"", cells[0], name));
                continue;
            }
            movement.keys.push_back({static_cast<float>(ReadFloat(cells[i].substr(0, gap)).value_or(0)),
                                     slash == cells[i].npos ? pose->second : pose->second.Mirrored()});
        }
    }
    return book;
}

std::shared_ptr<const PoseBook> Book() {
    const Content& content = Runtime::Current().GetContent();
    return content.Share<PoseBook>("Look/Poses", [&] { return ReadBook(content); });
}

Vec3 Flip(Vec3 v) { return {-v.x, v.y, v.z}; }

}  // namespace

PoseTargets PoseTargets::Mirrored() const {
    PoseTargets m = *this;
    m.hips = Flip(hips);
    m.hipTurn = -hipTurn;
    m.hipRoll = -hipRoll;
    m.leanSide = -leanSide;
    m.chestTurn = -chestTurn;
    m.headTurn = -headTurn;
    m.headRoll = -headRoll;
    m.footL = Flip(footR);
    m.footR = Flip(footL);
    m.footTurnL = -footTurnR;
    m.footTurnR = -footTurnL;
    m.footTipL = footTipR;
    m.footTipR = footTipL;
    m.handL = Flip(handR);
    m.handR = Flip(handL);
    m.elbowL = Flip(elbowR);
    m.elbowR = Flip(elbowL);
    m.kneeL = Flip(kneeR);
    m.kneeR = Flip(kneeL);
    m.gloveFace = Flip(gloveFace);
    m.gloveUp = Flip(gloveUp);
    m.bat = Flip(bat);
    m.batHand = -batHand;
    return m;
}

PoseTargets Mix(const PoseTargets& from, const PoseTargets& to, float part) {
    PoseTargets mixed;
    const auto *a = reinterpret_cast<const float*>(&from), *b = reinterpret_cast<const float*>(&to);
    auto* m = reinterpret_cast<float*>(&mixed);
    for (size_t i = 0; i < Floats; ++i) m[i] = a[i] + (b[i] - a[i]) * part;
    return mixed;
}

Skeleton Solve(const PoseTargets& p, float girth, bool leftHanded) {
    Skeleton s;
    const auto bone = [&](eBone b) -> Matrix& { return s.bones[static_cast<size_t>(b)]; };
    const Vec3 hips = p.hips + Axis::Up * p.lift;
    const Quat hipTurn = Quat::Euler(p.hipNod, p.hipTurn, p.hipRoll),
               chestTurn = Quat::Euler(p.lean, p.hipTurn + p.chestTurn, p.leanSide);
    bone(eBone::Hips) = Matrix::Of(hips, hipTurn);
    bone(eBone::Chest) = Matrix::Of(hips, chestTurn);
    bone(eBone::Head) = Matrix::Of(hips + chestTurn * NeckFromHips,
                                   Quat::Euler(p.headNod, p.headTurn + p.hipTurn + p.chestTurn, p.headRoll));

    struct Leg {
        float side;
        Vec3 foot, knee;
        float turn, tip;
        eBone thigh, shin, end;
    };
    for (const Leg& leg :
         {Leg{-1, p.footL, p.kneeL, p.footTurnL, p.footTipL, eBone::ThighL, eBone::ShinL, eBone::FootL},
          Leg{1, p.footR, p.kneeR, p.footTurnR, p.footTipR, eBone::ThighR, eBone::ShinR, eBone::FootR}}) {
        const Quat footTurn = Quat::Euler(leg.tip, leg.turn, 0);
        const Vec3 heel = leg.foot + Axis::Up * p.lift, toAnkle = footTurn * Vec3{0, Ankle, AnkleBack};
        const Vec3 hip = hips + hipTurn * Vec3{leg.side * HipWidth, HipDrop, 0};
        const Joint joint = Reach(hip, heel + toAnkle, Thigh, Shin, leg.knee);
        bone(leg.thigh) = Matrix::Along(hip, joint.middle, leg.knee);
        bone(leg.shin) = Matrix::Along(joint.middle, joint.end, leg.knee);
        bone(leg.end) = Matrix::Of(joint.end - toAnkle, footTurn);  // a leg too short takes its shoe along
    }

    struct Arm {
        float side;
        Vec3 hand, elbow;
        eBone upper, fore;
    };
    Joint arms[2];  // left, right
    for (const Arm& arm : {Arm{-1, p.handL, p.elbowL, eBone::UpperL, eBone::ForeL},
                           Arm{1, p.handR, p.elbowR, eBone::UpperR, eBone::ForeR}}) {
        const Vec3 shoulder = hips + chestTurn * Vec3{arm.side * ShoulderWidth * girth, ShoulderHeight, 0};
        const Joint joint = Reach(shoulder, arm.hand + Axis::Up * p.lift, UpperArm, Forearm, arm.elbow);
        arms[arm.side > 0 ? 1 : 0] = joint;
        bone(arm.upper) = Matrix::Along(shoulder, joint.middle, arm.elbow);
        bone(arm.fore) = Matrix::Along(joint.middle, joint.end, arm.elbow);
    }
    const Joint &gloved = arms[leftHanded], &throwing = arms[!leftHanded];
    const Vec3 face = p.gloveFace.Normalized();
    Vec3 across = Cross(p.gloveUp, face).Normalized();
    if (across == Vec3{}) across = Axis::Right;
    bone(eBone::Glove) = Matrix::Axes(across, Cross(face, across), face, gloved.end);
    s.pocket = bone(eBone::Glove).Point(Pocket);
    s.ball = throwing.end + (throwing.end - throwing.middle).Normalized() * BallAhead;

    const Vec3 grip = Mix(Mix(arms[0].end, arms[1].end, 0.5f), arms[p.batHand > 0].end, Abs(p.batHand));
    const Vec3 way = p.bat.Normalized();
    bone(eBone::Bat) = Matrix::Along(grip - way * BatBehind, grip + way);
    return s;
}

bool IsLoop(ePoseKind kind) { return Book()->movements[static_cast<size_t>(kind)].loop; }

PoseTargets KeyPose(std::string_view name) {
    const auto book = Book();
    const auto pose = book->poses.find(std::string(name));
    return pose == book->poses.end() ? PoseTargets{} : pose->second;
}

PoseTargets TargetsOf(ePoseKind kind, float phase) {
    const auto book = Book();
    const Movement& movement = book->movements[static_cast<size_t>(kind)];
    const auto& keys = movement.keys;
    if (keys.empty()) return {};
    if (movement.loop) phase -= std::floor(phase);
    size_t next = 0;
    while (next < keys.size() && keys[next].at <= phase) ++next;
    if (next == 0) return keys.front().pose;
    if (next == keys.size()) return keys.back().pose;
    float part = (phase - keys[next - 1].at) / (keys[next].at - keys[next - 1].at);
    if (!movement.loop) part = part * part * (3 - 2 * part);
    return Mix(keys[next - 1].pose, keys[next].pose, part);
}

namespace {

// A throw's clip ends with the frame of its release and its length: "_9_30". The ball leaves the hand in that frame.
float ThrownBy(std::string_view clip, float part) {
    constexpr float Released = 0.28f;  // of the movement
    const size_t length = clip.rfind('_');
    const size_t frame = length == clip.npos || length == 0 ? clip.npos : clip.rfind('_', length - 1);
    if (frame == clip.npos) return part;
    const auto release = ReadInt(clip.substr(frame + 1, length - frame - 1)), frames = ReadInt(clip.substr(length + 1));
    if (!release || !frames || *release <= 0 || *release >= *frames) return part;
    const float at = static_cast<float>(*release) / static_cast<float>(*frames);
    return part < at ? part / at * Released : Released + (part - at) / (1 - at) * (1 - Released);
}

}  // namespace

// Rows of Look/ClipPoses.tsv.
FigurePose PoseOfClip(std::string_view clip, float normalizedTime) {
    struct Row {
        std::vector<std::string> parts;
        ePoseKind kind;
        float from, to;
        bool Fits(std::string_view clip) const {
            for (const std::string& part : parts) {
                const size_t at = clip.find(part);
                if (at == clip.npos) return false;
                clip.remove_prefix(at + part.size());
            }
            return true;
        }
    };
    struct Rows {
        std::vector<Row> list;
    };
    const Content& content = Runtime::Current().GetContent();
    const auto rows = content.Share<Rows>("Look/ClipPoses", [&] {
        auto read = std::make_shared<Rows>();
        for (const Sheet::Row& line : Sheet(content, "Look/ClipPoses.tsv")) {
            Row row{{}, line.Choice<ePoseKind>("Movement"), line.Number("From", 0), line.Number("To", 1)};
            for (std::string_view part : Split(line.Text("Clip"), '*')) row.parts.emplace_back(part);
            read->list.push_back(std::move(row));
        }
        return std::shared_ptr<const Rows>(read);
    });
    FigurePose pose;
    for (const Row& row : rows->list)
        if (row.Fits(clip)) {
            pose.kind = row.kind;
            if (row.kind == ePoseKind::Throw || row.kind == ePoseKind::ThrowSide)
                normalizedTime = ThrownBy(clip, normalizedTime);
            pose.phase = IsLoop(row.kind) ? normalizedTime * row.to : Mix(row.from, row.to, Clamp01(normalizedTime));
            break;
        }
    return pose;
}
