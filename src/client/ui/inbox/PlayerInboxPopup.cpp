/*
 * Loads the inbox's packages and the friends, then builds a popup with two tabs and opens the one
 * asked for. showImpl() starts the loading, init() builds the clips once it has completed, and
 * beforeShowPopup() picks the tab. The static _openPopup is set from popupShown() until
 * popupHidden(), which lets closePlayerInboxPopup() and late claims find the inbox.
 */
#include "ui/inbox/PlayerInboxPopup.h"

#include "GameSignals.h"
#include "common/gui/GuiUtils.h"
#include "common/tasks/TaskRace.h"
#include "common/tasks/TaskSequence.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/DestroyUtils.h"
#include "gpu/RaraPakAvailabilityTask.h"
#include "pm/PlayerFriendsPm.h"
#include "ui/application/BrandHelper.h"
#include "ui/inbox/InboxPopupTab.h"
#include "ui/inbox/InviteFriendsPopup.h"
#include "ui/inbox/SendGiftsTab.h"

static constexpr const char* kPackage = "gpu/${brand_or_core}/application/inbox-popup-${landscape_or_portrait}.starpak";

PlayerInboxPopup::PlayerInboxPopup(bool showSendGiftsTab) : _showSendGiftsTab(showSendGiftsTab)
{
    _closePopupOnBackButton = true;
}

Text PlayerInboxPopup::getPakUrl() { return BrandHelper::replaceVelocityStringsInUrl(kPackage); }

Ref<List<Text>> PlayerInboxPopup::getPakUrls()
{
    auto urls = InboxPopupTab::getMessagesPakUrls(BrandHelper::getAssetDefaultDesignOrientation(kPackage));
    // Goes first because showImpl() takes the first package off the list and loads it as a task of
    // its own.
    urls->insert(0, getPakUrl());
    return urls;
}

void PlayerInboxPopup::showImpl()
{
    auto loading = make<TaskRace>();
    auto urls = getPakUrls();
    loading->appendTask(make<RaraPakAvailabilityTask>(urls->shift(), AvailabilityLevel::GPU));
    for (Text url : urls) {
        loading->appendAsyncMethod({this, &PlayerInboxPopup::loadMessageArt}, {url});
        _additionalPakUrls->push(url);
    }
    loading->appendTask(PlayerFriendsPm::instance->getInitTask());
    initOnTaskCompleted(loading, {this, &PlayerInboxPopup::init}, true);
}

// Loads the art outside the popup's retry session. If it can't be loaded, the message uses the default art and the
// inbox still opens.
void PlayerInboxPopup::loadMessageArt(Ref<Signal<>> ended, Text url)
{
    auto steps = make<TaskSequence>(nullptr, ended);
    // A failed load must still end the sequence normally, as `ended` is what the race waits for.
    steps->setSkipsFailures(true);
    steps->appendTask(make<RaraPakAvailabilityTask>(url, AvailabilityLevel::GPU));
    steps->execute();
}

void PlayerInboxPopup::init()
{
    if (notifyAspect<"PlayerInboxPopup.init">(this))
        return;
    popup = GuiUtils::createClip("com.orvanta.inbox.PlayerInboxPopup");
    GuiUtils::putViewManager(popup, Ref(this));
    popup->fishSmartButton("closeButton", {this, [this] { closePopup(); }});
    _inboxTab = make<InboxPopupTab>(this);
    _sendGiftsTab = make<SendGiftsTab>(this, "com.orvanta.inbox.SendGiftsTab", nullptr,
        "com.orvanta.inbox.SendGiftListEntry", "com.orvanta.inbox.EmptySendGifts");
    _tabbedPane = make<TabbedPane2>(popup);
    // The order sets the indexes: the messages are tab 0 and the gifts tab 1, which
    // moveToSendGiftsTab() relies on.
    _tabbedPane->addTabContent(_inboxTab);
    _tabbedPane->addTabContent(_sendGiftsTab);
}

void PlayerInboxPopup::beforeShowPopup() { _showSendGiftsTab ? moveToSendGiftsTab() : _tabbedPane->moveToInitialTab(); }

void PlayerInboxPopup::moveToSendGiftsTab() { _tabbedPane->moveToTab(1); }

void PlayerInboxPopup::popupShown()
{
    _openPopup = this;
    GameSignals::instance->closeInboxPopup->add(&PlayerInboxPopup::closePlayerInboxPopup);
}

void PlayerInboxPopup::closePlayerInboxPopup()
{
    if (_openPopup)
        _openPopup->popupCloseRequest();
}

void PlayerInboxPopup::popupHidden()
{
    // If another inbox has been shown in the meantime, _openPopup and the listener belong to it
    // and must stay.
    if (_openPopup == this) {
        GameSignals::instance->closeInboxPopup->remove(&PlayerInboxPopup::closePlayerInboxPopup);
        _openPopup = nullptr;
    }
    _tabbedPane = DestroyUtils::destroy(_tabbedPane);
}
