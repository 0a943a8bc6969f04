/*
 * Edits a draft of a club, mClubInfo, and sends it either to found a club or to change the joined
 * one. Show fills the draft and the widgets; the pickers and step buttons change the draft and
 * redraw it with ShowValues, while name and description stay in their inputs until the player
 * sends. OnClick_Create and OnClick_Save then read the inputs, and the popup's answer tells
 * whether anything was founded or changed. What an acknowledgement does to the player's data is
 * kept apart from what it does to the popup.
 */
#include "Script/UI/Club/PopupClubCreateAndSet.h"

#include "Script/ClientGameData/Goods.h"
#include "Script/Data/Tables/ClubTables.h"
#include "Script/Data/Tables/SocialTables.h"
#include "Script/Data/Texts/KXUtil_Text.h"
#include "Script/Network/Messages/Clubs.h"
#include "Script/Platform/Analytics/Analytics.h"
#include "Script/Records/GameConfig.h"
#include "Script/UI/Club/ClubAccess.h"
#include "Script/UI/Club/ClubRules.h"
#include "Script/UI/Club/PopupClubLocation.h"
#include "Script/UI/Club/PopupClubLogo.h"
#include "Script/UI/Widgets/OptionalParts.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/StateLooks.h"

using namespace ClubUI;
using namespace PacketData;
namespace Game = Tcp::Session::Game;
using Platform::Analytics;

namespace {

// The five values that can be changed, of a club or of the request that changes them.
template<class T> auto SettingsOf(T& club) {
    // The tuple holds references, so it serves both to compare two sets of settings and to assign
    // one to the other. The name is not among them, as it stays fixed after founding.
    return std::tie(club.desc, club.location, club.logo, club.required_elo, club.type);
}

void ApplyFounding(const Game::ClubCreateAck& answer) {
    // A cooldown other than 0 means that no club was founded, so neither gold nor membership may
    // change.
    if (answer.create_cooldown != 0) return;
    const int cost = GameConfig::ClubCreateCost();
    Model<ClientGameData::Goods>().AddGoodsData(eGoodsType::GOLD, -cost, true);
    Relations().JoinClub(answer.club_idx, true);
    if (cost > 0) Analytics::CustomEvent("sinked_gold", "create_club", cost);
}

}  // namespace

void PopupClubCreateAndSet::OnCreate() {
    BaseUI::OnCreate();
    m_InputClubName->limit = ClubRules::LongestName;
    // Added here and not in Show, which would add them once more at each opening.
    m_ButtonPlusRequireTrophy->onState.Add(Call<&PopupClubCreateAndSet::OnChangeEvent_PlusRequireTrophy>(this));
    m_ButtonMinusRequireTrophy->onState.Add(Call<&PopupClubCreateAndSet::OnChangeEvent_MinusRequireTrophy>(this));
}

Answer<bool> PopupClubCreateAndSet::Show(eType type) {
    m_Type = type;
    Object().Get<StateLooks>()->Set(NameOf(type));
    InitClanInfo(type);
    return NewAnswer();
}

void PopupClubCreateAndSet::InitClanInfo(eType type) {
    // A copy, so that edits leave the joined club alone until a save is acknowledged. For Setting
    // the player must be in a club, as m_ClubInfo is dereferenced here.
    mClubInfo = type == eType::Setting ? pd_ClubInfo(*Joined().m_ClubInfo) : pd_ClubInfo();
    // ShowValues looks the logo up in the table and uses the row unchecked, so the draft needs a
    // real logo from the start.
    if (mClubInfo.logo == eClubLogo::None) mClubInfo.logo = eClubLogo::BEAR;
    m_LabelTitle->SetText(
        Extensions::Get(type == eType::Setting ? eString::Club_Setting_Main : eString::Club_Create_Main));
    m_LabelFixClubName->SetText(mClubInfo.name);
    m_InputClubName->Set("");
    m_InputClubDescription->Set(mClubInfo.desc);
    const int cost = GameConfig::ClubCreateCost();
    m_LabelCreatePrice->SetText(cost != 0 ? KXUtil::GetThousandCommaText(int64_t{cost})
                                          : Extensions::Get(eString::Club_Create_Info_Free_BT));
    // The name input has just been emptied, so this turns the create button off until something is
    // typed.
    OnChange_Name();
    ShowValues();
}

void PopupClubCreateAndSet::ShowValues() {
    m_LabelLocation->SetText(LocationName(mClubInfo.location));
    m_LabelPublicType->SetText(Extensions::GetClubInvateString(mClubInfo.type));
    Write(m_LabelRequireTrophies, mClubInfo.required_elo);
    m_SpriteLogo->sprite = TableOf<ClubLogoTable>().Get(mClubInfo.logo)->ResourceName;
    m_GoAlramLogo->SetActive(m_Type == eType::Setting && !ClientGameData::ClubGroup::UnseenLogos().empty());
}

// ---- editing

void PopupClubCreateAndSet::OnChange_Name() { m_ButtonCreate->SetEnabled(!m_InputClubName->Value().empty()); }

