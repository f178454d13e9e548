/*
 * Finds the lobby panel's buttons by clip name, gives them sound, idle animation and a click
 * handler, and carries out what a click asks for. The base class does the shared work: init looks
 * up the clip, may swap in scheduled art and passes it to attach, and a click plays its sound and
 * then calls the subclass's act. Without a clip, attach is never reached and the button stays
 * null, which the setters and destroy tolerate. Scheduled buttons have an init of their own but
 * meet the others again in attach.
 */
#include "ui/lobby/controlpanel/LobbyControlPanelButtons.h"

#include "GameSignals.h"
#include "common/gui/ContainerUtils.h"
#include "common/gui/GuiUtils.h"
#include "common/gui/SmartButton.h"
#include "common/utils/DestroyUtils.h"
#include "common/utils/ListSearch.h"
#include "data/dynamiccontent/DynamicAssetKinds.h"
#include "data/dynamiccontent/DynamicAssetType.h"
#include "data/rewardclub/RewardClubData.h"
#include "gameBase/popups/DynamicAssetPopup.h"
#include "platform/display/OnStage.h"
#include "pm/DynamicAssetsPm.h"
#include "pm/LotteryPm.h"
#include "pm/RewardClubPm.h"
#include "services/lobby/SelvinaLobbyManagerService.h"
#include "starpak/definition/starscript/SharedMap.h"
#include "starpak/ui/RaraClip.h"
#include "ui/GameTimer.h"
#include "ui/application/LobbyIdleAnimationManager.h"
#include "ui/application/layout/FloatingPanel.h"
#include "ui/application/sounds/LobbySoundPlayer.h"
#include "ui/inbox/PlayerInboxPopup.h"
#include "ui/rewardclub/RewardClubPerkPopup.h"
#include "ui/shop/ShopOpenerHelper.h"
#include "ui/tournaments/TournamentsHistoryPopup.h"

// Returns null if the content isn't loaded or has no button.
static Ref<RaraClip> createScheduledButton(const Ref<DynamicAsset>& asset)
{
    Ref<RaraClip> button;
    // Faulty content must not cost the player the other buttons.
    if (asset && asset->raraPak() && asset->hasRaraClip("Button"))
        turn([&] { button = asset->createRaraClip("Button"); });
    // Still null if creating the clip failed, so init keeps the panel's own button and a scheduled
    // button hides its holder.
    return button;
}

static void showClubs() { SharedMap::invoke("Clubs.ClubGroupPopup.Show"); }

// ---- All buttons ----

LobbyControlPanelButton::LobbyControlPanelButton(Text instanceName, Ref<DynamicAssetType> scheduledArt)
    : _instanceName(instanceName), _scheduledArt(scheduledArt)
{
}

void LobbyControlPanelButton::init(Ref<RaraClip> panel)
{
    auto clip = panel->fishRaraClip(_instanceName);
    if (!clip)
        return;
    if (_scheduledArt)
        if (auto scheduled = createScheduledButton(DynamicAssetsPm::instance->getDynamicAsset(_scheduledArt))) {
            // Takes over the name, so that a lookup by it finds the new clip.
            scheduled->setName(_instanceName);
            // The exchange hands over the old clip to be replaced and leaves the new one in clip
            // for attach.
            GuiUtils::replaceContentSmartly(std::exchange(clip, scheduled), scheduled);
        }
    attach(clip);
}

void LobbyControlPanelButton::attach(Ref<RaraClip> clip)
{
    _component = clip;
    _button = SmartButton::fromClip(clip);
    _button->clicked()->add(this, &LobbyControlPanelButton::onClicked);
    _button->mouseOver()->add([] { LobbySoundPlayer::instance()->playSound(LobbySoundRole::LobbyButtonOver); });
    LobbyIdleAnimationManager::fishAndInitIdleAnimation(clip);
    // From here on the manager may call playIdleAnimation, until destroy takes this button off its
    // list.
    LobbyIdleAnimationManager::instance->addPlayer(Ref(this));
}

void LobbyControlPanelButton::onClicked()
{
    // The default sound is only for buttons without their own, or two would play at once.
    if (!_button->clickSound())
        LobbySoundPlayer::instance()->playSound(LobbySoundRole::LobbyButtonClick);
    act();
}

