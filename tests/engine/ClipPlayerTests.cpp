/*
 * Tests how clips advance, fade, queue, fire events and pose bones, with two small tables as the
 * content. The fixture gives a body a hand, a player and a listener. Its clips move by match
 * ticks, which the tests deal out by hand, except in the last test, where frames drive them.
 */
#include "engine/anim/ClipPlayer.h"

#include "tests/engine/FilesOf.h"

namespace clip_tests {

// Notes the events in the order in which they arrive. The table names the method to call, so Event
// has to be listed in METHODS and the type described at the end of the file.
struct Listener : Component {
    std::vector<std::string> heard;
    void Event(std::string text) { heard.push_back(text); }
    FIELDS()
    METHODS(Event)
};

// An event is written as frame, method and argument. Run lists frame 17 before frame 5 on purpose
// of the order test: events must come by time, not by their place in the table.
constexpr const char* Table = "name\tframes\twrap\tpose\tevents\n"
                              "Throw\t30\tDefault\tThrow\t0:Event:begin; 9:Event:release; 30:Event:end\n"
                              "Run\t17\tLoop\tStand\t17:Event:lap; 5:Event:step\n"
                              "Hold\t23\tClampForever\tStand\t\n"
                              "Nod\t10\tPingPong\tStand\t3:Event:down\n";
constexpr const char* Bones = "pose\tbone\tx\ty\tz\n"
                              "Stand\tHand\t0\t1\t0\n"
                              "Throw\tHand\t0.5\t1.5\t0\n";

// The order of the members matters: the content comes before the game that uses it, and the game
// before the objects created in it.
struct ClipPlayerTest : testing::Test {
    FilesOf files{{{"Clips.tsv", Table}, {"Bones.tsv", Bones}}};
    TestGame game{1, files.content};
    SceneObject* body = Create("Body");
    SceneObject* hand = Create("Hand", body);
    ClipPlayer* player = body->Add<ClipPlayer>();
    Listener* listener = body->Add<Listener>();

