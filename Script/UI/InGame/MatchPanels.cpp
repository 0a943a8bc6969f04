#include "Script/UI/InGame/MatchPanels.h"

#include "Script/Data/Model/Clubs.h"
#include "Script/Data/Model/HardValueTable.h"
#include "Script/Data/Tables/KFSLocalization.h"
#include "Script/Framework/Single.h"
#include "Script/Look/ZoneFrame.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXGamePlayData.h"
#include "Script/Match/Engine/KXGameState.h"
#include "Script/Match/Engine/KXTeam.h"
#include "Script/Match/Engine/KXUIStrikeZone.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/Match/Players/TeamData.h"
#include "Script/Match/Presentation/Look/ResultPicture.h"
#include "Script/Match/Step/KXGameStepManager.h"
#include "Script/UI/Framework/KXUIManager.h"
#include "Script/UI/InGame/KXUIGameStateBarManager.h"
#include "Script/UI/InGame/StrikeZoneView.h"
#include "engine/render/Display.h"
#include "engine/render/Theme.h"

namespace {

constexpr float Top = 16, High = 100, ScoreWide = 356, CountWide = 232, NameTop = 124, NameHigh = 44;
constexpr float LowerCapitals = 0.02f;  // of their size: how much lower than the middle they look right

struct Shouted {
    eDecisionUnit unit;
    std::string_view text;
    bool loud;
};
constexpr Shouted Calls[] = {{eDecisionUnit::Strike, "STRIKE", false},
                             {eDecisionUnit::Ball, "BALL", false},
                             {eDecisionUnit::StrikeOut, "STRIKEOUT!", false},
                             {eDecisionUnit::BaseOnBall, "WALK", false},
                             {eDecisionUnit::DeadBall, "HIT BY PITCH", false},
                             {eDecisionUnit::Foul, "FOUL", false},
                             {eDecisionUnit::Out, "OUT!", false},
                             {eDecisionUnit::Safe, "SAFE!", false},
                             {eDecisionUnit::Error, "ERROR!", false},
                             {eDecisionUnit::GroundRuleDouble, "TWO BASES", false},
                             {eDecisionUnit::InfieldFly, "INFIELD FLY", false},
                             {eDecisionUnit::Notout, "DROPPED!", false},
                             {eDecisionUnit::Homerun, "HOME RUN!", true},
                             {eDecisionUnit::GrandSlam, "GRAND SLAM!", true}};

TextStyle Writing(float size, std::string_view colour, Align align = Align::Left) {
    TextStyle style;
    style.size = size;
    style.color = ColorOf(colour);
    style.align = align;
    return style;
}
void Write(Canvas& canvas, std::string_view text, Vec2 at, const TextStyle& style) {
    canvas.Text(text, {at.x, at.y + style.size * LowerCapitals}, style);
}
void InkPanel(Canvas& canvas, Rect r, float radius) {
    canvas.FillRounded(r, radius, ColorOf("Ink").WithAlpha(SizeOf("MatchPanel.Cover")));
}

const Club& ClubOf(const KXTeam& team) {
    static const Club none;
    const Club* club = FindClub(team.Info()->TeamUID);
    return club ? *club : none;
}
int InningShown() {
    const int last = Single::HardValue()->i_MaxInning;
    return Single::GameState()->m_iInningCount - last + static_cast<int>(Single::GameInfo()->m_eMaxInning) + 1;
}

struct Figure {
    std::string_view name;
    float value;
};
void NameTag(Canvas& canvas, Rect r, const KXActor* actor, const Figure (&figures)[2]) {
    if (!actor) return;
    InkPanel(canvas, r, 14);
    const float middle = r.y + r.height / 2;
    float x = r.x + 14;
    const KXPlayerInfo& info = *actor->Info();
    const std::string number = Format("{0}", info.iBackNumber());
    Write(canvas, number, {x, middle}, Writing(22, "Sun"));
    x += Canvas::Measure(number, Writing(22, "Sun")) + 12;
    float right = r.x + r.width - 14;
    for (size_t i = std::size(figures); i-- > 0;) {
        const std::string value = Format("{0}", ToInt(static_cast<double>(figures[i].value) + 0.5));
        Write(canvas, value, {right, middle}, Writing(20, "Cream", Align::Right));
        right -= Canvas::Measure(value, Writing(20, "Cream")) + 5;
        Write(canvas, figures[i].name, {right, middle}, Writing(20, "Mist", Align::Right));
        right -= Canvas::Measure(figures[i].name, Writing(20, "Mist")) + 12;
    }
    TextStyle name = Writing(22, "Cream");
    name.fit = right - x;
    Write(canvas, Upper(KFSLocalization::GetPlayerName(info.strPlayerName())), {x, middle}, name);
}

}  // namespace

