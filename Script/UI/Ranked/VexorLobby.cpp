#include "Script/UI/Ranked/VexorLobby.h"

#include "Script/ClientGameData/Goods.h"
#include "Script/ClientGameData/UserInfo.h"
#include "Script/Data/Tables/KFSLocalization.h"
#include "Script/Data/Texts/Extensions.h"
#include "Script/Data/Texts/KXUtil_Look.h"
#include "Script/Data/Texts/KXUtil_Text.h"
#include "Script/Framework/GameEvents.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Presentation/SoundManagerKXT.h"
#include "Script/Network/Messages/Matches.h"
#include "Script/Platform/Analytics/CorexPlatform.h"
#include "Script/Platform/Consent/DorlePlatform.h"
#include "Script/Platform/PlatformManager.h"
#include "Script/Records/Account.h"
#include "Script/Session/KXSceneManagerKXT.h"
#include "Script/Session/PlayerPrefsInfo.h"
#include "Script/Session/ServerInfo.h"
#include "Script/UI/Controls/Control_PlayerCard.h"
#include "Script/UI/Controls/ParkGround.h"
#include "Script/UI/Framework/PopupManager.h"
#include "Script/UI/InGame/MatchEnd/AfterMatch.h"
#include "Script/UI/Lobby/Lobby.h"
#include "Script/UI/Lobby/LobbyUISet.h"
#include "Script/UI/Lobby/LobbyUserUI.h"
#include "Script/UI/Money/MoneyUI.h"
#include "Script/UI/Notices/PopupNPC.h"
#include "Script/UI/Options/OptionManager.h"
#include "Script/UI/Profile/Profile_Common.h"
#include "Script/UI/Ranked/RankedAccess.h"
#include "Script/UI/Ranked/RankedRanks.h"
#include "Script/UI/Ranked/RankedSquad.h"
#include "Script/UI/Ranked/VexorCardMenu.h"
#include "Script/UI/Ranked/VexorLeague_EventOpen.h"
#include "Script/UI/Ranked/VexorLeague_Help.h"
#include "Script/UI/Ranked/VexorLeague_Ranking.h"
#include "Script/UI/Ranked/VexorLeague_SeasonResult.h"
#include "Script/UI/Ranked/Vexor_MSG_Popup.h"
#include "Script/UI/Search/VexorLeague_Match.h"
#include "Script/UI/Shop/Shop.h"
#include "Script/UI/Widgets/OptionalParts.h"
#include "Script/UI/Widgets/PlayerNickName.h"
#include "Script/UI/Widgets/TimerUI.h"
#include "engine/ui/Button.h"

AFTER_MATCH(VexorLeague, VexorLobby)

using namespace Ranked;
using ClientGameData::GameDataManager;
using ClientGameData::VexorLeague;
using Platform::CorexPlatform;
using Platform::PlatformManager;

namespace {

template<class T> T& Open() { return *KXUIManager::Instance()->OpenUI<T>(); }

void StoreAnswer(const Tcp::Session::Game::VexorLeagueLobbyAck& answer) {
    League().SetLobbyAck(std::make_shared<Tcp::Session::Game::VexorLeagueLobbyAck>(answer));
}

void TellOfCalculation() {
    PopupManager::Instance()->Open_Popup_Toast(Extensions::Get(eString::Vexor_Match_Calulate_Time));
}

}  // namespace

// ---- coming and going

void VexorLobby::Enter() {
    if (ServerInfo::IsWaiting()) return;
    Reply<LobbyAck> reply{.apply = StoreAnswer};
    reply.show = [](const LobbyAck& /*answer*/) {
        if (Single::Scene()->IsCurrentScene(eSceneType::InGame)) return;  // a match has begun meanwhile
        auto* analytics = PlatformManager::Find<CorexPlatform>();
        const auto* consent = PlatformManager::Find<Platform::DorlePlatform>();
        if (analytics && consent) analytics->StartDataCollection(consent->ConsentGiven());
        Open<VexorLobby>();
    };
    ServerInfo::C2S_SendSession(Tcp::Session::Game::VexorLeagueLobby(), std::move(reply));
}

// These subscriptions end with the screen.
void VexorLobby::OnCreate() {
    BaseUI::OnCreate();
    EventManager::Instance().AddHandler<::OnChangeProfileIcon>(Call<&VexorLobby::OnChangeProfileIcon>(this));
    EventManager::Instance().AddHandler<OnResumeLobbyMusic>(Call<&VexorLobby::ResumeMusic>(this));
}

void VexorLobby::OnDestroy() { m_arrival.Stop(); }

