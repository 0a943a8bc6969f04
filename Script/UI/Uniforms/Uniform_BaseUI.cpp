#include "Script/UI/Uniforms/Uniform_BaseUI.h"

#include "Script/ClientGameData/GameDataManager.h"
#include "Script/ClientGameData/LineUpInfo.h"
#include "Script/ClientGameData/PlayersBaseInfo.h"
#include "Script/ClientGameData/UserInfo.h"
#include "Script/Data/Tables/KFSLocalization.h"
#include "Script/Data/Tables/Records/Appearance.h"
#include "Script/Match/Presentation/SoundManagerKXT.h"
#include "Script/Network/Messages/Cards.h"
#include "Script/Session/ServerInfo.h"
#include "Script/UI/Controls/Control_3DUniform.h"
#include "Script/UI/Kit/MenuButton.h"
#include "engine/render/Theme.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/StateLooks.h"
#include "engine/ui/Tween.h"

using namespace ClientGameData;

namespace {

constexpr float CrossFade = 0.2f;  // seconds

void Pop(SceneObject& object) {
    constexpr float From = 0.88f;
    object.place.SetLocalScale({From, From, 1});
    ScaleTo(object, {1, 1, 1}, 0, TimeOf("PanelIn"));
}

}  // namespace

// ---- the two players

void Uniform_BaseUI::Wearer::Step(eDirection direction) {
    if (!players.empty())
        current = (current + (direction == eDirection::Right ? 1 : players.size() - 1)) % players.size();
}

void Uniform_BaseUI::Wearer::Wear(const Uniform& uniform, SceneObject& parent, bool isBatter) {
    using enum eEquipment;
    if (players.empty()) return;
    const StaticData::sd_PlayerCard* player = players[current];
    const eEquipment glove = player->ThrowingHand == eDirection::Right ? GloveFielder_R : GloveFielder_L;
    if (!model) model = Control_Base::Get<Control_3DUniform>(&parent);
    model->Create(player, uniform.UniformName, isBatter ? eHomeGround::Home : eHomeGround::Away,
                  isBatter ? HelmetHitter | Bat | Hand : Cap | glove);
}

void Uniform_BaseUI::Set_CharacterList() {
    constexpr size_t CleanUpBatter = 3;
    auto* lineUps = GameDataManager::GetData<LineUpInfo>();
    const auto lineUp = lineUps->GetLineup(lineUps->SelectedLineup());
    m_hitter.players.clear();
    m_pitcher.players.clear();
    m_hitter.current = m_pitcher.current = 0;
    for (const auto& card : Model<PlayersBaseInfo>().mList) {
        if (!card->Table()) continue;
        const int64_t seq = card->m_pd_PlayerData->player_seq;
        if (lineUp && seq == lineUp->hitter_player_seqs.at(CleanUpBatter)) m_hitter.current = m_hitter.players.size();
        m_hitter.players.push_back(card->Table());
        if (card->Table()->GroupPosition != eGroupPosition::Pitcher) continue;
        if (lineUp && seq == lineUp->slot_player_seqs.at(0)) m_pitcher.current = m_pitcher.players.size();
        m_pitcher.players.push_back(card->Table());
    }
}

void Uniform_BaseUI::Play_Hitter() const {
    using enum eStateToHitter;
    if (!m_hitter.model) return;
    m_hitter.model->n_Play(SwingReady_N, true);
    m_hitter.model->n_PlayQueue(SwingStart, 0);
    m_hitter.model->n_PlayQueue(RapidSwingInCenter, CrossFade);
    m_hitter.model->n_PlayQueue(Idle_N, CrossFade);
}

void Uniform_BaseUI::Play_Pitcher() const {
    using enum eStateToPitcher;
    if (!m_pitcher.model) return;
    m_pitcher.model->n_Play(Wide_PitchA, true);
    m_pitcher.model->n_PlayQueue(Wide_PitchB, 0);
    m_pitcher.model->n_PlayQueue(Stand, 0, Vec3{});
    m_pitcher.model->n_PlayQueue(Wide_Idle, CrossFade);
}

void Uniform_BaseUI::OnClick_HitterArrow(eDirection direction) {
    m_hitter.Step(direction);
    m_hitter.Wear(*mSelectUniformInfo, *Parent_3DRight, true);
    Pop(*Parent_3DRight);
    Play_Hitter();
}

void Uniform_BaseUI::OnClick_PitcherArrow(eDirection direction) {
    m_pitcher.Step(direction);
    m_pitcher.Wear(*mSelectUniformInfo, *Parent_3DLeft, false);
    Pop(*Parent_3DLeft);
    Play_Pitcher();
}

void Uniform_BaseUI::OutFocus(bool isHide) {
    if (!isHide) return;
    for (Wearer* wearer : {&m_hitter, &m_pitcher})
        if (wearer->model) std::exchange(wearer->model, nullptr)->ReturnPool();
    mSelectUniformInfo = nullptr;
}

// ---- the uniform and its button

void Uniform_BaseUI::Change_Uniform(const Uniform& uniform, eButtonState state, const OfferPrice& price) {
    m_uniformName->SetText(KFSLocalization::GetUniformName(uniform.UniformName));
    Texture_UniformEmblem->sprite = "emblem_" + Lower(uniform.UniformName);
    Update_ButtonState(state, price);
    Pop(*m_nameplate);
    if (std::exchange(mSelectUniformInfo, &uniform) == &uniform) return;
    SetLookIfAny(*m_PresetUI, uniform.PresetUI);
    m_hitter.Wear(uniform, *Parent_3DRight, true);
    m_pitcher.Wear(uniform, *Parent_3DLeft, false);
    Play_Hitter();
    Play_Pitcher();
}

void Uniform_BaseUI::Update_ButtonState(eButtonState state, const OfferPrice& price) {
    Go_Equiped->SetActive(state == eButtonState::Equiped);
    Button_Equip->SetActive(state == eButtonState::Equip);
    Button_Buy->Object().SetActive(state == eButtonState::Buy);
    Button_BuyGoldenPass->SetActive(state == eButtonState::BuyGoldenPass);
    Button_Confirm->SetActive(state == eButtonState::Confirm);
    m_leave->SetActive(state != eButtonState::Confirm);
    if (state == eButtonState::Buy) price.ShowOn(*Button_Buy);
    if (state == eButtonState::Confirm) PlayAnim_Button();
}

void Uniform_BaseUI::PlayAnim_Button() const { Pop(*GO_BTN); }

void Uniform_BaseUI::PlayPayment(eGoodsType currency) {
    const bool isGold = currency == eGoodsType::GOLD;
    Single::Sound()->PlayOneShotSoundEffect(
        isGold ? eSoundID::Soundeffect_count_gold_01 : eSoundID::Soundeffect_count_gems_01, Vec3{});
}

void Uniform_BaseUI::OnClick_Equip() {
    if (std::exchange(m_equipping, true)) return;
    Tcp::Session::Game::UserUniformChange request;
    const int id = request.uniform_idn = mSelectUniformInfo->UniformIDN;
    ServerInfo::C2S_SendSession(request, {.apply = [id](const auto&) { Model<UserInfo>().Data().UseUniformIDN = id; },
                                          .owner = this,
                                          .show = [this, id](const auto&) { OnEquip.Raise(id); },
                                          .end = [this] { m_equipping = false; }});
}

DESCRIBE(Uniform_BaseUI)
