/*
 * Connects clips of the top bar to the player's clicks. Each entry's processTopBar looks for its
 * own clip in the container and returns early if the art has none, so every other method has to
 * cope with a button that was never attached. After that, clicks arrive in onClicked or, for
 * entries that inherit TopBarEntry, in handleClick once the pre-click task is done. Most of the
 * work is passed on to popups, signals and shared managers. What an entry registers or loads while
 * it is being connected has to be given back in destroy, because the bar can be rebuilt with new
 * art.
 */
#include "ui/topbar/TopBarButtons.h"

#include "GameSignals.h"
#include "OrvantaCommons.h"
#include "common/gui/GuiUtils.h"
#include "common/gui/LongTouchHelper.h"
#include "common/gui/SmartButton.h"
#include "common/gui/dev/DebugMessagePopup.h"
#include "common/tasks/TaskRace.h"
#include "common/tasks/TaskSequence.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/DestroyUtils.h"
#include "data/dynamiccontent/ApplicationPopupDynamicAsset.h"
#include "data/dynamiccontent/DynamicAssetDecorator.h"
#include "data/dynamiccontent/DynamicAssetType.h"
#include "gpu/RaraPakAvailabilityTask.h"
#include "platform/log/Log.h"
#include "pm/DynamicAssetsPm.h"
#include "pm/UserPm.h"
#include "pm/vip/VipLevelPm.h"
#include "services/facebook/FacebookService.h"
#include "starpak/definition/starscript/SharedMap.h"
#include "ui/application/ApplicationGameView.h"
#include "ui/application/ApplicationPm.h"
#include "ui/application/LobbyIdleAnimationManager.h"
#include "ui/application/imageCache/RaraClipsImageCache.h"
#include "ui/application/sounds/LobbySoundPlayer.h"
#include "ui/dynamiccontent/ApplicationPopupHelper.h"
#include "ui/lobby/BackToLobbyHelper.h"
#include "ui/lobby/LobbyType.h"
#include "ui/lobby/SelvinaLobbyManager.h"
#include "ui/shop/ShopOpenerHelper.h"
#include "ui/topbar/ITopBarView.h"
#include "ui/vip/VipBoostPanel.h"
#include "ui/vip/VipPopups.h"

// The constinit keyword makes the compiler insist on constant initialization, so the logger is
// ready before any dynamic initializer runs.
static constinit Log logger(BackToLobbyButton::record);

void AnimatedTopBarEntry::joinIdleAnimations()
{
    // Without a manager the entry simply stays still. destroy makes the matching removePlayer
    // call, which keeps the manager from calling an entry that is gone.
    if (auto manager = LobbyIdleAnimationManager::instance)
        manager->addPlayer(this);
}

bool AnimatedTopBarEntry::playIdleAnimation()
{
    // An entry joins the manager independently of its button: ShopButton joins before its art has
    // loaded. Until attach has succeeded, button() is null and the answer is false.
    return button() && LobbyIdleAnimationManager::playDefaultIdleAnimation(button()->raraClip());
}

void AnimatedTopBarEntry::destroy()
{
    if (auto manager = LobbyIdleAnimationManager::instance)
        manager->removePlayer(this);
    TopBarEntry::destroy();
}

// ---- Back to the lobby ----

void BackToLobbyButton::processTopBar(Ref<RaraClip> container)
{
    if (!attach(container, "backToLobbyButton"))
        return;
    // The long touch asks for the cache to be deleted on room exit before it starts the way back,
    // since that exit is what the request waits for.
    onTestersLongTouch([] {
        OrvantaCommons::requestDeleteCacheOnRoomExit();
        BackToLobbyHelper::goBackWithDefaultTask();
    });
}

Ref<RaraClip> BackToLobbyButton::backToLobbyHintMc() const
{
    return button() ? button()->raraClip()->fishRaraClip("backToLobbyHint") : nullptr;
}