void VexorLobby::Focus(bool isNew) {
    BaseUI::Focus(isNew);
    GameDataManager::AddHandle<VexorLeague>(Call<&VexorLobby::OnRefresh>(this));
    ShowUser();
    StartMainBGM();
    if (isNew) m_awaitsSeason = false;
    Set();
}

void VexorLobby::OutFocus(bool isHide) {
    if (MoneyUI* bar = KXUIManager::IsNull() ? nullptr : MoneyUI::Find()) bar->OnChangeGoodsInfo();
    if (m_playerCard) std::exchange(m_playerCard, nullptr)->ReturnPool();
    GameDataManager::RemoveOwner(this);
    BaseUI::OutFocus(isHide);
}

void VexorLobby::Hide() {
    if (auto* analytics = PlatformManager::Find<CorexPlatform>()) analytics->StopDataCollection();
    BaseUI::Hide();
    Lobby::OpenIfNoneIsLeft();
}

void VexorLobby::StartMainBGM() { Single::Sound()->PlaySoundMainBGM(eSoundID::SoundBGM_Vexor_lobby_01); }

void VexorLobby::ResumeMusic(const OnResumeLobbyMusic& event) {
    if (!Object().ActiveInTree()) return;
    StartMainBGM();
    event.started = true;
}

// ---- the arrival

// Takes up a new answer of the server, if there is one. Each is used once, so that its reward and gift are paid once.
void VexorLobby::Set() {
    VexorLeague& league = League();
    const std::shared_ptr<const LobbyAck> answer = std::exchange(league.m_LobbyAck, nullptr);
    if (!answer) return OnRefresh();
    league.MyRank = answer->current_rank;
    league.MyRankPoint = std::max<int64_t>(answer->current_rp, 0);
    if (league.IsOnSeason()) {
        PlayerPrefsInfo::SetKeyByAccount(VexorLeague::CurrentRankKey,
                                         PlayerPrefsInfo::Texts{Format("{0}", league.MyRankPercentage())});
        RankedSquad::Prepare(*answer);
    }
    OnRefresh();
    m_arrival = Run(StateProcess(answer));
}

// A season that starts while the player waits here has other points and bench slots than the last answer told.
void VexorLobby::FollowSeasonStart() {
    const bool hasWaited = std::exchange(m_awaitsSeason, !League().IsOnSeason());
    if (!hasWaited || m_awaitsSeason) return;
    const auto show = [this](const LobbyAck& /*answer*/) {
        if (Active()) Set();
    };
    ServerInfo::C2S_SendSession(Tcp::Session::Game::VexorLeagueLobby(),
                                {.apply = StoreAnswer, .owner = this, .show = show});
}

Routine<> VexorLobby::StateProcess(std::shared_ptr<const LobbyAck> answer) {
    if (answer->reward_idn > 0) {
        auto& result = Open<VexorLeague_SeasonResult>();
        result.Set(*answer);
        co_await result.WaitClose();
    } else {
        League().IsReward(false);  // the client had only estimated it
    }
    if (answer->is_season_first) {
        PlayerPrefsInfo::SetKeyByAccount(VexorLeague::CurrentRankKey, 0);
        auto& opening = Open<VexorLeague_EventOpen>();
        opening.Show({});
        co_await opening.WaitClose();
    }
    League().FirstEnter(false);
    if (answer->add_good && answer->add_good->goods_value > 0) Vexor_MSG_Popup::Open().Show(*answer->add_good);
}

// ---- drawing

void VexorLobby::OnRefresh() {
    const VexorLeague& league = League();
    const bool isOnSeason = league.IsOnSeason();
    FollowSeasonStart();
    ShowStanding();
    ShowSquad();
    m_AlarmLineUp->SetActive(LobbyUISet::HasCardNews());
    m_SeasonOnStadium->SetActive(isOnSeason);
    m_ShopButton->SetEnabled(isOnSeason);
    SetMatchButton();
    Write(m_LabelAdmissionFee, league.m_Data->admission_fees);

    m_season->SetText(Extensions::Get(isOnSeason ? eString::Vexor_Lobby_Ended_In : eString::Vexor_Next_Season));
    m_goTime->SetActive(!league.IsLeagueClose());
    m_seasonTimer.Stop();
    if (m_goTime->ActiveSelf()) m_seasonTimer = Start(CoVexorLeagueTimer());
}

void VexorLobby::ShowStanding() {
    const VexorLeague& league = League();
    m_rankTitle->SetText(RankedRanks::Title(league.IsOnSeason()));
    m_rankPoint->SetText(Format("{0:n0}", league.MyRankPoint));
    m_rank->SetText(RankedRanks::RankText(league.MyRank));
    m_ordinal_suffix->SetText(league.MyRank == -1 ? "" : KXUtil::GetOrdinalSuffix(static_cast<int>(league.MyRank)));
}