void MatchPanels::OnCreate() { Object().Add<ResultPicture>(); }
void MatchPanels::OnEnable() {
    TheDisplay().screens.Add(Callback<Canvas&>(this, "Draw", [this](Canvas& canvas) { Draw(canvas); }));
    KXUIManager::Instance()->Events().AddHandler<KXUIDecisionEvent>(::Call<&MatchPanels::OnDecision>(this));
}
void MatchPanels::OnDisable() {
    TheDisplay().screens.RemoveOwner(this);
    if (!KXUIManager::IsNull())
        KXUIManager::Instance()->Events().RemoveHandler<KXUIDecisionEvent>(::Call<&MatchPanels::OnDecision>(this));
}

void MatchPanels::OnDecision(const KXUIDecisionEvent& event) {
    for (const Shouted& call : Calls)
        if (call.unit == event.eUnit) Shout(call.text, SizeOf(call.loud ? "Text.Shout" : "Text.Score"));
}
void MatchPanels::Shout(std::string_view text, float size) {
    const bool louder = m_call.text.empty() || size >= m_call.size;
    if (louder) m_call = {std::string(text), size, 0};
}

void MatchPanels::OnFrame() {
    const float seconds = Time().Delta();
    const MatchPicture* picture = Object().Get<MatchPicture>();
    const eMatchShot shot = picture ? picture->Camera().Shot() : eMatchShot::Path;
    const bool wanted = shot != eMatchShot::HomeRun && shot != eMatchShot::End;
    m_shown = Clamp01(m_shown + (wanted ? seconds : -seconds) / TimeOf("MatchPanel"));
    m_call.since += seconds;
    const float stays = m_call.size > SizeOf("Text.Score") ? 2.5f : 1;
    if (m_call.since > TimeOf("ShoutIn") + TimeOf("ShoutHold") * stays + TimeOf("ShoutOut")) m_call = {};
}

void MatchPanels::Draw(Canvas& canvas) {
    const KXGameEngineKXT* engine = KXGameEngineKXT::Living();
    if (!engine || !engine->GameState() || !engine->TeamUser() || !engine->GameStep()) return;
    const Rect safe = TheDisplay().SafeArea();
    const float margin = canvas.Width() > 1500 ? SizeOf("MarginWide") : SizeOf("Margin");
    const float left = safe.x + margin, right = safe.x + safe.width - margin;
    const MatchPicture* picture = Object().Get<MatchPicture>();
    const bool pitching = picture && (picture->Camera().Shot() == eMatchShot::Pitching ||
                                      picture->Camera().Shot() == eMatchShot::Batting);
    if (pitching && !KXUIManager::Instance()->IsActive<StrikeZoneView>()) DrawZone(canvas);
    if (KXUIManager::Instance()->GetUI<KXUIGameStateBarManager>()) return;  // the played match has screens for all that
    if (m_shown > 0) {
        const float away = (1 - m_shown) * (1 - m_shown) * 420;
        canvas.PushPlace({-away, 0});
        DrawScore(canvas, left);
        canvas.Pop();
        canvas.PushPlace({away, 0});
        DrawCount(canvas, right);
        canvas.Pop();
        if (pitching) DrawNames(canvas, left, right);
    }
    if (Single::GameStep()->GetCurrentStep() >= eGameStep::EndGame) {
        DrawResult(canvas);
    } else {
        DrawCall(canvas);
    }
}