void LobbyControlPanelButton::setVisible(bool visible)
{
    if (_component)
        _component->setVisible(visible);
}

void LobbyControlPanelButton::setEnabled(bool enabled)
{
    if (!_button)
        return;
    _button->setEnabled(enabled);
    // Restores what setResponsive last asked for, in case enabling the button changed it.
    _button->setResponsive(_isResponsive);
}

void LobbyControlPanelButton::setResponsive(bool responsive)
{
    // Kept even without a button, so that setEnabled can apply it once there is one.
    _isResponsive = responsive;
    if (!_button)
        return;
    _button->setResponsive(responsive);
    // A button that stops reacting under the pointer would otherwise stay drawn as hovered or
    // pressed.
    _button->setButtonState(ButtonState::Up);
}

// Needs no null checks, since only attached buttons are registered with the manager and destroy
// removes them before it clears the fields.
bool LobbyControlPanelButton::playIdleAnimation()
{
    return _component->visible() && _button->enabled()
        && LobbyIdleAnimationManager::playDefaultIdleAnimation(_component);
}

void LobbyControlPanelButton::destroy()
{
    // Only attached buttons were added, so _button tells whether there is something to remove.
    if (auto animations = LobbyIdleAnimationManager::instance; animations && _button)
        animations->removePlayer(Ref(this));
    _button = DestroyUtils::destroy(_button);
    _component = nullptr;
}

// ---- Buttons that open a page of the lobby ----

LobbyPageButton::LobbyPageButton(Text instanceName, Ref<LobbyType> lobbyType, Ref<DynamicAssetType> scheduledArt)
    : LobbyControlPanelButton(instanceName, scheduledArt), _lobbyType(lobbyType)
{
}

void LobbyPageButton::act() { SelvinaLobbyManagerService::instance()->gotoToLobby(_lobbyType, true); }

VipLobbyButton::VipLobbyButton() : LobbyPageButton("vipLobbyButton", LobbyType::VIP, DynamicAssetType::LobbyVipButton)
{
}

CasinoLobbyButton::CasinoLobbyButton()
    : LobbyPageButton("casinoLobbyButton", LobbyType::Casino, DynamicAssetType::LobbyCasinoButton)
{
}

PersonalLobbyButton::PersonalLobbyButton() : LobbyPageButton("personalLobbyButton", LobbyType::Personal) {}

TournamentsButton::TournamentsButton() : LobbyPageButton("tournamentsButton", LobbyType::Tournaments) {}

ControlPanelBackToLobbyButton::ControlPanelBackToLobbyButton(Text instanceName)
    : LobbyPageButton(instanceName, LobbyType::Slots)
{
}

// ---- Buttons that open a popup ----

SendGiftsButton2::SendGiftsButton2() : LobbyControlPanelButton("sendGiftsButton") {}
void SendGiftsButton2::act() { make<PlayerInboxPopup>(true)->show(); }

TournamentsHistoryButton::TournamentsHistoryButton() : LobbyControlPanelButton("tournamentsHistoryButton") {}
void TournamentsHistoryButton::act() { make<TournamentsHistoryPopup>()->show(); }

void TournamentsHistoryButton::init(Ref<RaraClip> panel)
{
    LobbyControlPanelButton::init(panel);
    if (auto floating = panel->fishRaraClip("tournamentsHistoryPanel"))
        _floatingPanel = FloatingPanel::decorateComponent(floating, FloatingPanelType::right, false);
}

void TournamentsHistoryButton::doLayout()
{
    if (_floatingPanel)
        _floatingPanel->doLayout();
}

void TournamentsHistoryButton::destroy()
{
    _floatingPanel = DestroyUtils::destroy(_floatingPanel);
    LobbyControlPanelButton::destroy();
}

ClubLobbyButton::ClubLobbyButton() : LobbyControlPanelButton("clubLobbyButton") {}
void ClubLobbyButton::act() { showClubs(); }

LotteryLobbyButton::LotteryLobbyButton() : LobbyControlPanelButton("lotteryLobbyButton") {}
void LotteryLobbyButton::act() { LotteryPm::instance->showMainPopup(); }

void LotteryLobbyButton::init(Ref<RaraClip> panel)
{
    LobbyControlPanelButton::init(panel);
    if (!component())
        return;
    // The model doesn't report new games.
    listenOnStage(component(), GameTimer::instance()->lobby(), {this, &LotteryLobbyButton::updateEnabled});
    updateEnabled();
}

