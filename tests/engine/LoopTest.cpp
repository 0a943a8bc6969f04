// What everything else rests on: the order of callbacks, and what ends with what.
#include <thread>

#include "engine/scene/Component.h"
#include "tests/Test.h"

namespace {

// Set by the constructor of Sayings; Say must not be called before one exists.
std::vector<std::string>* t_said;
void Say(std::string text) { t_said->push_back(std::move(text)); }

struct Sayings {  // outlive the game that says them
    std::vector<std::string> said;
    Sayings() { t_said = &said; }
};
// Bases are destroyed in reverse order, so TestGame goes first and its components can still speak
// into the list while they end.
struct LoopTest : testing::Test, Sayings, TestGame {
    // Empties the list too, so each check sees what was said since the one before.
    std::string Said() {
        std::string all = Join(said, " ");
        said.clear();
        return all;
    }
};

struct Talker : Component {
    explicit Talker(std::string tag, int order = 0) : tag(std::move(tag)), order(order) {}
    void OnCreate() override { Tell("create"); }
    void OnEnable() override { Tell("enable"); }
    void OnStart() override { Tell("start"); }
    void OnTick() override { Tell("tick"); }
    void OnFrame() override { Tell("frame"); }
    void OnLate() override { Tell("late"); }
    void OnDisable() override { Tell("disable"); }
    void OnDestroy() override { Tell("destroy"); }
    void OnQuit() override { Tell("quit"); }
    int Order() const override { return order; }
    void Tell(const std::string& callback) {
        Say(tag + "." + callback);
        // The act is moved out before it is called, so it runs once, may throw, and may end this
        // component without destroying the function being run. The name in when stays for the next
        // act.
        if (act && callback == when) std::exchange(act, nullptr)();
    }
    std::string tag, when;
    int order;
    std::function<void()> act;
};

struct Worker : Component {  // its routines say where they are
    Routine<> Waits(std::string tag) {
        Say(tag + "0");
        co_await NextFrame();
        Say(tag + "1");
        co_await NextFrame();
        Say(tag + "2");
    }
    Routine<> HidesItself() {
        // A hidden host ends its routine at the next wait, not in the middle: "hidden" is still
        // said, "never" is not.
        Object().SetActive(false);
        Say("hidden");
        co_await NextFrame();
        Say("never");
    }
    Routine<int> Fails() {
        // Waiting first makes the exception come out of a later step and not out of the call that
        // starts the routine.
        co_await NextTick();
        throw std::runtime_error("lost");
    }
    void OnNotice(int number) { Say("heard" + std::to_string(number)); }
};

Routine<> OneOfEach() {
    co_await NextTick();
    Say("r.tick");
    co_await NextFrame();
    Say("r.frame");
    co_await EndOfFrame();
    Say("r.end");
}
// The Ref is a parameter by value and so lives in the coroutine's own frame across the waits.
Routine<> Awaits(Ref<Worker> worker) {
    try {
        co_await worker->Fails();
    } catch (const std::runtime_error& e) {
        Say(e.what());
    }
    co_await worker->Waits("w");
    Say("never");
}
Routine<> AwaitsHandle(RoutineHandle handle) {
    co_await handle;
    Say("never");
}

}  // namespace

