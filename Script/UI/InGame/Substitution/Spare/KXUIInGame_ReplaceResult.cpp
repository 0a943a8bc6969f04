#include "Script/UI/InGame/Substitution/Spare/KXUIInGame_ReplaceResult.h"

#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Engine/KXTeam.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/UI/Controls/Control_PlayerCard.h"
#include "Script/UI/InGame/MatchFacts.h"
#include "Script/UI/Kit/ListBox.h"
#include "Script/UI/Widgets/OptionalParts.h"
#include "Script/UI/Widgets/PlayerNickName.h"

void KXUIInGame_ReplaceResult::Init() {
    Object().SetActive(true);
    Show(user.plate, false);
    Show(opponent.plate, false);
}

void KXUIInGame_ReplaceResult::SetUser(const Seqs& in, const Seqs& out) { Fill(user, *Single::TeamUser(), in, out); }

void KXUIInGame_ReplaceResult::SetOpponent(const Seqs& in, const Seqs& out) {
    Fill(opponent, *Single::TeamOpponent(), in, out);
}

void KXUIInGame_ReplaceResult::Fill(const Side& side, const KXTeam& team, const Seqs& in, const Seqs& out) {
    constexpr int Margins = 124, ForEach = 116, Most = 4;  // units; more cards scroll
    const size_t changes = std::min(in.size(), out.size());
    Show(side.plate, true);
    side.plate->Get<Widget>()->SetWidth(Margins + ForEach * std::clamp(static_cast<int>(changes), 1, Most));
    MatchFacts::SetName(side.nick, team);
    const auto fill = [&](ListBox& list, const Seqs& players) {
        list.Fill<Control_PlayerCard>(changes, [&](Control_PlayerCard& card, size_t i) {
            const KXActor *player = team.GetAll_ActorToPlayerSeq(players[i]),
                          *outgoing = team.GetAll_ActorToPlayerSeq(out[i]);
            if (!player || !outgoing) return;
            MatchFacts::ShowCard(card, *player->Info());
            Write(card.Object().Child("Num")->Get<Label>(),
                  Format("{0}.", static_cast<int>(outgoing->Info()->eHitterOrderID)));
        });
    };
    fill(*side.leaving, out);
    fill(*side.entering, in);
}

Routine<> KXUIInGame_ReplaceResult::PlayShow() {
    constexpr float ShownSeconds = 4;
    co_await Seconds(ShownSeconds);
    Object().SetActive(false);
}

void KXUIInGame_ReplaceResult::OpenSample() {
    PlaySampleUntil([] { return IsStep({eGameStep::EnterHitter}); });
    const auto seqOf = [](const KXTeam* team, eOrderHitters slot) {
        return team->GetActorToHitterOrder(slot)->Info()->PlayerSeq;
    };
    Init();
    SetUser({Single::TeamUser()->m_dicBenchPlayer.begin()->first},
            {seqOf(Single::TeamUser(), eOrderHitters::Hitter_9)});
    SetOpponent({seqOf(Single::TeamOpponent(), eOrderHitters::Hitter_1)},
                {seqOf(Single::TeamOpponent(), eOrderHitters::Hitter_4)});
    Start(PlayShow());
}

DESCRIBE(KXUIInGame_ReplaceResult::Side)
INGAME_UI_ON(KXUIInGame_ReplaceResult, Ranked)
