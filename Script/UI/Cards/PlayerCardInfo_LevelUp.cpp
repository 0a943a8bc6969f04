// The card info screen's level-up: its price, the two requests, and what is shown after them.
#include "Script/UI/Cards/PlayerCardInfo.h"

#include "Script/ClientGameData/AccountQueries.h"
#include "Script/ClientGameData/CustomPackage.h"
#include "Script/ClientGameData/GameDataManager.h"
#include "Script/ClientGameData/Goods.h"
#include "Script/ClientGameData/UserInfo.h"
#include "Script/Data/Tables/CardUpgradeTable.h"
#include "Script/Data/Tables/KXTableData.h"
#include "Script/Data/Tables/OfferTables.h"
#include "Script/Data/Texts/Extensions.h"
#include "Script/Data/Texts/KXUtil_Look.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Presentation/SoundManagerKXT.h"
#include "Script/Network/Messages/Cards.h"
#include "Script/Platform/Analytics/Analytics.h"
#include "Script/Session/ServerInfo.h"
#include "Script/UI/Controls/Control_PlayerCard.h"
#include "Script/UI/Controls/PlayerCardInfo_StatInfo.h"
#include "Script/UI/Framework/PopupManager.h"
#include "Script/UI/Kit/MenuButton.h"
#include "Script/UI/Kit/Ratio.h"
#include "Script/UI/Money/GoodsInfoController.h"
#include "Script/UI/Money/MoneyController.h"
#include "Script/UI/Money/MoneyUI.h"
#include "Script/UI/Money/PlayerLvInfoUI.h"
#include "Script/UI/Notices/PopupBuySomething.h"
#include "Script/UI/Ranked/VexorPlayerLvInfoUI.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/StateLooks.h"

using namespace ClientGameData;
using namespace Tcp::Session::Game;
using Upgrade_State = PlayerCardInfo::Upgrade_State;

namespace {

constexpr eString Captions[] = {  // by Upgrade_State
    eString::Cards_S_BT_LevelUP, eString::Common_Level_Max, eString::Common_BT_ADD,
    eString::Lobby_Shard_Card_BT_Upgrade};

void PlaySound(eSoundID sound) { Single::Sound()->PlayOneShotSoundEffect(sound, Vec3{}); }

void Replay(SceneObject& effect) {
    effect.SetActive(false);
    effect.SetActive(true);
}

void ReportLevelUp(const PlayerLevelUpAck& answer, const StaticData::sd_CardUpgrade& step, int copiesBefore) {
    using Platform::Analytics;
    const PacketData::pd_PlayerData& raised = *answer.result_player->Data;
    const std::string card = std::to_string(raised.player_idn), currency = Lower(NameOf(step.ItemType));
    const int copiesSpent = copiesBefore - raised.player_exp;
    const bool inShards = step.ItemType == eGoodsType::SHARD;  // those were reported when they were saved
    if (answer.user_level > Model<UserInfo>().Data().UserLevel)
        Analytics::CustomEvent("level_progression", answer.user_level);
    if (!inShards) {
        Analytics::CustomEvent("currency_flow", currency, "sink", "player_upgrade", step.UpgPrice);
        Analytics::CustomEvent("item_flow", "player_upgrade", "player", card, copiesSpent, "sink");
    }
    Analytics::CustomEvent("item_upgrade", card, int{raised.player_level}, raised.player_exp, copiesSpent, currency,
                           inShards ? 0.0 : static_cast<double>(step.UpgPrice));
}

void ApplyLevelUp(const PlayerLevelUpAck& answer) {
    Model<Goods>().SetGoodsData(answer.result_goods, true);
    const auto raised = Model<PlayersBaseInfo>().LevelUp(*answer.result_player);
    if (raised && IsActviePackage_Levelup(*raised)) Model<CustomPackage>().UpdatePackage(*raised, false);
}

void ApplyShardSave(const PlayerShardSaveAck& answer) {
    Model<PlayersBaseInfo>().SetShard(answer.player_seq, answer.save_shard);
    Model<Goods>().SetGoodsData(answer.result_goods, true);
    Platform::Analytics::CustomEvent_BuyItem(&answer);
}

}  // namespace

// ---- the button