void BackToLobbyButton::onClicked()
{
    // Works in two passes. The first only asks whether each popup may be closed, the second closes
    // them. With one loop, a popup that refuses could leave the earlier ones closed although the
    // player stays where they are.
    auto popups = BaseMessagePopup::getOpenedModalWindows();
    for (auto popup : popups) {
        auto clip = popup->getPopupRaraClip();
        // A popup refuses only if its clip sets the property to false. One without a clip, or
        // without the property, counts as willing because the default is true.
        if (clip && !clip->getClientProperty("allow_close_on_back_to_lobby", true).toBoolean()) {
            logger.debug("Not returning to the lobby, because {0} doesn't allow it", clip->getFullyQualifiedName());
            return;
        }
    }
    for (auto popup : popups)
        popup->popupCloseRequest();

    // When the lobby is already on screen there is no room to leave, so the click switches to the
    // Slots page instead.
    if (ApplicationGameView::isLobbyShown())
        SelvinaLobbyManager::instance->gotoToLobby(LobbyType::Slots, true);
    else
        BackToLobbyHelper::goBackWithDefaultTask();
}

// ---- Shop ----

void ShopButton::processTopBar(Ref<RaraClip> container)
{
    // _view holds the clip that configure will attach: the bar's own art at first, and the
    // server's art once showServersArt has swapped it in.
    _view = container->fishRaraClip("shopButtonView");
    if (!_view)
        return;
    joinIdleAnimations();
    _asset = DynamicAssetsPm::instance->getDynamicAsset(DynamicAssetType::ShopButton);
    // With nothing to download, the button is attached at once. Otherwise it can't be clicked
    // until the sequence ends, in success or in failure, as both signals lead to configure.
    if (!_asset || !_asset->url)
        return configure();

    auto steps = make<TaskSequence>();
    // Kept so that destroy can cancel a download that is still running.
    _loading = steps;
    steps->appendTask(RaraPakAvailabilityTask::getTaskRace(_asset->pakNames(), AvailabilityLevel::GPU));
    steps->appendMethod({this, &ShopButton::showServersArt});
    // If the server's art can't be loaded, the button in the top bar's own art is used.
    steps->getErrorSignal()->addOnce(this, &ShopButton::configure);
    steps->getCompleteSignal()->addOnce(this, &ShopButton::configure);
    steps->execute();
}

void ShopButton::showServersArt()
{
    // A package without the clip isn't treated as a failed step. The sequence still completes, and
    // configure then attaches the art that _view already holds.
    if (!_asset->hasRaraClip("ShopButton"))
        return logger.error("The package {0} has no ShopButton", _asset->url);
    auto art = _asset->createRaraClip("ShopButton");
    // std::exchange hands over the old clip as the one to be replaced and stores the new one in
    // _view in the same step, so configure finds the server's art there.
    GuiUtils::replaceContentSmartly(std::exchange(_view, art), art);
    DynamicAssetDecorator::fromClip(art)->purchaseSession()->logPlayerSaw(ApplicationAssetActivityType::UserSaw);
}

void ShopButton::configure()
{
    // The sequence has ended, so destroy must not try to cancel it later.
    _loading = nullptr;
    if (attach(_view, "shopButton"))
        onTestersLongTouch({this, &ShopButton::onLongTouch});
}

void ShopButton::onLongTouch()
{
    // If notifyAspect returns true, the click or touch counts as handled and the default action is
    // skipped. handleClick follows the same rule, and then plays no sound either.
    if (notifyAspect<"ShopButton.onLongTouch">(this))
        return;
    ApplicationPopupHelper::getPopupDisplaySequence(ApplicationPopupEvent::LoginToApplication)->execute();
}

void ShopButton::handleClick()
{
    if (notifyAspect<"ShopButton.onBuyButtonClicked">(this))
        return;
    LobbySoundPlayer::instance()->playSound(LobbySoundRole::LobbyButtonClick);
    ShopOpenerHelper::create()->openShop();
}

void ShopButton::destroy()
{
    AnimatedTopBarEntry::destroy();
    // A download that outlived the button would call showServersArt after _asset has been set to
    // null below, so it is cancelled first.
    if (auto loading = std::exchange(_loading, nullptr))
        loading->cancel();
    _asset = nullptr;
    _view = nullptr;
}

// ---- Sale ----

void SalePopupButton::processTopBar(Ref<RaraClip> container)
{
    if (!attach(container, "salePopupButton"))
        return;
    playSoundOnHover();
    joinIdleAnimations();
}

void SalePopupButton::handleClick()
{
    DynamicAssetsPm::instance->showDynamicAssetPopupIfExists(DynamicAssetType::SalePopup);
}

// ---- The player's profile ----

