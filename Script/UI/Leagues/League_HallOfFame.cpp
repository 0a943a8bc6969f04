#include "Script/UI/Leagues/League_HallOfFame.h"

#include "Script/Data/Tables/PlayerCardTable.h"
#include "Script/Data/Tables/UniformTable.h"
#include "Script/Data/Texts/Extensions.h"
#include "Script/Data/Texts/KXUtil_Text.h"
#include "Script/Framework/KXUtil.h"
#include "Script/Match/Presentation/SoundManagerKXT.h"
#include "Script/Network/Messages/Matches.h"
#include "Script/Records/SampleWorld.h"
#include "Script/Session/ServerInfo.h"
#include "Script/UI/Controls/Control_3DUniform.h"
#include "Script/UI/Controls/SpeechBubble.h"
#include "Script/UI/Framework/PopupManager.h"
#include "Script/UI/Framework/ScreenSample.h"
#include "Script/UI/Leagues/LeagueAccess.h"
#include "Script/UI/Leagues/LeagueRules.h"
#include "Script/UI/Leagues/Popup_WorldRanking.h"
#include "engine/ui/Label.h"

using namespace LeagueUI;
using namespace Tcp::Session::Game;
using LeagueRules::PodiumCard;

namespace {

int FirstSeason() { return GameConfig::WorldClassRankingStartSeasonIDN(); }
bool IsFinished(int season) { return season >= FirstSeason() && season < Rankings().Season; }

// False: the request has failed.
Routine<bool> LoadRanks(int season, int count) {
    if (Rankings().Load_PrevSeasonRank(season, 1, count)) co_return true;
    WorldClassRankingHistoryGet request;
    request.season_idn = season;
    request.start_rank = 1;
    request.rank_count = count;
    const auto store = [season](const auto& answer) { Rankings().Set_Ranking(*answer.wc_data, season); };
    co_return co_await ServerInfo::IC2S_Send(request, store) != nullptr;
}

// Empty when the model doesn't hold his line-up.
std::vector<PodiumCard> CardsOf(int64_t accountIdx) {
    std::vector<PodiumCard> cards;
    if (const auto* lineUp = Rankings().Get_TopRankerLineup(accountIdx))
        for (const auto& player : *lineUp)
            if (const auto* row = TableOf<PlayerCardTable>().Get_BasePlayerCardData(player->Data->player_idn))
                cards.push_back({player->Data->player_idn, static_cast<int>(row->BodyType)});
    return cards;
}

}  // namespace

// ---- a place

void League_HallOfFame::RankStageUI::Set_UserInfo(const RankerView::Entry* entry) const {
    Go_UserInfo->Object().SetActive(entry);
    if (entry) Go_UserInfo->Set(*entry);
}

void League_HallOfFame::RankStageUI::Set_Uniform(int uniformID, int cardID) {
    constexpr int ModelSize = 325;  // his raised bat stays below the title
    const auto* card = TableOf<PlayerCardTable>().Get_BasePlayerCardData(cardID);
    const auto* uniform = TableOf<UniformTable>().Get_UniformInfo(uniformID);
    if (!card || !uniform) return;
    const auto body = static_cast<eBodyType>(card->BodyType);
    const bool holdsBat = body == eBodyType::Muscle_M || body == eBodyType::Muscle_W;

    if (!mControl3DUniform_Model) mControl3DUniform_Model = Control_Base::Get<Control_3DUniform>(Parent_Model);
    Control_3DUniform& model = *mControl3DUniform_Model;
    model.SetSize(ModelSize);
    model.Create(card, uniform->UniformName, eHomeGround::Home,
                 eEquipment::Hand | (holdsBat ? eEquipment::HelmetHitter | eEquipment::Bat : eEquipment::Cap));
    model.n_Play(KXAction::eStateToCommon::Pose_01, true);
    model.n_PlayQueue(KXAction::eStateToCommon::Pose_02, 0);
}

void League_HallOfFame::RankStageUI::ReturnPool() {
    if (const Ref<Control_3DUniform> model = std::exchange(mControl3DUniform_Model, {})) model->ReturnPool();
}

// ---- showing a season

void League_HallOfFame::Focus(bool isNew) {
    BaseUI::Focus(isNew);
    SpeechBubble->Object().SetActive(false);
    if (isTest) return FillPodiumForTest();
    Set(Rankings().PrevSeason);
    Rankings().Set_AlramHallOfFame();
    Single::Sound()->PlaySoundMainBGM(eSoundID::SoundBGM_hall_of_fame_01);
}

void League_HallOfFame::OutFocus(bool isHide) {
    BaseUI::OutFocus(isHide);
    for (RankStageUI& place : List_TopRankStageUI) place.ReturnPool();
    Single::Sound()->PlaySoundPrevMainBGM();
}