// Forbidden words in a description are covered, whereas a name that has them is refused by
// CheckName. A description that needs no cover leaves the input untouched and reports nothing.
void PopupClubCreateAndSet::OnSubmit_Description() {
    const std::string covered = TableOf<NotAllowWordTable>().ReplaceNotAllow(m_InputClubDescription->Value(), 'X');
    if (covered == m_InputClubDescription->Value()) return;
    m_InputClubDescription->Set(covered);
    Analytics::CustomEvent("moderation", "club_description_moderated");
}

Routine<> PopupClubCreateAndSet::PickLogo() {
    const eClubLogo picked = co_await KXUIManager::Instance()->OpenUI<PopupClubLogo>()->Show(mClubInfo.logo);
    if (picked != eClubLogo::None) mClubInfo.logo = picked;
    // Needed even when nothing was picked: opening the logo picker forgets the unseen logos, so
    // the mark beside the logo has to go out.
    ShowValues();
}

Routine<> PopupClubCreateAndSet::PickLocation() {
    auto* picker = KXUIManager::Instance()->OpenUI<PopupClubLocation>();
    // A club needs a definite region, so the entry for every region is left out. Closing the
    // picker without a choice keeps the present one.
    if (const auto picked = co_await picker->Show(mClubInfo.location, PopupClubLocation::Any::LeftOut))
        mClubInfo.location = *picked;
    ShowValues();
}

void PopupClubCreateAndSet::OnClick_PublicType(int direction) {
    mClubInfo.type = ClubRules::StepClubType(mClubInfo.type, direction);
    ShowValues();
}

void PopupClubCreateAndSet::OnClick_Elo(int direction) {
    mClubInfo.required_elo = ClubRules::StepRequiredTrophies(mClubInfo.required_elo, direction);
    ShowValues();
}

void PopupClubCreateAndSet::RestartRepeat(ButtonState state, int direction) {
    // Whatever the new state is, the old repetition ends first, so two can't run at once. Anything
    // but Pressed leaves it stopped.
    ChangeRequireTrophy.Stop();
    if (state == ButtonState::Pressed) ChangeRequireTrophy = Start(Repeat(direction));
}

Routine<> PopupClubCreateAndSet::Repeat(int direction) {
    constexpr double StartDelay = 0.5, RepeatDelay = 0.1;  // seconds
    // A button held for 0.75 seconds steps at about 0.5, 0.6 and 0.7, so three times. The loop has
    // no end of its own; RestartRepeat stops it.
    co_await Seconds(StartDelay);
    for (;;) {
        OnClick_Elo(direction);
        co_await Seconds(RepeatDelay);
    }
}

// ---- sending

bool PopupClubCreateAndSet::CheckName(const std::string& name) const {
    // The rules for the name's form come before the word list, and each failure shows its own
    // toast.
    if (const eString fault = ClubRules::FaultOfName(name); fault != eString::None) {
        ShowToast(fault);
        return false;
    }
    if (TableOf<NotAllowWordTable>().CheckAllow(name)) return true;
    ShowToast(Network::PacketErrorCode::ClubTextNotAllow);
    Analytics::CustomEvent("moderation", "club_creation_block");
    return false;
}

void PopupClubCreateAndSet::OnClick_Create() {
    ServerInfo& session = *ServerInfo::Instance();
    // The check itself stays silent, so that the form can be finished before the popup about the
    // missing gold opens.
    if (!session.Check_EnoughMoney(eGoodsType::GOLD, GameConfig::ClubCreateCost(), ServerInfo::OnLack::Nothing)) {
        Finish(false);
        return session.Popup_EnoughMoney(eGoodsType::GOLD);
    }
    if (!CheckName(m_InputClubName->Value())) return;
    mClubInfo.name = m_InputClubName->Value();
    mClubInfo.desc = m_InputClubDescription->Value();
    Game::ClubCreate request;
    request.club_info = std::make_shared<pd_ClubInfo>(mClubInfo);
    const auto show = [this](const Game::ClubCreateAck& answer) {
        // The server may refuse because of a cooldown; the form then closes with false, after a
        // toast that tells why.
        if (answer.create_cooldown != 0) ShowToast(eString::Club_Create_Notice_Disbanding);
        Finish(answer.create_cooldown == 0);
    };
    SendOnce(request, {.apply = ApplyFounding, .owner = this, .show = show});
}

void PopupClubCreateAndSet::OnClick_Save() {
    mClubInfo.desc = m_InputClubDescription->Value();
    const auto club = Joined().m_ClubInfo;
    // Without a change there is nothing to send, and the answer is false, as for a form that
    // changed nothing.
    if (SettingsOf(mClubInfo) == SettingsOf(*club)) return Finish(false);
    Game::ClubSettings request;
    request.club_idx = club->club_idx;
    SettingsOf(request) = SettingsOf(mClubInfo);
    // The club gets the values that were sent, held by copy, so later edits of the draft can't
    // slip in. This step uses nothing of the popup; closing it is left to `show`.
    SendOnce(request, {.apply = [club, request](const auto&) { SettingsOf(*club) = SettingsOf(request); },
                       .owner = this,
                       .show = [this](const auto&) { Finish(true); }});
}

DESCRIBE(PopupClubCreateAndSet)