// The nine stand in the park, the next starter in their middle.
void VexorLobby::ShowSquad() {
    const Squad squad = RankedSquad::Load();
    for (size_t i = 0; i < std::min(squad.slots.size(), m_park->toys.size()); ++i)
        if (const auto card = Cards().GetPlayerDataBySeq(squad.slots[i]))
            m_park->toys[i].who = std::to_string(card->m_pd_PlayerData->player_idn);
    m_park->uniform = KXUtil::Get_UniformName(Model<ClientGameData::UserInfo>().Data().UseUniformIDN);
    m_park->Refresh();

    const auto starter = Cards().GetPlayerDataBySeq(Roster().StartPitchIerSeq());
    m_NextPitcher->SetActive(League().IsOnSeason() && starter);
    if (!m_NextPitcher->ActiveSelf()) return;
    if (!m_playerCard) m_playerCard = Control_Base::Get<Control_PlayerCard>(m_nextUIPos);
    m_playerCard->SetWidth(m_nextUIPos->Get<Widget>()->Width());
    m_playerCard->Set_StartingPitcher(starter, 0);
    m_starterName->SetText(KFSLocalization::GetPlayerName(starter->Table()->PlayerName));
}

void VexorLobby::ShowUser() {
    m_PlayerNickName->Set_Me();
    m_LobbyUserUI->Set();
}

void VexorLobby::OnChangeProfileIcon(const ::OnChangeProfileIcon& /*event*/) {
    if (Object().ActiveInTree()) ShowUser();
}

// The button only looks disabled: a press may tell why.
void VexorLobby::SetMatchButton() {
    const bool isPlayable = League().IsOnSeason() && !League().IsCalculateTime();
    if (isPlayable == (m_PlayButton->State() == ButtonState::Disabled))
        m_PlayButton->SetState(isPlayable ? ButtonState::Normal : ButtonState::Disabled);
}

Routine<> VexorLobby::CoVexorLeagueTimer() {
    for (;;) {
        SetMatchButton();
        WriteTimeLeft(*m_timer, League().CalculateSeasonTimeToString());
        co_await RealSeconds(RankedRanks::ClockSeconds);
    }
}

// ---- the buttons

void VexorLobby::OnClick_Match() {
    if (!m_entering.Running()) m_entering = Start(EnterMatch());
}

Routine<> VexorLobby::EnterMatch() {
    constexpr size_t LineupCount = 9;
    using Buttons = Vexor_MSG_Popup::Buttons;
    const bool isOnSeason = League().IsOnSeason(), isCalculating = League().IsCalculateTime();
    if (co_await PopupNPC::CheckMaintenance() == PopupNPC::eReturnType::Cancel || !isOnSeason) co_return;
    if (isCalculating) {
        TellOfCalculation();
    } else if (RankedSquad::Load().slots.size() < LineupCount) {
        Vexor_MSG_Popup::Open().Show(Extensions::Get(eString::Vexor_AlretPopup_PitcherSlot_Now), Buttons::One);
    } else if (Model<ClientGameData::Goods>().GetGoodsValue(eGoodsType::GOLD) < League().m_Data->admission_fees) {
        const std::string question = Extensions::Get(eString::Common_Popup_Type2_EnoughGoods);
        if (co_await Vexor_MSG_Popup::Open().ShowAsync(question, Buttons::Two))
            Shop::OpenShopUI(Shop::MoveTarget::Goods);
    } else {
        Open<VexorLeague_Match>().Show();
    }
}

void VexorLobby::OnClick_CardMenu() {
    if (League().IsCalculateTime()) TellOfCalculation();
    else if (League().IsOnSeason()) Open<VexorCardMenu>();
}

void VexorLobby::OnClick_Ranking() {
    if (ServerInfo::IsWaiting()) return;
    ServerInfo::C2S_SendSession(
        Tcp::Session::Game::VexorLeagueSeasonRankingGet(),
        {.owner = this, .show = [](const auto& answer) { Open<VexorLeague_Ranking>().Set(answer); }});
}

void VexorLobby::OnClick_Shop() { Shop::OpenShopUI(Shop::MoveTarget::Reset); }
void VexorLobby::OnClick_Option() { Open<OptionManager>(); }
void VexorLobby::OnClick_Help() { Open<VexorLeague_Help>(); }
void VexorLobby::OnClick_UserProfile() { Open<Profile_Common>().Set_Me(); }

DESCRIBE(VexorLobby)