void League_HallOfFame::Set(int season) {
    SeasonIdn = std::max(season, FirstSeason());
    FillPodium();
    Label_Date->SetText(KXUtil::SeasonNameToString(KXUtil::GetDateBySeasonIdn(Format("{0}", season))));
    Go_PrevArrow->SetActive(SeasonIdn > FirstSeason());
    Go_NextArrow->SetActive(SeasonIdn < Rankings().PrevSeason);
}

void League_HallOfFame::FillPodium() {
    std::vector<PodiumCard> chosen;
    int rank = 0;
    for (RankStageUI& place : List_TopRankStageUI) {
        ++rank;
        const auto entry = IsFinished(SeasonIdn) ? Rankings().Get_SeasonRankingInfo(rank, SeasonIdn) : nullptr;
        place.ReturnPool();
        place.Set_UserInfo(entry.get());
        if (!entry) continue;
        const std::vector<PodiumCard> candidates = LeagueRules::PodiumCandidates(CardsOf(entry->account_idx), chosen);
        if (candidates.empty()) continue;
        chosen.push_back(
            candidates[static_cast<size_t>(KXUtil::RandomRange(0, static_cast<int>(candidates.size()) - 1))]);
        place.Set_Uniform(entry->equip_uniform_idn, chosen.back().id);
    }
}

void League_HallOfFame::FillPodiumForTest() {
    RankerView::Entry entry;
    entry.is_buy_pass = true;
    entry.wc_prev_reward = 1;
    for (RankStageUI& place : List_TopRankStageUI) {
        ++entry.wc_prev_rank;
        entry.nickname = Format("TestName_{0}", KXUtil::RandomRange(0, 99999));
        entry.equip_frame_idn = KXUtil::RandomRange(20011, 20017);
        entry.equip_icon_idn = KXUtil::RandomRange(10001, 10020);
        place.Set_UserInfo(&entry);
        place.Set_Uniform(KXUtil::RandomRange(1, 64), KXUtil::RandomRange(10001, 10089));
    }
}

// ---- fetching

Routine<bool> League_HallOfFame::LoadPodium(int season) {
    if (!IsFinished(season)) co_return true;
    if (!co_await LoadRanks(season, WorldClassFramePlayersInfos::PodiumPlaces)) co_return false;

    WorldClassFramePlayersInfos request;
    for (int rank = 1; rank <= request.PodiumPlaces; ++rank)
        if (const auto entry = Rankings().Get_SeasonRankingInfo(rank, season))
            if (!Rankings().Get_TopRankerLineup(entry->account_idx)) request.account_idx.push_back(entry->account_idx);
    if (request.account_idx.empty()) co_return true;
    const auto store = [](const auto& answer) { Rankings().Add_RankerLineup(answer.players); };
    co_return co_await ServerInfo::IC2S_Send(request, store) != nullptr;
}

// A tap while an earlier one still waits for the server does nothing.
void League_HallOfFame::Fetch(Routine<> routine) {
    if (!isTest && !m_fetching.Running()) m_fetching = Start(std::move(routine));
}

Routine<> League_HallOfFame::Get_History(int season) {
    if (IsFinished(season) && co_await LoadPodium(season)) Set(season);
}

Routine<> League_HallOfFame::OpenRanking() {
    if (IsFinished(SeasonIdn)) {
        if (!co_await LoadRanks(SeasonIdn, GameConfig::WorldClassRankingAllowTopOrder())) co_return;
        const auto record = Rankings().Get_RankData(SeasonIdn);
        if (!record->RankList().empty()) co_return KXUIManager::Instance()->OpenUI<Popup_WorldRanking>()->Set(*record);
    }
    PopupManager::Instance()->Open_Popup_Toast(Extensions::Get(eString::Lobby_World_Readerborad_Info_Nodata));
}

// ---- the buttons

void League_HallOfFame::OnClick_PrevSeason() { Fetch(Get_History(KXUtil::GetOffsetSeasonIdn(SeasonIdn, -1))); }
void League_HallOfFame::OnClick_NextSeason() { Fetch(Get_History(KXUtil::GetOffsetSeasonIdn(SeasonIdn, 1))); }
void League_HallOfFame::OnClick_RankingHistory() { Fetch(OpenRanking()); }
void League_HallOfFame::OnClick_SpeechBubble() { SpeechBubble->Set(""); }

void League_HallOfFame::Show_TopRankerProfile(int rank) {
    if (isTest || !IsFinished(SeasonIdn)) return;
    if (const auto entry = Rankings().Get_SeasonRankingInfo(rank, SeasonIdn))
        RankerView::OpenProfile(entry->account_idx, *this);
}

namespace {

Routine<> OpenSample() {
    co_await League_HallOfFame::LoadPodium(Rankings().PrevSeason);
    KXUIManager::Instance()->OpenUI<League_HallOfFame>();
}

}  // namespace

DESCRIBE(League_HallOfFame::RankStageUI)
DESCRIBE(League_HallOfFame)
SAMPLE("League_HallOfFame", [] {
    SampleWorld::Enter(SampleWorld::Scene::WorldClass);
    Run(OpenSample());
})