    ClipPlayerTest() { player->drive = ClipPlayer::Drive::Tick; }
    void Ticks(int count, float speed = 1) {
        while (count-- > 0) ClipPlayer::AdvanceTick(Clock::TickLength * speed);
    }
};

TEST_F(ClipPlayerTest, ATickIsAFrame) {
    struct {
        const char* clip;
        int ticks;
        bool playing;
        float part;
    } const cases[] = {
        {"Throw", 29, true, 29.0f / 30}, {"Throw", 30, false, 1},        {"Throw", 99, false, 1}, {"Run", 17, true, 1},
        {"Run", 17 * 4001, true, 4001},  {"Hold", 22, true, 22.0f / 23}, {"Hold", 23, true, 1},
    };
    // Throw stops at its end and stays at 1, while Hold also stays at 1 but still counts as
    // playing. Run's normalized time goes on counting laps, and after 4001 of them there must be
    // no visible rounding error.
    for (const auto& c : cases) {
        player->Play(c.clip);
        Ticks(c.ticks);
        EXPECT_EQ(player->Playing(c.clip), c.playing) << c.clip << " " << c.ticks;
        EXPECT_FLOAT_EQ(player->State(c.clip)->NormalizedTime(), c.part) << c.clip << " " << c.ticks;
    }
    // A fade moves weights only: the clip it leads to begins anew, also when it plays already.
    player->Play("Run");
    Ticks(5);
    // The fade takes 0.2 seconds, or 6 ticks, so after 3 of them the weight is half. After 27
    // more, Throw has had its 30 ticks and Run has long faded out.
    player->CrossFade("Throw", 0.2f);
    Ticks(3);
    EXPECT_FLOAT_EQ(player->State("Throw")->weight, 0.5f);
    EXPECT_TRUE(player->Playing("Run"));
    Ticks(27);
    EXPECT_FALSE(player->Playing());
    player->Play("Throw");
    Ticks(20);
    // Throw is at tick 20 here. Since it begins anew, it lasts 30 more ticks and not the 10 that
    // were left.
    player->CrossFade("Throw", 0.2f);
    Ticks(29);
    EXPECT_TRUE(player->Playing("Throw"));
    Ticks(1);
    EXPECT_FALSE(player->Playing());
}

TEST_F(ClipPlayerTest, SpeedPauseAndQueue) {
    player->Play("Throw");
    player->State("Throw")->speed = 0;
    Ticks(50);
    EXPECT_TRUE(player->Playing("Throw"));
    // The 50 ticks at speed 0 left the clip at its beginning. At 1.5 its 30 frames take 20 ticks:
    // 19 reach frame 28.5, and one more ends it.
    player->State("Throw")->speed = 1.5f;
    Ticks(19);
    EXPECT_TRUE(player->Playing("Throw"));
    Ticks(1);
    EXPECT_FALSE(player->Playing("Throw"));

    player->State("Throw")->speed = -1;
    player->Play("Throw");
    // Backwards the clip has to be put at its end first; it then ends at time 0, after 30 ticks.
    player->State("Throw")->SetNormalizedTime(1);
    Ticks(29);
    EXPECT_TRUE(player->Playing("Throw"));
    Ticks(1);
    EXPECT_FALSE(player->Playing("Throw"));
    EXPECT_EQ(player->State("Throw")->time, 0);

    player->State("Throw")->speed = 1;
    player->Play("Throw");
    player->Queue("Run");
    Ticks(30);
    EXPECT_TRUE(player->Playing("Run"));
    game.Steps(40);  // frames don't move match clips
    EXPECT_EQ(player->State("Run")->time, 0);
    EXPECT_FALSE(player->Play("Missing"));
    EXPECT_TRUE(player->Playing("Run"));
}

TEST_F(ClipPlayerTest, EventsFireOnceInOrder) {
    player->Play("Throw");
    Ticks(8);
    EXPECT_EQ(listener->heard, (std::vector<std::string>{"begin"}));
    // One tick of 60 frames leads from frame 8 past the end at 30. The events at 9 and 30 must
    // both fire, once and in order.
    Ticks(1, 60);  // over the end in one go
    EXPECT_EQ(listener->heard, (std::vector<std::string>{"begin", "release", "end"}));
    listener->heard.clear();
    player->Play("Run");
    // One lap and 5 frames: step at tick 5, lap at 17, and step again at 22.
    Ticks(17 + 5);
    EXPECT_EQ(listener->heard, (std::vector<std::string>{"step", "lap", "step"}));
    listener->heard.clear();
    player->Play("Nod");
    // Nod runs 10 frames forward and 10 back, so it passes frame 3 at tick 3 and again at tick 17.
    Ticks(20);
    EXPECT_EQ(listener->heard, (std::vector<std::string>{"down", "down"}));
}

TEST_F(ClipPlayerTest, BonesFollowThePose) {
    body->place.SetPosition({10, 0, 0});
    player->Play("Throw");
    // Play sets the pose at once, without a tick. The bone's place is relative to the body, which
    // stands at x = 10.
    EXPECT_EQ(hand->place.Position(), (Vec3{10.5f, 1.5f, 0}));
    player->Pose("Run", 1);
    EXPECT_EQ(hand->place.Position(), (Vec3{10, 1, 0}));
    EXPECT_TRUE(player->Playing("Throw"));
}

TEST_F(ClipPlayerTest, FrameClipsStopWhenHidden) {
    player->drive = ClipPlayer::Drive::Frame;
    player->defaultClip = "Throw";
    player->playOnEnable = true;
    player->Play("Run");
    game.Steps(3);
    EXPECT_NEAR(player->State("Run")->time, 0.1, 1e-6);
    body->SetActive(false);
    EXPECT_FALSE(player->Playing());
    EXPECT_FALSE(player->Play("Run"));
    body->SetActive(true);
    // Showing the body starts the default clip, not Run, which was playing when it was hidden.
    EXPECT_TRUE(player->Playing("Throw"));
}

}  // namespace clip_tests

DESCRIBE(clip_tests::Listener)
