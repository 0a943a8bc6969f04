#include "Script/App/MatchWindow.h"

#include "Script/App/GameWindow.h"
#include "Script/App/KXInGameScene.h"
#include "Script/App/PlayersFolder.h"
#include "Script/App/ScreenCover.h"
#include "Script/Framework/EncryptedPlayerPrefs.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Step/KXGameStepManager.h"
#include "Script/Records/Enums.h"
#include "Script/Session/KXSceneManagerKXT.h"
#include "Script/UI/Framework/ExceptionHandler.h"

namespace {

constexpr double ResultStays = 12;     // seconds after the last out
constexpr double RecordsFollow = 0.3;  // seconds after it: then the last ones are written

// Follows every tick of the match, as the radio without a window does.
class MatchWatch : public Component {
public:
    explicit MatchWatch(int firstInning) : m_radio(firstInning, {}) {}
    int Order() const override { return 1000; }
    void OnTick() override {
        if (m_isOver || Single::Engine()->IsPause) return;
        m_radio.FrameMove();
        m_isOver = Single::GameStep()->IsCurrentStep(eGameStep::EndGame);
    }
    bool IsPlayedAgain() const { return m_isOver && Single::GameStep()->GetCurrentStep() < eGameStep::EndGame; }
    FIELDS()

    MatchRadio m_radio;
    bool m_isOver = false;
};

bool MatchRuns() {
    const KXGameEngineKXT* match = KXGameEngineKXT::Living();
    return Single::Scene()->IsCurrentScene(eSceneType::InGame) && match && match->m_bIsStartEngin;
}

MatchWatch* WatchRunningMatch(int innings) {
    auto* watch = Create("MatchWatch")->Add<MatchWatch>(FirstInning(innings));
    watch->m_radio.FrameMove();
    return watch;
}

}  // namespace

std::optional<int> ShowMatch(std::shared_ptr<const Content> content, const StartOptions& options, std::string& why) {
    const bool isPlayed = !options.watch, isLive = GameWindow::IsLive(options);
    const uint64_t anySeed = isLive ? static_cast<uint64_t>(DateTime::Now().ticks) : 1;
    const int usualInnings = isPlayed ? 3 : 9;
    const MatchOrder order{.iSeed = options.seed ? options.seed : anySeed,
                           .iInnings = options.innings ? options.innings : usualInnings,
                           .bPlayed = isPlayed,
                           .strLanguage = options.language,
                           .bPractice = isPlayed && options.practice,
                           .clubs = options.clubs};
    std::optional<PlayersFolder> folder;
    if (isPlayed && isLive) folder.emplace(options.data);
    GameWindow window(std::move(content), options, order.iSeed, folder ? folder->Path() : std::filesystem::path{});
    LoadMatchData();  // with the window open every item would wait for a picture
    why = window.Open("Baseball");
    if (!why.empty()) return std::nullopt;
    window.escapeCloses = !isPlayed;
    KXInGameScene::ShowMatches();

    // Seed 1 plays by day, 2 in the evening, 3 at night, 4 by day again.
    EncryptedPlayerPrefs::SetString("eStadiumTimeZone",
                                    NameOf(static_cast<PacketData::eStadiumTimeZone>((order.iSeed + 2) % 3 + 1)));
    StartMatch(order);
    Ref<MatchWatch> watch = WatchRunningMatch(order.iInnings);
    ScreenCover::Install();
    ExceptionHandler::Install();

    double over = 0;     // seconds since the last out
    std::string result;  // of the last match
    window.Run([&](double seconds) {
        if (watch && watch->IsPlayedAgain()) Destroy(&watch->Object());
        if (!watch && MatchRuns()) watch = WatchRunningMatch(order.iInnings);  // the next one
        const double before = std::exchange(over, watch && watch->m_isOver ? over + seconds : 0);
        if (before < RecordsFollow && over >= RecordsFollow)  // once for each match
            result = ResultOf(watch->m_radio, order).Final();
        return isPlayed || over <= ResultStays;
    });
    if (!window.WritePicture()) return 1;
    if (!result.empty()) std::printf("%s\n", result.c_str());
    return 0;
}

DESCRIBE(MatchWatch)
