#include "Script/Data/Tables/KXLoader.h"

#include "tests/Test.h"

namespace {

struct Listener : Tracked {
    void OnEnd(const KXLoadEvent& event) {
        ++ends;
        end = event;
    }
    void OnItem(const KXLoadEvent& event) {
        if (!event.m_bIsAsyncPrograss) items += event.m_strFileName + (event.m_bIsSuccess ? "+ " : "- ");
        percent = event.m_fPercent;
    }
    int ends = 0;
    KXLoadEvent end;
    std::string items;
    float percent = 0;
};

std::shared_ptr<KXLoadData> Item(std::string name, eDataType type, std::function<void(const KXLoadDoneCall&)> load) {
    auto item = std::make_shared<KXLoadData>();
    item->m_strName = name;
    item->m_eDataType = type;
    item->m_pLoadFunc = [name, load](KXLoadData&, const KXLoadStartCall&, const KXLoadDoneCall& done) { load(done); };
    return item;
}
std::shared_ptr<KXLoadData> Ends(const std::string& name, eDataType type, bool success) {
    return Item(name, type, [=](const KXLoadDoneCall& done) { done(name, KXLoadEndInfo{success}); });
}
KXLoadList List(std::initializer_list<std::shared_ptr<KXLoadData>> items) {
    KXLoadList list;
    for (const auto& item : items) list.Add(item->m_strName, item);
    return list;
}

struct LoaderTest : testing::Test {
    void Run(const std::vector<KXLoadList>& lists, int steps = 20) {
        listener = {};
        loader.LoadStart(lists, Call<&Listener::OnEnd>(&listener), Call<&Listener::OnItem>(&listener));
        while (steps-- > 0) {
            game.Step();
            loader.FrameMove();
        }
    }
    TestGame game;
    KXLoader loader;
    Listener listener;
};

}  // namespace

TEST_F(LoaderTest, EndsOnceWhateverFails) {
    game.errorsWanted = true;
    KXLoadDoneCall later;
    auto scene = Ends("Scene", eDataType::Scene, true);
    scene->m_pTriggerLoadCall = [&] { return loader.IsLoadComplate(eDataType::LocalTable); };
    const std::vector<KXLoadList> lists{
        List({scene, Ends("Fix/Good", eDataType::LocalTable, true),
              Item("Throws", eDataType::LocalTable,
                   [](const KXLoadDoneCall&) { throw std::runtime_error("no file"); })}),
        List({Ends("good", eDataType::Resources, true), Ends("Bad", eDataType::Resources, false),
              Item("Later", eDataType::Resources, [&](const KXLoadDoneCall& done) { later = done; })})};
    Run(lists);
    EXPECT_EQ(listener.ends, 0);
    EXPECT_EQ(listener.items, "Fix/Good+ Throws- Bad- ");
    EXPECT_FLOAT_EQ(listener.percent, 60);
    EXPECT_TRUE(game.Logged("중복파일 발견!!!(FileName : good)"));
    EXPECT_TRUE(game.Logged("no file"));

    later("Later", KXLoadEndInfo{true});
    for (int i = 0; i < 5; ++i) {
        game.Step();
        loader.FrameMove();
    }
    EXPECT_EQ(listener.items, "Fix/Good+ Throws- Bad- Later+ Scene+ ");
    EXPECT_EQ(listener.ends, 1);
    EXPECT_TRUE(listener.end.m_bIsFail);
    EXPECT_TRUE(loader.IsFail());

    Run({List({Ends("Bad", eDataType::Resources, false)})});  // afresh; a match can do without a resource
    EXPECT_EQ(listener.ends, 1);
    EXPECT_TRUE(listener.end.m_bIsFail);
    EXPECT_FALSE(loader.IsFail());

    Run({}, 0);  // nothing to do
    EXPECT_EQ(listener.ends, 1);
    EXPECT_TRUE(loader.IsLoadComplate());
    EXPECT_FLOAT_EQ(loader.GetLoadPrograss(), 100);
}
