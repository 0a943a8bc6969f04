#include "Script/ClientGameData/GameDataManager.h"
#include "Script/ClientGameData/LineUpInfo.h"
#include "Script/ClientGameData/PlayersBaseInfo.h"
#include "Script/ClientGameData/SeasonInfo.h"
#include "Script/ClientGameData/UserInfo.h"
#include "Script/Data/Tables/KFSLocalization.h"
#include "Script/Data/Tables/Records/PlayerCards.h"
#include "Script/Data/Tables/SocialTables.h"
#include "Script/Data/Tables/UniformTable.h"
#include "Script/Data/Texts/KXUtil_Look.h"
#include "Script/Records/Account.h"
#include "Script/Session/ServerInfo.h"
#include "Script/UI/Controls/ParkGround.h"
#include "Script/UI/Lobby/LobbyUISet.h"
#include "Script/UI/Lobby/Lobby_TrophyGauge.h"
#include "Script/UI/Lobby/PvPLeague_Stadium.h"
#include "Script/UI/Money/TrophyInfoController.h"
#include "engine/render/Theme.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/Tween.h"

using namespace ClientGameData;

namespace {

// Hides the row when it has no pictures. Pictures beyond its slots are left out.
void FillRow(const std::vector<Ref<Sprite>>& slots, const std::vector<std::string>& pictures, Vec3 step, float height) {
    SceneObject& row = *slots.front()->Object().Parent();
    row.SetActive(!pictures.empty());
    row.place.SetLocalPosition({0, height, 0});
    const float middle = (static_cast<float>(std::min(pictures.size(), slots.size())) - 1) / 2;
    for (size_t i = 0; i < slots.size(); ++i) {
        slots[i]->Object().SetActive(i < pictures.size());
        if (i >= pictures.size()) continue;
        slots[i]->sprite = pictures[i];
        slots[i]->Place().SetLocalPosition(step * (static_cast<float>(i) - middle));
    }
}

}  // namespace

void LobbyUISet::Make_Stadium() {
    constexpr float WorldLeagueScale = 0.92f;
    const StaticData::sd_LeagueInfo* league = Model<SeasonInfo>().Get_MyLeague();
    if (!league || (go_Stadium && go_Stadium->name == league->ResourceName())) return;
    if (go_Stadium) Destroy(go_Stadium.Get());
    PvPLeague_Stadium& stadium = PvPLeague_Stadium::Make(*league, *tf_stadiumparent);
    go_Stadium = &stadium.Object();
    stadium.SetActvie_Balloon(true, false);
    if (league->IsWorldLeague()) stadium.SetScale(WorldLeagueScale, WorldLeagueScale, WorldLeagueScale);
    label_league->SetText(KFSLocalization::GetLeagueName(*league));
}

void LobbyUISet::ShowBestPlayer() {
    LineUpInfo& lineUps = Model<LineUpInfo>();
    const auto lineUp = lineUps.GetLineup(lineUps.SelectedLineup());
    if (!lineUp) return;
    const auto rank = [](const PlayersBaseInfo::Card& card) { return std::pair(card->Level(), card->Grade()); };
    PlayersBaseInfo::Card best;
    for (const int64_t seq : lineUp->hitter_player_seqs) {
        const auto card = Model<PlayersBaseInfo>().GetPlayerDataBySeq(seq);
        if (card && card->Table() && (!best || rank(card) > rank(best))) best = card;
    }
    if (best) park->toys.front().who = std::to_string(best->Table()->CardUID);
    park->uniform = KXUtil::Get_UniformName(Model<UserInfo>().Data().UseUniformIDN);
    park->Refresh();
}

// ---- trophies

void LobbyUISet::ShowTrophies() {
    if (Model<SeasonInfo>().MatchInfo()) m_TrophyInfoController->Refresh_Immediate();
    trophyGauge->Set(false);
    trophyGauge->SetReward();
}

Routine<> LobbyUISet::CheckTrophy_Coroutine(bool isWaitFinish) {
    constexpr float GrowthSeconds = 1.5f;
    SeasonInfo& season = Model<SeasonInfo>();
    const int32_t before = season.BeforeEloPoint, now = season.MatchInfo() ? season.MatchInfo()->elo_point : 0;
    trophyGauge->Set(before < now);
    if (before >= now) co_return m_TrophyInfoController->Refresh_Immediate();
    m_TrophyInfoController->PlayGoodsAnim(before, now, {});
    while (isWaitFinish && m_TrophyInfoController->IsPlaying()) co_await NextFrame();
    Start(trophyGauge->IPlayTrophAni(GrowthSeconds));
}

// ---- new uniforms and emojis

void LobbyUISet::Directing_Appearance(PlayerPrefsInfo::NewItem& items) {
    if (items.ListDirecting_Uniform.empty() && items.ListDirecting_Emoji.empty()) return;
    std::vector<std::string> uniforms, emojis;
    for (const int32_t id : std::exchange(items.ListDirecting_Uniform, {}))
        if (const auto* row = TableOf<UniformTable>().Get_UniformInfo(id)) uniforms.push_back(row->spriteName);
    for (const int32_t id : std::exchange(items.ListDirecting_Emoji, {}))
        if (const auto* row = TableOf<EmojiTable>().Get_EmojiInfo(id)) emojis.push_back(row->EmojiResourceName);
    PlayerPrefsInfo::SetInfoByAccout(items);
    if (uniforms.empty() && emojis.empty()) return;

    constexpr int RowHeight = 136, Padding = 40;
    const int rows = !uniforms.empty() + !emojis.empty();
    const size_t longest = std::min(std::max(uniforms.size(), emojis.size()), Arr_Directing_Emoji.size());
    const float offset = rows == 2 ? RowHeight / 2 : 0;
    FillRow(Arr_Directing_Emoji, emojis, Distance_Directing, offset);
    FillRow(Arr_Directing_Uniform, uniforms, Distance_Directing, -offset);
    Anim_Directing_UniformEmoji->Get<Widget>()->SetSize(
        Padding + ToInt(Distance_Directing.x * static_cast<float>(longest)), Padding + rows * RowHeight);
    m_newItemShow.Stop();
    m_newItemShow = Start(PlayNewItems());
}

void LobbyUISet::Directing_Appearance() {
    PlayerPrefsInfo::NewItem samples = ServerInfo::Instance()->NewItem();
    samples.ListDirecting_Uniform = test_DirectingUniformIDN;
    samples.ListDirecting_Emoji = test_DirectingEmojiIDN;
    Directing_Appearance(samples);
}

// The items spring up in the middle, stay a moment and vanish into the door behind which they can be found.
Routine<> LobbyUISet::PlayNewItems() {
    constexpr float StaySeconds = 1.4f, FlightSeconds = 0.4f;
    SceneObject& items = *Anim_Directing_UniformEmoji;
    items.SetActive(true);
    Tween::Begin<TweenPosition>(items, 0, Vec3());
    items.place.SetLocalScale({});
    Tween::Begin<TweenScale>(items, TimeOf("PanelIn"), Vec3(1, 1, 1));
    co_await RealSeconds(StaySeconds);
    const Vec3 door = items.Parent()->place.ToLocal(alarm_lineup->Parent()->place.Position());
    Tween::Begin<TweenPosition>(items, FlightSeconds, door);
    Tween::Begin<TweenScale>(items, FlightSeconds, Vec3());
    co_await RealSeconds(FlightSeconds);
    items.SetActive(false);
}