TEST_F(LoopTest, OrderOfAFrame) {
    auto& loop = TheLoop();
    loop.input.Add({nullptr, "input", [] { Say("input"); }});
    loop.touches.Add({nullptr, "touches", [] { Say("touches"); }});
    loop.draw.Add({nullptr, "draw", [] { Say("draw"); }});
    loop.clips.Add({nullptr, "clips", [](float) { Say("clips"); }});
    SceneObject* object = Create("a");
    object->Add<Talker>("late", 10);
    object->Add<Talker>("a");
    Create("b")->Add<Talker>("early", -10);
    // Runs at once up to its first wait and says nothing yet.
    engine::Run(OneOfEach());
    runtime.Post([] { Say("posted"); });
    // Creation and enabling happen within Add, in the order of the calls; Order() counts from the
    // first step on, lowest first.
    EXPECT_EQ(Said(), "late.create late.enable a.create a.enable early.create early.enable");
    Step();
    EXPECT_EQ(Said(), "posted input early.start a.start late.start early.tick a.tick late.tick r.tick touches "
                      "early.frame a.frame late.frame clips early.late a.late late.late draw");
    // The routine began to wait for a frame during the tick of the first step, yet is resumed only
    // in this one, after the frame callbacks. Its last wait ends after drawing in the same step.
    Step();
    EXPECT_EQ(Said(), "input early.tick a.tick late.tick touches early.frame a.frame late.frame r.frame clips "
                      "early.late a.late late.late draw r.end");
    loop.Quit();
    // Quitting goes by the order of adding and not by Order(). Each quit comes before the first
    // disable, then each component is disabled and destroyed in one go.
    EXPECT_EQ(Said(),
              "late.quit a.quit early.quit late.disable late.destroy a.disable a.destroy early.disable early.destroy");
}

TEST_F(LoopTest, TicksFollowTime) {
    const struct {
        double seconds;
        int64_t ticks;
    } steps[] = {{Clock::TickLength, 1}, {0.01, 1}, {0.01, 1}, {0.014, 2}, {0.1, 5}, {60, 15}, {0, 15}};
    // Time adds up across steps: 0.01, 0.01 and 0.014 together bring the second tick. A step of 60
    // seconds adds just ten ticks, from 5 to 15, and the empty step after it shows that the
    // remainder isn't made up later.
    for (const auto& s : steps) {
        TheLoop().Step(s.seconds);
        EXPECT_EQ(Time().Tick(), s.ticks) << s.seconds;
        EXPECT_LE(std::abs(Time().FrameNow() - static_cast<double>(Time().Tick()) * Clock::TickLength),
                  Clock::TickLength);
    }
    EXPECT_GE(Time().TickPart(), 0);
    EXPECT_LT(Time().TickPart(), 1);
}

TEST_F(LoopTest, HiddenBeforeItsStart) {
    SceneObject* screen = Create("screen");
    auto* talker = screen->Add<Talker>("s");
    screen->SetActive(false);
    Step();
    // Hidden before the first step, the component is never started; its start waits for the first
    // step after it is shown.
    EXPECT_EQ(Said(), "s.create s.enable s.disable");
    screen->SetActive(true);
    // Showing what is already shown does nothing: a single enable follows.
    screen->SetActive(true);
    Step();
    EXPECT_EQ(Said(), "s.enable s.start s.tick s.frame s.late");
    talker->SetEnabled(false);
    Step();
    EXPECT_EQ(Said(), "s.disable");

    SceneObject* hidden = Create("hidden");
    hidden->SetActive(false);
    Create("child", hidden)->Add<Talker>("c");
    // Under a hidden parent even OnCreate is held back; showing the parent delivers create and
    // enable at once.
    EXPECT_EQ(Said(), "");
    hidden->SetActive(true);
    EXPECT_EQ(Said(), "c.create c.enable");
}

