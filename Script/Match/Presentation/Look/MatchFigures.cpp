#include "Script/Match/Presentation/Look/MatchFigures.h"

#include "Script/Data/Texts/KXUtil_Text.h"
#include "Script/Framework/Single.h"
#include "Script/Look/CardLook.h"
#include "Script/Match/Action/KXActionHitter.h"
#include "Script/Match/Action/KXActionJudge.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Action/KXPlayerModel.h"
#include "Script/Match/Ball/KXBall.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXGamePlayData.h"
#include "Script/Match/Engine/KXTeam.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Engine/Rules/KXJudge.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/Match/Players/TeamData.h"
#include "Script/Match/Presentation/Look/TeamLook.h"
#include "Script/Match/Step/KXGameStepManager.h"
#include "engine/anim/ClipPlayer.h"
#include "engine/base/Files.h"

namespace {

constexpr float LongestStep = 0.42f, Leap = 3.2f;  // metres in a tick: more than a runner makes, he was put there
constexpr float CatchUp = 7;                       // of what he is behind, a second
constexpr int Settled = 3;                         // ticks after a cut until all are in their places
constexpr float Elbows = 0.95f;                    // metres between two men
constexpr float MoundAt = 18, MoundTop = 0.9f, MoundFoot = 2.9f, MoundHeight = 0.25f;
constexpr float TurnPace = 14;                          // of the way to where he faces, a second
constexpr float LeavingTurnPace = 6;                    // likewise, of a batter who is out: he is in no hurry
constexpr float WalkPace = 1.2f;                        // his, metres a second
constexpr double PickOffTurn = 0.3, PickOffAim = 0.42;  // parts of the clip between which the pitcher turns
constexpr StepSet StruckOut{eGameStep::StrikeOut, eGameStep::StrikeChange},
    Entrances = StepSet::From(eGameStep::StartGame, eGameStep::EnterHitter);
constexpr int32_t FirstUmpire = 1;
constexpr float BehindPlate = -1.6f;
constexpr std::string_view Crouching = "Catcher_Idle", TakesRosin = "_Ready01_";

bool IsPlay(eGameStep step) {
    return step >= eGameStep::EnterHitter && step <= eGameStep::InPlayEnd && step != eGameStep::HomeRunAction &&
           step != eGameStep::ChangeWait;
}

eFigureRole RoleOf(eActorType type) {
    switch (type) {
    case eActorType::Pitcher: return eFigureRole::Pitcher;
    case eActorType::Hitter: return eFigureRole::Batter;
    case eActorType::Catcher: return eFigureRole::Catcher;
    case eActorType::Runner: return eFigureRole::Runner;
    default: return eFigureRole::Fielder;
    }
}

// Four different men, by eJudge.
FigureLook UmpireLook(int which) {
    FigureLook look;
    look.role = eFigureRole::Umpire;
    look.equipment = which == static_cast<int>(eJudge::Chief)
                         ? eEquipment::Cap | eEquipment::MaskCatcher | eEquipment::GuardCatcher
                         : eEquipment::Cap;
    look.skin = which == 0 ? 1 : which == 1 ? 3 : which == 2 ? 0 : 2;
    look.hairColour = which == 0 ? "Grey" : which == 2 ? "Copper" : "Ink";
    look.beard = which == 0 ? eFigureBeard::Full : which == 2 ? eFigureBeard::Moustache : eFigureBeard::None;
    look.stern = which != 1;
    look.mouth = eFigureMouth::Flat;
    return look;
}

std::optional<eFigureMouth> MouthOf(eFaceExpression expression) {
    switch (expression) {
    case eFaceExpression::Smile: return eFigureMouth::Smile;
    case eFaceExpression::Angry: return eFigureMouth::Flat;
    case eFaceExpression::Cry: return eFigureMouth::Sad;
    case eFaceExpression::Surpris: return eFigureMouth::Open;
    default: return std::nullopt;
    }
}

float TurnOf(Quat rotation) {
    const Vec3 way = rotation * Axis::Forward;
    return Atan2(way.x, way.z) * RadToDeg;
}
float Between(float from, float to) {  // the shorter way round
    const float turn = to - from;
    return turn - 360 * std::floor(turn / 360 + 0.5f);
}

bool IsBatting(ePoseKind kind) { return kind >= ePoseKind::BatWait && kind <= ePoseKind::BatWalk; }

// Metres that a movement on foot makes with each of its rounds; 0 for others.
float StrideOf(ePoseKind kind) {
    switch (kind) {
    case ePoseKind::Walk:
    case ePoseKind::BackWalk:
    case ePoseKind::SadWalk:
    case ePoseKind::BatWalk: return 1.15f;
    case ePoseKind::SideStep: return 1.3f;
    case ePoseKind::Run: return 2.5f;
    case ePoseKind::Sprint: return 3;
    default: return 0;
    }
}
// From the mound, for a throw to keep a runner near.
float TurnToBase(char base) { return base == '1' ? 86.0f : base == '3' ? -86.0f : 0.0f; }
bool StandsStill(ePoseKind kind) {
    return kind == ePoseKind::Stand || kind == ePoseKind::Idle || kind == ePoseKind::Ready ||
           kind == ePoseKind::BatWait || kind == ePoseKind::Crouch || kind == ePoseKind::UmpireReady;
}

// How readily he makes room for another; 0: he stays where the match has him.
float Yielding(const StadiumPicture::Figure& figure) {
    const ePoseKind kind = figure.pose.kind;
    if (IsBatting(kind) || kind == ePoseKind::Windup || (kind >= ePoseKind::Crouch && kind <= ePoseKind::Block))
        return 0;
    if (kind >= ePoseKind::SlideFeet && kind <= ePoseKind::GetUp) return 0.05f;
    if (kind >= ePoseKind::CatchHigh && kind <= ePoseKind::TagLow) return 0.3f;
    return figure.look.role == eFigureRole::Umpire ? 4 : 1;
}

}  // namespace

