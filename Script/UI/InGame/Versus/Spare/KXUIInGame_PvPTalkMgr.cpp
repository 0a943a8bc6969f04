#include "Script/UI/InGame/Versus/Spare/KXUIInGame_PvPTalkMgr.h"

#include "Script/Framework/Single.h"
#include "Script/Match/Engine/KXTeam.h"
#include "Script/Match/Peer/KXNetworkController.h"
#include "Script/Match/Presentation/SoundManagerKXT.h"
#include "Script/Network/Messages/Peer.h"
#include "Script/UI/InGame/IngameUI.h"
#include "Script/UI/InGame/Versus/TalkBox.h"
#include "Script/UI/InGame/Versus/TalkBubble.h"
#include "engine/scene/Template.h"
#include "engine/ui/Panel.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/Ui.h"

namespace {

struct Reaction {
    std::string_view picture;
    eSoundID sound;
};

Reaction ReactionOf(ePvPTalk talk) {
    switch (talk) {
    case ePvPTalk::Laugh: return {"Emoji_Laugh", eSoundID::Soundeffect_emoji_laughter_01};
    case ePvPTalk::Like: return {"Emoji_Happy", eSoundID::Soundeffect_emoji_happy_01};
    case ePvPTalk::Angry: return {"Emoji_Cross", eSoundID::Soundeffect_emoji_mad_01};
    default: return {"Emoji_Cry", eSoundID::Soundeffect_emoji_crying_01};
    }
}

void OpenSample() {
    IngameUI::PlaySampleUntil([] { return IngameUI::IsStep({eGameStep::SelectBallType}); });
    constexpr int OverAllScreens = 10000;
    SceneObject* talk = Instantiate(Template::FromContent("UI/Versus/QuickTalk"), &TheUi().Top());
    for (Panel* panel : talk->AllDown<Panel>(true)) panel->depth += OverAllScreens;
    talk->GetDown<TalkBox>()->ToggleTalkUI();
    talk->Get<KXUIInGame_PvPTalkMgr>()->SetTalk(false, ePvPTalk::Laugh);
}

}  // namespace

void KXUIInGame_PvPTalkMgr::SendPvPTalk(ePvPTalk talk) {
    Tcp::PVP::C2C_Talk message;
    message.eTalk = talk;
    Single::TeamUser()->Network->Send(message);
    SetTalk(true, talk);
}

void KXUIInGame_PvPTalkMgr::SetTalk(bool isMine, ePvPTalk talk) {
    if (!isMine && TalkBox::IsMuted()) return;
    Single::Sound()->PlayOneShotSoundEffect(ReactionOf(talk).sound, Vec3{});
    TalkBubble& bubble = isMine ? *left : *right;
    bubble.Play();
    bubble.Object().Child("Face")->Get<Sprite>()->sprite = ReactionOf(talk).picture;
}

DESCRIBE(KXUIInGame_PvPTalkMgr)
SAMPLE("KXUIInGame_PvPTalkMgr", OpenSample, ScreenSample::Stage::Relay)