TEST_F(LoopTest, HiddenOrDestroyedInMidCall) {
    SceneObject *first = Create("first"), *second = Create("second");
    auto* killer = first->Add<Talker>("1");
    Ref<Talker> victim = second->Add<Talker>("2");
    Step();
    said.clear();

    killer->when = "tick";
    // The second object still has its tick ahead in this pass and must lose it, as well as frame
    // and late.
    killer->act = [=] { second->SetActive(false); };
    Step();
    EXPECT_EQ(Said(), "1.tick 2.disable 1.frame 1.late");
    second->SetActive(true);
    Step();
    said.clear();

    killer->when = "frame";
    killer->act = [=] {
        Destroy(second);
        // Destroying takes effect immediately for references and searches, while the killer itself
        // is untouched.
        EXPECT_TRUE(victim.Dead() && !Find("second") && !First<Talker>()->Object().Ended());
        // A second Destroy changes nothing, so disable and destroy are said once.
        Destroy(second);
        Create("third")->Add<Talker>("3");  // joins the next pass
    };
    Step();
    EXPECT_EQ(Said(), "1.tick 2.tick 1.frame 2.disable 2.destroy 3.create 3.enable 1.late");
    // The killer's when is still "frame", so it destroys its own object from within its own
    // callback and gets no late; the third one goes on.
    killer->act = [=] { Destroy(first); };
    Step();
    EXPECT_EQ(Said(), "3.start 1.tick 3.tick 1.frame 1.disable 1.destroy 3.frame 3.late");

    // Gone within its own creation: none comes back.
    struct Duplicate : Component {
        void OnCreate() override { Destroy(&Object()); }
    };
    EXPECT_EQ(Create("duplicate")->Add<Duplicate>(), nullptr);
}

TEST_F(LoopTest, RoutinesEndWithTheirHost) {
    SceneObject* object = Create("o");
    auto* worker = object->Add<Worker>();
    // Start ties the routine to the component, Run doesn't. Hiding the object therefore ends the
    // first and leaves the second running to f2.
    RoutineHandle hosted = worker->Start(worker->Waits("h"));
    RoutineHandle free = engine::Run(worker->Waits("f"));
    Step();
    object->SetActive(false);
    EXPECT_TRUE(!hosted.Running() && free.Running());
    Step();
    EXPECT_EQ(Said(), "h0 f0 h1 f1 f2");
    EXPECT_FALSE(free.Running());

    object->SetActive(true);
    // The routine has already ended when Start returns, because it hid its host before its first
    // wait.
    EXPECT_FALSE(worker->Start(worker->HidesItself()).Running());
    Steps(2);
    EXPECT_EQ(Said(), "hidden");

    // Whoever awaits gets the exception; a routine never outlives the object whose member it is.
    object->SetActive(true);
    RoutineHandle waiting = engine::Run(Awaits(worker));
    Steps(2);
    EXPECT_EQ(Said(), "lost w0 w1");
    // Destroying the object ends the inner Waits, the routine awaiting it and the one awaiting
    // that by handle, none of them reaching its last line.
    RoutineHandle other = engine::Run(AwaitsHandle(waiting));
    Destroy(object);
    Steps(2);
    EXPECT_EQ(Said(), "");
    EXPECT_FALSE(waiting.Running() || other.Running());
}

TEST_F(LoopTest, DelayedCalls) {
    SceneObject* object = Create("o");
    auto* worker = object->Add<Worker>();
    worker->After(0.1f, {worker, "once", [] { Say("once"); }});
    worker->Every(0, 0.05f, {worker, "often", [this, worker] {
                                 Say("often");
                                 // The list isn't cleared between the steps, so it reaches four
                                 // with often, often, once, often. The call then cancels itself
                                 // from within.
                                 if (said.size() == 4) worker->CancelCalls("often");
                             }});
    object->SetActive(false);  // they go on
    Steps(6);
    EXPECT_EQ(Said(), "often often once often");
    worker->After(0.1f, {worker, "once", [] { Say("never"); }});
    Destroy(object);
    Steps(6);
    EXPECT_EQ(Said(), "");
}