// Where one of two goes to make room. Nobody stays in the way of a runner, who would run through him.
static Vec3 WayOut(Vec3 away, Vec3 way) {
    constexpr Vec3 Somewhere{-0.7f, 0, 0.7f};
    const Vec3 along = way.Normalized(), aside = away - along * Dot(away, along);
    if (way.LengthSquared() == 0) return away.Length() > 0.05f ? away.Normalized() : Somewhere;
    return aside.Length() > 0.05f ? aside.Normalized() : Vec3{along.z, 0, -along.x};
}

float MatchFigures::GroundAt(Vec3 at) {
    const float away = (at.Flat() - Vec3{0, 0, MoundAt}).Length();
    return MoundHeight * Clamp01((MoundFoot - away) / (MoundFoot - MoundTop));
}

int32_t MatchFigures::IdOf(const KXActor* actor) { return actor ? IdOf(actor->Info()->PlayerSeq) : 0; }
int32_t MatchFigures::IdOf(int64_t playerSeq) {
    return static_cast<int32_t>(playerSeq % 1000000007) + 10;  // smaller ids are the umpires'
}
int32_t MatchFigures::IdOf(eJudge umpire) { return FirstUmpire + static_cast<int32_t>(umpire); }
const StadiumPicture::Figure* MatchFigures::Find(int32_t id) const {
    for (const Person& person : m_people)
        if (person.id == id) return &person.figure;
    return nullptr;
}
void MatchFigures::Rejoice(StadiumPicture::Figure& figure) {
    figure.look.mouth = eFigureMouth::Open;
    figure.look.stern = false;
    figure.mood.reset();
}
void MatchFigures::Despair(StadiumPicture::Figure& figure) {
    figure.look.mouth = eFigureMouth::Sad;
    figure.mood.reset();
}
MatchFigures::Person& MatchFigures::PersonOf(int32_t id) {
    for (Person& person : m_people)
        if (person.id == id) return person;
    Person& person = m_people.emplace_back();
    person.id = person.figure.id = id;
    return person;
}

// ---- a tick