PlayerCardInfo::UpgradeOffer PlayerCardInfo::OfferOf(const StaticData::sd_CardUpgrade* step, int copies,
                                                     int64_t savedShards, int64_t held) {
    if (!step) return {};
    if (step->ItemType != eGoodsType::SHARD)
        return {Upgrade_State::LevelUp, step->UpgPrice,
                (held < step->UpgPrice ? Gold : None) | (copies < step->UpgCondition ? Cards : None)};
    const int64_t missing = step->UpgPrice - savedShards;
    if (missing < 1) return {Upgrade_State::LevelUP_Free};
    return {Upgrade_State::AddShard, std::min(held, missing), held == 0 ? Shard : None};
}

const StaticData::sd_CardUpgrade* PlayerCardInfo::NextStep() const {
    if (mPlayerInfo->IsMaxLevel()) return nullptr;
    return TableOf<CardUpgradeTable>().Get_CardUpgradeInfo(mPlayerInfo->Grade(), mPlayerInfo->OriginLevel());
}

void PlayerCardInfo::Set_UpgradeMoney() {
    if (!mPlayerInfo) return;
    const StaticData::sd_CardUpgrade* step = NextStep();
    const int64_t held = step ? Model<Goods>().GetGoodsValue(step->ItemType) : 0;
    m_offer = OfferOf(step, mPlayerInfo->m_pd_PlayerData->player_exp, mPlayerInfo->SavedShard(), held);

    m_price->SetActive(m_offer.mUpgardePrice > 0 || m_offer.UpgradeState == Upgrade_State::AddShard);
    SetLookIfAny(*m_price, m_offer.NotEnoughState & (Gold | Shard) ? "Short" : "Enough");
    label_lvupGoodsCount->SetText(Format("{0:n0}", m_offer.mUpgardePrice));
    if (step) sprite_lvupGoodsType->sprite = KXUtil::Get_MoneySpriteName(step->ItemType);
    button_lvupback->SetCaption(Extensions::Get(Captions[static_cast<size_t>(m_offer.UpgradeState)]));
    // It only looks disabled: a press tells what is missing.
    const bool usable = step && m_offer.NotEnoughState == None;
    button_lvupback->SetState(usable ? ButtonState::Normal : ButtonState::Disabled);
}

void PlayerCardInfo::OnClick_LevelUp() {
    if (isPlayanim || !mPlayerInfo || !Check_Upgarde()) return;
    if (m_offer.UpgradeState == Upgrade_State::AddShard) Check_UseShard(Call<&PlayerCardInfo::SaveShards>(this));
    else if (m_offer.UpgradeState != Upgrade_State::MaxLevel) SendLevelUp();
}

void PlayerCardInfo::OfferShop(eGoodsType lacking) {
    ServerInfo::Instance()->Popup_EnoughMoney(lacking, Call<&PlayerCardInfo::OnClick_Back>(this));
}

bool PlayerCardInfo::Check_Upgarde() {
    if (m_offer.NotEnoughState & Gold) {
        OfferShop(eGoodsType::GOLD);
    } else if (m_offer.NotEnoughState & Cards) {
        PopupManager::Instance()->Open_PopupLocalization(
            PopupType::Type3_Msg, eString::Common_Popup_Type3_FailCard_Title, eString::Common_Popup_Type3_FailCard);
    } else if (m_offer.NotEnoughState & Shard) {
        OfferShop(eGoodsType::SHARD);
    }
    return m_offer.NotEnoughState == None;
}

// ---- the level-up

// The level bar counts up from the account's stored level, so the new one is stored only when the bar has started.
void PlayerCardInfo::SendLevelUp() {
    const PacketData::pd_PlayerData& card = *mPlayerInfo->m_pd_PlayerData;
    PlayerLevelUp request;
    request.player_seq = card.player_seq;
    request.player_idn = card.player_idn;
    request.player_now_level = static_cast<int16_t>(mPlayerInfo->OriginLevel());

    Reply<PlayerLevelUpAck> reply{.owner = this};
    reply.apply = [screen = Ref(this), step = *NextStep(), copies = card.player_exp](const PlayerLevelUpAck& answer) {
        ReportLevelUp(answer, step, copies);
        ApplyLevelUp(answer);
        if (!screen) ServerInfo::Instance()->Set_UserInfo(answer.user_level, answer.user_exp);
    };
    reply.show = [this, raised = request.player_seq](const PlayerLevelUpAck& answer) {
        nextLV = answer.user_level;
        nextEXP = answer.user_exp;
        if (!Shows(raised)) return Invoke_Reservation(true);  // the screen was closed meanwhile
        PlaySound(eSoundID::Soundeffect_common_particle_01);
        m_stats->Set_LvUp_Step2(true, Call<&PlayerCardInfo::OnStatsRaised>(this));
    };
    reply.end = [this] { isPlayanim = nextLV != 0; };  // stays set while the level-up plays
    isPlayanim = true;
    ServerInfo::C2S_SendSession(request, std::move(reply));
}