TEST_F(LoopTest, Events) {
    Event<int> event;
    auto *a = Create("a")->Add<Worker>(), *b = Create("b")->Add<Worker>();
    EXPECT_TRUE(event.Add(Call<&Worker::OnNotice>(a)));
    EXPECT_FALSE(event.Add(Call<&Worker::OnNotice>(a)));
    // Refused although b isn't listening yet, because a already listens with the same method.
    EXPECT_FALSE(event.AddMethodOnce(Call<&Worker::OnNotice>(b)));
    event.Add({b, "once", [&event](int) {
                   Say("b");
                   // Added during a Raise, it is first called by the next one. The second Raise
                   // tries to add it again, and the third still says "later" just once.
                   event.Add({nullptr, "later", [](int) { Say("later"); }});
               }});
    event.Raise(1);
    EXPECT_EQ(Said(), "heard1 b");
    // The listener of a destroyed owner is skipped without having been removed.
    Destroy(&a->Object());
    event.Raise(2);
    EXPECT_EQ(Said(), "b later");
    EXPECT_TRUE(event.AddMethodOnce(Call<&Worker::OnNotice>(b)));  // only a living one stands in the way
    event.RemoveOwner(b);
    event.Raise(3);
    EXPECT_EQ(Said(), "later");
}

TEST_F(LoopTest, MistakesAreLoggedAndTheStepGoesOn) {
    exceptionsWanted = true;
    auto* talker = Create("o")->Add<Talker>("t");
    talker->when = "tick";
    // The failed tick costs neither the frame and late of the same step nor the callbacks of the
    // next.
    talker->act = [] { throw std::runtime_error("broken"); };
    engine::Run(talker->Object().Add<Worker>()->Fails());
    Steps(2);
    EXPECT_EQ(Said(), "t.create t.enable t.start t.tick t.frame t.late t.tick t.frame t.late");
    EXPECT_TRUE(Logged("broken") && Logged("lost"));
    auto broken = std::find_if(log.begin(), log.end(), [](const LogLine& l) { return l.text == "broken"; });
    EXPECT_NE(broken->stack.find("World::Run"), std::string::npos) << broken->stack;
}

TEST_F(LoopTest, WorkComesBack) {
    auto thread = std::this_thread::get_id();
    // The lambda captures nothing and takes the id as a parameter: parameters are copied into the
    // coroutine, while captures would stay in the lambda, which is gone before the last routine
    // ends with the game.
    auto routine = [](std::thread::id game) -> Routine<> {
        std::thread::id worker = co_await Work([] { return std::this_thread::get_id(); });
        Say(worker != game && std::this_thread::get_id() == game ? "back" : "wrong");
        try {
            // The exception is thrown on the worker's thread and arrives at the co_await on the
            // game's thread.
            co_await Work([]() -> int { throw std::runtime_error("no luck"); });
        } catch (const std::runtime_error& e) {
            Say(e.what());
        }
    };
    RoutineHandle handle = engine::Run(routine(thread));
    while (handle.Running()) Step();
    EXPECT_EQ(Said(), "back no luck");
    engine::Run(routine(thread));  // ends with the game
}

// Ten games one after the other, eight at once: each draws and says what the first did.
namespace {
std::string PlayOne() {
    TestGame game(7);
    std::string draws;
    struct Roller : Component {
        void OnTick() override { *to += std::to_string(Dice().Below(1000)) + " "; }
        void OnFrame() override { *to += std::to_string(Dice().Below(1000)) + " "; }
        std::string* to = nullptr;
    };
    for (int i = 0; i < 20; ++i) {
        // Counts this game's rollers alone; one from a game on another thread would make the
        // number too large.
        EXPECT_EQ(All<Roller>().size(), static_cast<size_t>(i));
        Create("roller")->Add<Roller>()->to = &draws;
        game.Steps(5);
    }
    return draws;
}
}  // namespace
TEST(Runtime, GamesDontMeet) {
    std::string first = PlayOne();
    for (int i = 0; i < 9; ++i) EXPECT_EQ(PlayOne(), first);
    std::vector<std::string> draws(8);
    std::vector<std::thread> threads;
    // Each thread fills its own string, and the vector keeps its size, so the references stay
    // valid until the joins.
    for (std::string& mine : draws) threads.emplace_back([&mine] { mine = PlayOne(); });
    for (std::thread& t : threads) t.join();
    for (const std::string& mine : draws) EXPECT_EQ(mine, first);
}