void MatchFigures::Note(int cuts) {
    m_sinceCut = std::exchange(m_cuts, cuts) == cuts ? m_sinceCut + 1 : 0;
    for (Person& person : m_people) person.seen = false;
    const KXGameEngineKXT* engine = Single::Engine();
    if (engine->TeamUser() && engine->TeamOpponent()) {
        NoteTeam(*engine->GetTeamToAway());
        NoteTeam(*engine->GetTeamToHome());
        if (engine->Judge())
            for (const auto& [type, action] : engine->Judge()->Action()) {
                const int which = static_cast<int>(type);
                if (!action->IsActive() && type != eJudge::Chief) continue;
                Stand now{action->GetPosition(),
                          TurnOf(action->GetRotation()),
                          {},
                          action->GetAnimPlayBack(action->GetCurrentState())};
                if (const ActionState* state = action->GetStateInfo(); state && state->pClip)
                    now.clip = state->pClip->name;
                if (type == eJudge::Chief && now.at.z < 0)
                    now.at.x = -now.at.x;  // on the open side of the catcher, where all are seen
                NotePerson(IdOf(type), now, UmpireLook(which));
            }
    }
    const bool over = Single::GameStep()->GetCurrentStep() >= eGameStep::EndGame;
    const auto staysToCheer = [over](const Person& person) {
        return over && person.figure.look.role != eFigureRole::Umpire &&
               person.figure.look.home == Single::GameState()->IsWinToHome();
    };
    // The match takes a batter who looked at strike three away while he still walks off before the camera.
    const auto stillLeaves = [this](const Person& person) {
        return person.strolled > 0 && m_sinceCut > 0 && StruckOut.Has(m_step);
    };
    std::erase_if(m_people,
                  [&](const Person& person) { return !person.seen && !staysToCheer(person) && !stillLeaves(person); });
    for (Person& person : m_people)
        if (!person.seen) person.before = person.now;
}

void MatchFigures::NoteTeam(const KXTeam& team) {
    const TeamLook dress = LookOfTeam(team);
    // The match hides the catcher where he would stand before a batter's eye: he is there all the same.
    const KXActor* catcher = IsPlay(Single::GameStep()->GetCurrentStep())
                                 ? Single::Engine()->GetActorToDefender(eDefensePosition::CATCHER)
                                 : nullptr;
    for (const auto& [orderID, actor] : team.m_dicActorToEnter) {
        if (!actor || !actor->Body()) continue;
        const bool crouches = actor == catcher && !actor->IsActiveActor();
        if (!crouches && !actor->IsActiveActor()) continue;
        const KXPlayerInfo& info = *actor->Info();
        FigureLook look = LookOfPlayer(info, team, dress);
        look.eyesShut = actor->Model()->AreEyesShut();
        look.dustFront =
            info.eSlidingDir == eDirectionToSliding::Front || info.eSlidingDir == eDirectionToSliding::Double;
        look.dustBack =
            info.eSlidingDir == eDirectionToSliding::Back || info.eSlidingDir == eDirectionToSliding::Double;
        look.role = RoleOf(actor->Model()->m_eRole);
        look.equipment = actor->Model()->Equipment();
        const auto* hitter = actor->GetAction<KXActionHitter>();
        look.leftHanded = look.role == eFigureRole::Batter && hitter ? hitter->IsLeftHand() : info.IsThrowingLeft();
        const Transform& body = actor->Body()->place;
        Stand now{body.Position(), TurnOf(body.Rotation()), {}, 0};
        if (const auto* player = actor->Body()->Get<ClipPlayer>(); player && player->Main()) {
            now.clip = player->Main()->clip->name;
            now.part = player->Main()->NormalizedTime();
        }
        if (crouches) {
            now = {{0, 0, BehindPlate}, 0, Crouching, 0};
            look.role = eFigureRole::Catcher;
        }
        NotePerson(IdOf(actor), now, look);
        StadiumPicture::Figure& figure = PersonOf(IdOf(actor)).figure;
        figure.scale = info.BodySacale();
        figure.mood = MouthOf(actor->Model()->m_eExpression);
        const SceneObject* bag = actor->Model()->GetParts(ePlayerMesh::Roginbag);
        figure.rosinBag = bag && bag->ActiveSelf() && now.clip.find(TakesRosin) != now.clip.npos;
    }
}