// The line score after the last out.
void MatchPanels::DrawResult(Canvas& canvas) const {
    const StadiumView* view = Object().Get<StadiumView>();
    if (!view) return;
    const auto& scores = view->picture.scores;
    const size_t innings = std::max(scores[0].innings.size(), scores[1].innings.size());
    constexpr float Cell = 44, Row = 54, Name = 210, Sum = 60;
    const float wide = Name + static_cast<float>(innings) * Cell + 3 * Sum + 40, high = 3 * Row + 20;
    const float left = (canvas.Width() - wide) / 2, top = Canvas::Height - high - 36;
    InkPanel(canvas, {left, top, wide, high}, SizeOf("MatchPanel.Radius"));
    const float sums = left + Name + static_cast<float>(innings) * Cell + 24;
    constexpr std::string_view Sums[] = {"R", "H", "E"};
    for (size_t i = 0; i < innings; ++i)
        Write(canvas, Format("{0}", i + 1), {left + Name + (static_cast<float>(i) + 0.5f) * Cell, top + 36},
              Writing(20, "Mist", Align::Center));
    for (size_t i = 0; i < std::size(Sums); ++i)
        Write(canvas, Sums[i], {sums + (static_cast<float>(i) + 0.5f) * Sum, top + 36},
              Writing(20, "Mist", Align::Center));
    for (size_t row = 0; row < scores.size(); ++row) {
        const KXTeam& team = row ? *Single::Engine()->GetTeamToHome() : *Single::Engine()->GetTeamToAway();
        const TeamData& data = *team.Info();
        const float y = top + 36 + static_cast<float>(row + 1) * Row;
        canvas.FillRounded({left + 16, y - 18, 10, 36}, 3, ColorOf("Team." + ClubOf(team).Colour));
        TextStyle name = Writing(26, "Cream");
        name.fit = Name - 46;
        Write(canvas, scores[row].name, {left + 40, y}, name);
        for (size_t i = 0; i < scores[row].innings.size(); ++i)
            Write(canvas, scores[row].innings[i], {left + Name + (static_cast<float>(i) + 0.5f) * Cell, y},
                  Writing(26, "Cream", Align::Center));
        const int totals[] = {data.iTotalScore, data.iTotalHits, data.iTotalErrors};
        for (size_t i = 0; i < std::size(totals); ++i)
            Write(canvas, Format("{0}", totals[i]), {sums + (static_cast<float>(i) + 0.5f) * Sum, y},
                  Writing(i ? 26 : 34, i ? "Cream" : "Sun", Align::Center));
    }
}

void MatchPanels::DrawScore(Canvas& canvas, float left) {
    const KXGameState& state = *Single::GameState();
    const KXGameEngineKXT& engine = *Single::Engine();
    const bool top = !state.IsBottomInning();
    InkPanel(canvas, {left, Top, ScoreWide, High}, 16);
    const Rect inning{left + 266, Top, 90, High};
    canvas.PushClip(inning);
    canvas.FillRounded({inning.x - 40, Top, inning.width + 40, High}, 16, ColorOf("Ink2"));
    canvas.Pop();
    const float middle = inning.x + 45;
    const float tip = Top + (top ? 14.0f : 87.0f), base = top ? tip + 11 : tip - 11;
    const Vec2 arrow[] = {{middle, tip}, {middle + 11, base}, {middle - 11, base}};
    canvas.Polygon(arrow, ColorOf("Sun"));
    Write(canvas, Format("{0}", std::max(InningShown(), 1)), {middle, Top + (top ? 59.0f : 43.0f)},
          Writing(48, "Cream", Align::Center));

    canvas.Fill({left + 12, Top + 49, 250, 2}, ColorOf("Ink3").WithAlpha(0.5f));
    for (const bool home : {false, true}) {
        const KXTeam& team = home ? *engine.GetTeamToHome() : *engine.GetTeamToAway();
        const float y = Top + (home ? 72.0f : 28.0f);
        const bool bats = home != top;
        const Club& club = ClubOf(team);
        canvas.FillRounded({left + 10, y - 18, 10, 36}, 3, ColorOf("Team." + club.Colour));
        TextStyle name = Writing(24, bats ? "Cream" : "Mist");
        name.fit = 150;
        Write(canvas, Upper(club.Name), {left + 32, y}, name);
        if (bats) canvas.Icon("Bat", {left + 192, y - 10, 20, 20}, ColorOf("Sun"));
        Write(canvas, Format("{0}", home ? state.GetTotalScoreToHome() : state.GetTotalScoreToAway()), {left + 238, y},
              Writing(36, "Cream", Align::Center));
    }
}