void PlayerProfileButton::processTopBar(Ref<RaraClip> container)
{
    if (!attach(container, "playerProfileButton"))
        return;
    // Made only after attach has succeeded, so clickedSignal() returns null for art without this
    // button.
    _clickedSignal = make<Signal<>>();
    playSoundOnHover();
    onTestersLongTouch([] { DebugMessagePopup::showBigPopup("TEST"); });
    _pictureHolder = button()->raraClip()->fishRaraClip("profileImage");
    loadPicture();
    // The picture is loaded once now and again whenever the connection state changes, because the
    // user's imageUrl may differ by then.
    if (auto service = FacebookService::instance)
        service->connectionStateChangedSignal()->add(this, &PlayerProfileButton::loadPicture);
}

void PlayerProfileButton::loadPicture()
{
    // The cache belongs to the top bar, which must therefore be registered with TopBarViewHelper
    // before its buttons are connected. If it isn't, no picture is loaded.
    if (auto topBar = TopBarViewHelper::getInstance())
        topBar->profilePicturesCache()->setOrLoad(_pictureHolder, UserPm::instance->user->imageUrl);
}

void PlayerProfileButton::handleClick()
{
    // Listeners hear of the click before the popup is asked for.
    _clickedSignal->dispatch();
    SharedMap::invoke("PlayerProfilePopup.Show", arrayOf(UserPm::instance->user->id, -1));
}

void PlayerProfileButton::destroy()
{
    // Emptying the field first means that a second destroy has nothing to unload. The holder is
    // also null if the art had no button or no profileImage.
    auto holder = std::exchange(_pictureHolder, nullptr);
    if (auto topBar = TopBarViewHelper::getInstance(); topBar && holder)
        topBar->profilePicturesCache()->unloadImageHolder(holder);
    TopBarEntry::destroy();
}

// ---- VIP ----

void VipPopupButton::processTopBar(Ref<RaraClip> container)
{
    if (!attach(container, "vipLevelButton"))
        return;
    if (ApplicationPm::isDevModeOrTestPlayer())
        _longTouch = LongTouchHelper::install(displayObject(), &toggleStatistics);
    // The signal reports only later changes, so the current level is shown by calling updateBadge
    // directly.
    GameSignals::instance->vipLevelChanged->add(this, &VipPopupButton::updateBadge);
    updateBadge();
    if (auto boost = button()->raraClip()->fishRaraClip("vipBoost")) {
        _boostPanel = make<VipBoostPanel>(boost);
        _boostPanel->init();
    }
    notifyAspect<"VipPopupButton.processTopBar">(this, container);
}

void VipPopupButton::updateBadge()
{
    auto badge = button()->raraClip()->fishRaraClip("logoBadge");
    // The frame label is built from the level's programName: a level called "Gold" would lead to
    // "#Gold". Without a level, or without a frame of that name, the badge stays on the frame it
    // has.
    if (auto level = VipLevelPm::instance->getUserCurrentVipLevel(); badge && level)
        badge->gotoAndStopIfExists("#" + level->programName);
}

void VipPopupButton::onClicked()
{
    // On the way back to the lobby, this button takes the place of the one that the player has just tapped. A second
    // tap there isn't meant for the VIP popup.
    if (ApplicationGameView::currentView() == ApplicationGameView::BackToLobby)
        return;
    // A player without a VIP level gets no popup, and the click has no effect.
    if (VipLevelPm::instance->getUserCurrentVipLevel())
        make<VipLevelPopup>()->show();
}

void VipPopupButton::destroy()
{
    _boostPanel = DestroyUtils::destroy(_boostPanel);
    _longTouch = DestroyUtils::destroy(_longTouch);
    TopBarButton::destroy();
}

// ---- Pay table ----

void PayTableButton::processTopBar(Ref<RaraClip> container)
{
    // This is a plain display object rather than an attached button, so the click listener is
    // added by hand and destroy has to remove it.
    _component = container->fish("payTable");
    if (_component)
        _component->addEventListener("click", {this, &PayTableButton::onClicked});
}

void PayTableButton::onClicked() { GameSignals::instance->showPayTableRequest->dispatch(); }

void PayTableButton::destroy()
{
    // The listener is described by the same object and method as in processTopBar, which is how it
    // is found again. A second call finds _component null and does nothing.
    if (auto component = std::exchange(_component, nullptr))
        component->removeEventListener("click", {this, &PayTableButton::onClicked});
}