void MatchFigures::NotePerson(int32_t id, const Stand& now, const FigureLook& look) {
    Person& person = PersonOf(id);
    person.seen = true;
    person.figure.look = look;
    person.before = std::exchange(person.now, now);
    person.now.at.y = 0;
    const Vec3 way = person.before.at - person.now.at;
    const bool cut = m_sinceCut <= Settled;  // whoever is put elsewhere with a cut stands there at once
    if (cut) person.behind = {};
    if (!person.fresh && !cut && way.Length() > LongestStep && way.Length() < Leap) {
        person.behind += way;  // he walks there
        person.before.at = person.now.at;
    }
    if (person.fresh || way.Length() >= (cut ? LongestStep : Leap)) {
        person.before = person.now;
        person.behind = person.aside = {};
        person.last = person.now.at;
        person.figure.turn = now.turn;
        person.fresh = false;
    }
}

// ---- a frame

void MatchFigures::Move(float seconds) {
    if (Single::Engine()->IsPause) seconds = 0;
    const float part = Time().TickPart();
    const eGameStep step = Single::GameStep()->GetCurrentStep();
    m_sinceStep = std::exchange(m_step, step) == step ? m_sinceStep + seconds : 0;
    KeepApart(seconds);
    for (Person& person : m_people) {
        MovePerson(person, part, seconds);
        Improvise(person);
    }
}

// Movements for the moments in which the match lets a player stand.
void MatchFigures::Improvise(Person& person) const {
    constexpr float WarmUpTakes = 5, SwingTakes = 2.6f, TossTakes = 1;  // seconds
    StadiumPicture::Figure& figure = person.figure;
    FigurePose& pose = figure.pose;
    const float clock = static_cast<float>(Time().Now()) + static_cast<float>(person.id % 16);
    const bool pitcherWaits = pose.kind == ePoseKind::Set || pose.kind == ePoseKind::SetWide;
    const KXBall* ball = Single::Engine()->GetCurrentBall();
    if (figure.rosinBag) {
        pose = {.kind = ePoseKind::Toss, .phase = clock / TossTakes};
    } else if (Entrances.Has(m_step)) {
        if (pitcherWaits) pose = {.kind = ePoseKind::WarmUp, .phase = clock / WarmUpTakes};
        if (pose.kind == ePoseKind::Idle && figure.look.role != eFigureRole::Umpire)
            pose = {.kind = ePoseKind::Limber, .phase = clock / WarmUpTakes};
        if (pose.kind == ePoseKind::BatWait || pose.kind == ePoseKind::PracticeSwing)
            pose = {.kind = ePoseKind::PracticeSwing, .phase = m_sinceStep / SwingTakes};
    } else if (pitcherWaits && ball && ball->IsPitching()) {
        pose = {.kind = ePoseKind::AfterPitch};
    }

    if (person.strolled == 0) return;
    figure.at += Quat::Around(Axis::Up, figure.turn) * Axis::Forward * person.strolled;
    pose = {.kind = ePoseKind::BatWalk, .phase = person.strolled / StrideOf(ePoseKind::BatWalk), .lean = {0, 10}};
}

// A batter who is out goes once he has taken it in, and is gone with the next cut.
bool MatchFigures::WalksOff(const Person& person) const {
    constexpr float TakesItIn = 1.3f;  // seconds
    if (!IsBatting(person.figure.pose.kind)) return false;
    if (StruckOut.Has(m_step)) return m_sinceStep > TakesItIn;
    return person.strolled > 0 && m_sinceCut > 0 && !Entrances.Has(m_step) && !GameSteps::AtBat.Has(m_step);
}

Vec3 MatchFigures::WayOf(const Person& person) {
    const ePoseKind kind = person.figure.pose.kind;
    const bool isRunning = kind == ePoseKind::Run && person.figure.look.role == eFigureRole::Runner;
    const bool slides = kind >= ePoseKind::SlideFeet && kind <= ePoseKind::GetUp;
    return isRunning || slides ? person.now.at - person.before.at : Vec3{};
}

