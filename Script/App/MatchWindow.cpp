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
    explicit MatchWatch(int iFirstInning) : m_cRadio(iFirstInning, {}) {}
    int Order() const override { return 1000; }
    void OnTick() override {
        if (m_bIsOver || Single::Engine()->IsPause) return;
        m_cRadio.FrameMove();
        m_bIsOver = Single::GameStep()->IsCurrentStep(eGameStep::EndGame);
    }
    FIELDS()

    MatchRadio m_cRadio;
    bool m_bIsOver = false;
};

bool MatchRuns() {
    const KXGameEngineKXT* pEngine = KXGameEngineKXT::Living();
    return Single::Scene()->IsCurrentScene(eSceneType::InGame) && pEngine && pEngine->m_bIsStartEngin;
}

MatchWatch* WatchRunningMatch(int iInnings) {
    auto* pWatch = Create("MatchWatch")->Add<MatchWatch>(FirstInning(iInnings));
    pWatch->m_cRadio.FrameMove();
    return pWatch;
}

}  // namespace

std::optional<int> ShowMatch(std::shared_ptr<const Content> pContent, const StartOptions& options,
                             std::string& strWhy) {
    const bool bPlayed = !options.watch, bTimed = GameWindow::IsLive(options);
    const uint64_t iAnySeed = bTimed ? static_cast<uint64_t>(DateTime::Now().ticks) : 1;
    const int iUsualInnings = bPlayed ? 3 : 9;
    const MatchOrder cOrder{.iSeed = options.seed ? options.seed : iAnySeed,
                            .iInnings = options.innings ? options.innings : iUsualInnings,
                            .bPlayed = bPlayed,
                            .strLanguage = options.language,
                            .bPractice = bPlayed && options.practice,
                            .clubs = options.clubs};
    std::optional<PlayersFolder> folder;
    if (bPlayed && bTimed) folder.emplace(options.data);
    GameWindow window(std::move(pContent), options, cOrder.iSeed, folder ? folder->Path() : std::filesystem::path{});
    LoadMatchData();  // with the window open every item would wait for a picture
    strWhy = window.Open("Baseball");
    if (!strWhy.empty()) return std::nullopt;
    window.escapeCloses = !bPlayed;
    KXInGameScene::ShowMatches();

    // Matches follow each other through the day.
    EncryptedPlayerPrefs::SetString("eStadiumTimeZone",
                                    NameOf(static_cast<PacketData::eStadiumTimeZone>((cOrder.iSeed + 2) % 3 + 1)));
    StartMatch(cOrder);
    Ref<MatchWatch> pWatch = WatchRunningMatch(cOrder.iInnings);
    ScreenCover::Install();
    ExceptionHandler::Install();

    double dOver = 0;       // seconds since the last out
    std::string strResult;  // of the last match
    window.Run([&](double dSeconds) {
        if (!pWatch && MatchRuns()) pWatch = WatchRunningMatch(cOrder.iInnings);  // the next one
        const double dBefore = std::exchange(dOver, pWatch && pWatch->m_bIsOver ? dOver + dSeconds : 0);
        if (dBefore < RecordsFollow && dOver >= RecordsFollow) strResult = ResultOf(pWatch->m_cRadio, cOrder).Final();
        return bPlayed || dOver <= ResultStays;
    });
    if (!window.WritePicture()) return 1;
    if (!strResult.empty()) std::printf("%s\n", strResult.c_str());
    return 0;
}

DESCRIBE(MatchWatch)
