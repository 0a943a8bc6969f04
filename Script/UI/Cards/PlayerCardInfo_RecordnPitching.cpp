#include "Script/UI/Cards/PlayerCardInfo_RecordnPitching.h"

#include "Script/Session/ServerInfo.h"
#include "engine/render/Theme.h"
#include "engine/ui/Label.h"
#include "engine/ui/StateLooks.h"

namespace {

constexpr std::array PitchingFigures{eReadRecordToPitcher::ERA, eReadRecordToPitcher::HitsRatio,
                                     eReadRecordToPitcher::WHIP, eReadRecordToPitcher::WinRates};
constexpr std::array BattingFigures{eReadRecordToBatter::BattingAverage, eReadRecordToBatter::OnBase,
                                    eReadRecordToBatter::SluggingAverage, eReadRecordToBatter::OPS};

template<class Kind> void WriteFigures(const std::vector<Ref<SceneObject>>& rows, const std::array<Kind, 4>& kinds,
                                       const OrderedMap<Kind, std::string>& texts) {
    for (size_t i = 0; i < kinds.size(); ++i) {
        const std::string* text = texts.Find(kinds[i]);
        rows.at(i)->Child("Value")->Get<Label>()->SetText(text ? *text : "");
    }
}

}  // namespace

void PlayerCardInfo_RecordnPitching::Set(bool isPitcher, int64_t playerSeq) {
    IsPitch = isPitcher;
    PlayerSeq = playerSeq;
    m_flip.Stop();
    Place().SetLocalScale({1, 1, 1});
    ShowSide(isPitcher);
    SetLookIfAny(Object(), isPitcher ? "Pitcher" : "Hitter");
    m_figures->SetActive(playerSeq > 0);
    m_noRecord->SetActive(playerSeq <= 0);
    SetPlayerRecord({});
    OnClick_RecordRefresh();
}

void PlayerCardInfo_RecordnPitching::OnClick_RecordRefresh() {
    if (PlayerSeq <= 0) return;
    if (const Answer* known = dicRequestPlayerRecordAck.Find(PlayerSeq)) return SetPlayerRecord(*known);
    Tcp::Session::Game::RequestPlayerRecord request;
    request.player_seq = PlayerSeq;
    request.include_pitcher = IsPitch;
    ServerInfo::C2S_Send(request, {.owner = this, .show = [this, asked = PlayerSeq](const Answer& answer) {
                                       dicRequestPlayerRecordAck.Set(asked, answer);
                                       if (asked == PlayerSeq) SetPlayerRecord(answer);
                                   }});
}

void PlayerCardInfo_RecordnPitching::SetPlayerRecord(const Answer& record) {
    WriteFigures(labels_pitcher, PitchingFigures, record.pitcher_record);
    WriteFigures(labels_hitter, BattingFigures, record.batter_record);
}

void PlayerCardInfo_RecordnPitching::OnClick_Change() {
    if (!m_flip.Running()) m_flip = Start(Flip());
}

void PlayerCardInfo_RecordnPitching::ShowSide(bool showsPitching) {
    go_Pitching->SetActive(showsPitching);
    go_Record->SetActive(!showsPitching);
}

// The panel turns about its upright axis; the other side shows from the moment when it stands edge-on.
Routine<> PlayerCardInfo_RecordnPitching::Flip() {
    constexpr float Narrowest = 0.02f;
    const bool toPitches = !go_Pitching->ActiveSelf();
    for (float part = 0; part < 1; part += Time().UnscaledDelta() / TimeOf("Card.Flip")) {
        if (part >= 0.5f) ShowSide(toPitches);
        Place().SetLocalScale({std::max(std::abs(Cos(part * Pi)), Narrowest), 1, 1});
        co_await NextFrame();
    }
    ShowSide(toPitches);
    Place().SetLocalScale({1, 1, 1});
}

DESCRIBE(PlayerCardInfo_RecordnPitching)