// Two who would stand in each other are pushed apart; a few rounds settle a crowd at a base.
void MatchFigures::KeepApart(float seconds) {
    constexpr int Rounds = 3;
    constexpr float Haste = 14;  // of the way aside, a second
    std::vector<Vec3> places;
    for (const Person& person : m_people) places.push_back(person.now.at);
    for (int round = 0; round < Rounds; ++round)
        for (size_t a = 0; a < places.size(); ++a)
            for (size_t b = a + 1; b < places.size(); ++b) {
                const Vec3 away = places[a] - places[b];
                if (away.LengthSquared() >= Elbows * Elbows) continue;
                const float one = Yielding(m_people[a].figure), other = Yielding(m_people[b].figure);
                if (one + other == 0) continue;
                const Vec3 out = WayOut(away, WayOf(m_people[a]) + WayOf(m_people[b]));
                const Vec3 push = out * ((Elbows - away.Length()) / (one + other));
                places[a] += push * one;
                places[b] -= push * other;
            }
    const float part = m_sinceCut <= Settled ? 1 : std::min(1.0f, Haste * seconds);
    for (size_t i = 0; i < places.size(); ++i)
        m_people[i].aside = Mix(m_people[i].aside, places[i] - m_people[i].now.at, part);
}

void MatchFigures::MovePerson(Person& person, float part, float seconds) const {
    const Stand &before = person.before, &now = person.now;
    StadiumPicture::Figure& figure = person.figure;
    person.behind *= Exp(-CatchUp * seconds);
    figure.at = Mix(before.at, now.at, part) + person.behind + person.aside;
    figure.at.y = GroundAt(figure.at);

    const bool sameClip = before.clip == now.clip && now.part >= before.part;
    const double played = sameClip ? before.part + (now.part - before.part) * static_cast<double>(part) : now.part;
    figure.pose = PoseOfClip(now.clip, static_cast<float>(played));
    ePoseKind& kind = figure.pose.kind;

    // Feet follow the ground: whoever moves steps, as far as he comes, and whoever stands doesn't.
    const Vec3 way = (now.at - before.at) / Clock::TickLength - person.behind * CatchUp;
    const float pace = person.pace = way.Length();
    constexpr float Still = 0.25f, Stroll = 2.2f;  // metres a second
    const bool held = IsBatting(kind);
    if (pace > 0.8f && StandsStill(kind))
        kind = held ? ePoseKind::BatWalk : pace > Stroll ? ePoseKind::Run : ePoseKind::Walk;
    if (pace < Still && StrideOf(kind) > 0) kind = held ? ePoseKind::BatWait : ePoseKind::Stand;
    if (kind == ePoseKind::Walk && pace > Stroll * 1.3f) kind = ePoseKind::Run;
    if (const float stride = StrideOf(kind); stride > 0) {
        person.stride += static_cast<double>(Distance(person.last, figure.at.Flat()) / stride);
        figure.pose.phase = static_cast<float>(person.stride - std::floor(person.stride));
    }
    person.last = figure.at.Flat();

    float turn = now.turn;
    const bool forward = kind == ePoseKind::Walk || kind == ePoseKind::Run || kind == ePoseKind::Sprint ||
                         kind == ePoseKind::SadWalk || kind == ePoseKind::BatWalk;
    if (forward && pace > Still) turn = Atan2(way.x, way.z) * RadToDeg;
    if (held && kind != ePoseKind::BatWalk) turn = figure.look.leftHanded ? -90 : 90;  // he faces the plate
    if (const size_t base = now.clip.find("Holdrun"); base != now.clip.npos)  // the base's digit follows that word
        turn += Between(turn, TurnToBase(now.clip[base + 7])) *
                Clamp01(static_cast<float>((played - PickOffTurn) / (PickOffAim - PickOffTurn)));
    const bool walksOff = WalksOff(person);
    person.strolled = walksOff ? person.strolled + WalkPace * seconds : 0;
    if (walksOff) turn = figure.look.leftHanded ? 115 : -115;
    const float turnPace = walksOff ? LeavingTurnPace : TurnPace;
    figure.turn += Between(figure.turn, turn) * (m_sinceCut <= Settled ? 1 : std::min(1.0f, turnPace * seconds));
    if (figure.look.role == eFigureRole::Batter && !held) figure.look.role = eFigureRole::Runner;
}

void MatchFigures::AddTo(std::vector<StadiumPicture::Figure>& figures) const {
    for (const Person& person : m_people) figures.push_back(person.figure);
}