void LotteryLobbyButton::updateEnabled()
{
    bool hasLottery = bool(LotteryPm::instance->findGameToShow());
    // Acts on changes only. The field starts as true, so a first result of false disables the
    // button, a second false does nothing, and a later true enables it again.
    if (std::exchange(_hasLottery, hasLottery) != hasLottery)
        setEnabled(hasLottery);
}

RewardClubLobbyButton::RewardClubLobbyButton(Ref<LotteryLobbyButton> lotteryButton)
    : LobbyControlPanelButton("rewardClubLobbyButton"), _lotteryButton(lotteryButton)
{
}

void RewardClubLobbyButton::setVisible(bool visible)
{
    bool isMember = RewardClubPm::instance->hasActiveRewardClubs();
    LobbyControlPanelButton::setVisible(visible && isMember);
    // Removing the clip, unlike hiding it, outlasts the control panel's later calls of setVisible
    // on the lottery button.
    if (isMember && component() && component()->getClientProperty("replacesLotteryButton", false).toBoolean())
        GuiUtils::removeFromParent(_lotteryButton->view());
}

void RewardClubLobbyButton::act()
{
    auto clubs = RewardClubPm::instance->rewardClubDatas();
    // Prefers a club with coins: with 0, 50 and 20 coins it opens the second, with none anywhere
    // the first.
    auto club = firstIn(clubs, [](const RewardClubData& each) { return each.coins > 0; });
    make<RewardClubPerkPopup>(club ? club : clubs->first())->show();
}

SaleLobbyButton::SaleLobbyButton() : LobbyControlPanelButton("saleLobbyButton", DynamicAssetType::LobbySaleButton) {}

void SaleLobbyButton::act()
{
    if (!DynamicAssetsPm::instance->showDynamicAssetPopupIfExists(DynamicAssetType::SalePopup))
        ShopOpenerHelper::create()->openShop();
}

// ---- Buttons that the server has scheduled ----

LobbyControlPanelButtonView::LobbyControlPanelButtonView(int index)
    : LobbyControlPanelButton(Text("controlPanelButton") + index), _index(index)
{
}

void LobbyControlPanelButtonView::init(Ref<RaraClip> panel)
{
    auto holder = panel->fishRaraClip(_instanceName);
    if (!holder)
        return;
    auto assets = DynamicAssetsPm::instance->getDynamicAssets(DynamicAssetType::LobbyControlPanelButton);
    // An index past the end leaves the asset null, which hides the holder: with 3 scheduled
    // buttons, indexes 0 to 2 can be filled and 3 and up stay hidden.
    if (_index < assets->size())
        _asset = as<LobbyControlPanelButtonDynamicAsset>(assets[_index]);
    auto clip = createScheduledButton(_asset);
    holder->setVisible(bool(clip));
    // Past this point the asset is known to be set, since there is no clip without one. The same
    // holds in act, which only an attached button can reach.
    if (!clip)
        return;
    clip->setName("controlPanelButton_" + _asset->buttonType);
    if (_asset->hint)
        ContainerUtils::updateSmartTextField(clip, "hintLabel", _asset->hint);
    GuiUtils::removeAllAndSet(holder, clip);
    attach(clip);
}

void LobbyControlPanelButtonView::act()
{
    // Case is ignored here and in the page names. Pages are tried first, so a page named like one
    // of the types below would win.
    Text type = Text(_asset->buttonType.orEmpty()).toUpper();
    for (auto page : constantsOf<LobbyType>())
        if (page->name().toUpper() == type)
            return SelvinaLobbyManagerService::instance()->gotoToLobby(page, true);
    if (type == "PRIZE_QUEST")
        return GameSignals::instance->prizeQuestButtonClicked->dispatch(_asset->prizeQuestId);
    if (type == "CLUB")
        return showClubs();
    // The fallback does nothing if the asset lists no popup or its first one isn't found.
    if (_asset->popupIds && !_asset->popupIds->isEmpty())
        if (auto popup = DynamicAssetsPm::instance->getDynamicAssetById(_asset->popupIds->first()))
            make<DynamicAssetPopup>(popup)->show();
}