void MatchPanels::DrawCount(Canvas& canvas, float right) {
    const KXGameState& state = *Single::GameState();
    const float left = right - CountWide;
    InkPanel(canvas, {left, Top, CountWide, High}, 16);
    const Color off = ColorOf("Ink3").WithAlpha(0.53f);
    const auto bag = [&](float x, float y, bool taken) {
        canvas.PushPlace({left + 10 + x, Top + 10 + y}, 1, 45);
        canvas.FillRounded({-12, -12, 24, 24}, 5, taken ? ColorOf("Sun") : off);
        canvas.Pop();
    };
    bag(72, 48, state.IsMainSafeToBase1());
    bag(48, 22, state.IsMainSafeToBase2());
    bag(24, 48, state.IsMainSafeToBase3());
    const struct {
        std::string_view name, colour;
        int count, most;
    } rows[] = {{"B", "Mint", state.m_iBallCount, 3},
                {"S", "Sun", state.m_iStrikeCount, 2},
                {"O", "Out", state.m_iOutCount, 2}};
    float y = Top + 23;
    for (const auto& row : rows) {
        Write(canvas, row.name, {left + 116, y}, Writing(20, "Mist"));
        for (int i = 0; i < row.most; ++i)
            canvas.Disc({left + 151.5f + static_cast<float>(i) * 24, y}, 8.5f,
                        i < row.count ? ColorOf(row.colour) : off);
        y += 27;
    }
}

void MatchPanels::DrawNames(Canvas& canvas, float left, float right) const {
    const KXGameEngineKXT& engine = *Single::Engine();
    const KXActor *pitcher = engine.GetActorToPitcher(), *batter = engine.GetActorToNowHitter();
    const Rect leftTag{left, NameTop, ScoreWide, NameHigh}, rightTag{right - ScoreWide, NameTop, ScoreWide, NameHigh};
    // Each stands below the side on which he is seen.
    const MatchPicture* picture = Object().Get<MatchPicture>();
    const bool pitcherLeft = picture->Camera().Eye().at.x < 0;
    if (pitcher)
        NameTag(canvas, pitcherLeft ? leftTag : rightTag, pitcher,
                {{"CTL", pitcher->Info()->ViewControl()}, {"VEL", pitcher->Info()->BaseVelocity()}});
    if (batter)
        NameTag(canvas, pitcherLeft ? rightTag : leftTag, batter,
                {{"CON", batter->Info()->ViewContact()}, {"POW", batter->Info()->ViewPower()}});
}

// White frame on Ink, over the plate.
void MatchPanels::DrawZone(Canvas& canvas) {
    switch (Single::GameStep()->GetCurrentStep()) {
    case eGameStep::SelectBallType:
    case eGameStep::SelectBallSpeed:
    case eGameStep::ShiftPlay:
    case eGameStep::StartPitch:
    case eGameStep::Pitching:
    case eGameStep::CatcherCatch: break;
    default: return;
    }
    const Vec4 zone = Single::StrikeZone()->GetSizeToZone(1, 0);
    Vec2 one, other;
    const Display& display = TheDisplay();
    if (!display.ToScreen({zone.x, zone.y, 0}, one) || !display.ToScreen({zone.z, zone.w, 0}, other)) return;
    const Rect r{std::min(one.x, other.x), std::min(one.y, other.y), Abs(other.x - one.x), Abs(other.y - one.y)};
    DrawZoneFrame(canvas, r, SizeOf("Zone.FillPitching"));
}

void MatchPanels::DrawCall(Canvas& canvas) const {
    if (m_call.text.empty()) return;
    const bool loud = m_call.size > SizeOf("Text.Score");
    const float in = TimeOf("ShoutIn"), hold = TimeOf("ShoutHold") * (loud ? 2.5f : 1), t = Clamp01(m_call.since / in);
    const float over = t - 1, scale = 1.6f + (1 - 1.6f) * (1 + over * over * (2.7f * over + 1.7f));
    const float fade = 1 - Clamp01((m_call.since - in - hold) / TimeOf("ShoutOut"));
    TextStyle style = Writing(m_call.size, "Cream", Align::Center);
    style.face = Face::Shout;
    style.shadow = {0, loud ? SizeOf("Text.ShoutShadow") : 5};
    style.shadowColor = ColorOf("Ink");
    canvas.PushFade(fade * Clamp01(t * 3));
    const MatchPicture* picture = Object().Get<MatchPicture>();
    const bool catching = picture && picture->Camera().Shot() == eMatchShot::Fly;  // he stands at the lower edge
    canvas.PushPlace({canvas.Width() / 2, loud ? 598.0f : catching ? 210.0f : 640.0f}, scale);
    canvas.Text(m_call.text, {}, style);
    canvas.Pop();
    canvas.Pop();
}

DESCRIBE(MatchPanels)