void PlayerCardInfo::OnStatsRaised() {
    Replay(*go_levelupeffect);
    Invoke_Reservation(false);
}

PlayerLvInfoUI* PlayerCardInfo::OpenLevelBar() const { return KXUIManager::Instance()->OpenUI<PlayerLvInfoUI>(); }

void PlayerCardInfo::Invoke_Reservation(bool skipAnimation) {
    isPlayanim = false;
    if (nextLV == 0) return;
    OpenLevelBar()->Play_Anim(skipAnimation, nextLV, nextEXP, button_lvupback->Place().Position());
    ServerInfo::Instance()->Set_UserInfo(std::exchange(nextLV, 0), nextEXP);
}

// ---- shards

void PlayerCardInfo::Check_UseShard(Callback<bool> onAnswer) {
    const auto answer = [&](bool use) { return Callback<>(this, "Check_UseShard", [=] { onAnswer(use); }); };
    KXUIManager::Instance()->OpenUI<PopupBuySomething>()->Open_Popup_Buy_OnlyMessage(
        eGoodsType::SHARD, m_offer.mUpgardePrice, Extensions::Get(eString::Lobby_Shard_Card_AddBT_Title),
        Extensions::Format(eString::Lobby_Shard_Card_AddBT_Desc, Format("{0:n0}", m_offer.mUpgardePrice)), answer(true),
        answer(false));
}

void PlayerCardInfo::SaveShards(bool confirmed) {
    if (!confirmed || isPlayanim || !mPlayerInfo) return;
    PlayerShardSave request;
    request.player_seq = mPlayerInfo->m_pd_PlayerData->player_seq;
    Reply<PlayerShardSaveAck> reply{.apply = ApplyShardSave, .owner = this};
    reply.show = [this, before = mPlayerInfo->SavedShard()](const PlayerShardSaveAck& answer) {
        if (!Shows(answer.player_seq)) return;
        Set_UpgradeMoney();
        Play_AddShardEffect(before, answer.confirm_add_shard);
    };
    reply.end = [this] { isPlayanim = static_cast<bool>(mPlayingMoneyEffectController); };
    isPlayanim = true;
    ServerInfo::C2S_SendSession(request, std::move(reply));
}

void PlayerCardInfo::Play_AddShardEffect(int64_t before, int64_t added) {
    constexpr int IconsPerBatch = 3;
    SO_MoveEffect flight;
    flight.m_szSpriteName = KXUtil::Get_MoneySpriteName(eGoodsType::SHARD);
    flight.m_iCrateCount = added > 10000 ? 100 : added > 1000 ? 50 : static_cast<int32_t>(std::min<int64_t>(added, 10));
    flight.m_iOneCrateCount = std::min(IconsPerBatch, flight.m_iCrateCount);
    if (const MoneyUI* bar = MoneyUI::Find())
        flight.v3_Position = bar->Shard_Controller->go_animTarget->place.Position();
    auto countUp = [this, shown = static_cast<double>(before), landings = 0](float shards) mutable {
        mControlPlayerCard->ShowShards(static_cast<int64_t>(shown += shards));
        if (landings++ % MoneyController::LandingsPerSound == 0) PlaySound(eSoundID::Soundeffect_effect_shard_count_01);
    };
    mPlayingMoneyEffectController = KXUIManager::Instance()->OpenUI<MoneyEffectController>();
    mPlayingMoneyEffectController->StartEffect(
        flight, *PlayerCardPos, Ratio(static_cast<double>(added), flight.m_iCrateCount),
        {this, "OnShardsLanded", [this](MoneyController&) { OnShardsLanded(); }}, {this, "CountShards", countUp});
}

void PlayerCardInfo::OnShardsLanded() {
    Replay(*go_addShardupEffect);
    PlaySound(eSoundID::Soundeffect_effect_shard_up_01);
    mPlayingMoneyEffectController = nullptr;
    isPlayanim = false;
    ShowOwnedCard();
    Model<PlayersBaseInfo>().Notify();
}

void PlayerCardInfo::StopShardFlight() {
    if (!mPlayingMoneyEffectController) return;
    std::exchange(mPlayingMoneyEffectController, nullptr)->StopEffect();
    Model<PlayersBaseInfo>().Notify();
}
