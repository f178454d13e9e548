/*
 * Builds the rows of the inbox's list and runs the claims that their buttons start. The factory
 * picks an entry by the class of the message. The shared base constructor then chooses the clip
 * and fills the common labels, and each subclass adds its own labels and buttons. A typical claim
 * calls beginClaim(), which blocks the list, and sends a request through InboxPm. Failure leads to
 * endClaim(), while success also pays or opens what was won and in most entries refreshes the
 * list. Entries share the tab, whose list, loading message and giftsToReturn they change.
 */
#include "ui/inbox/InboxMessageEntries.h"

#include "GameClock.h"
#include "common/gui/ContainerUtils.h"
#include "common/gui/GuiUtils.h"
#include "common/gui/LongTouchHelper.h"
#include "common/gui/SmartButton.h"
#include "common/gui/tomahawk/CoinsLauncherHelper.h"
#include "common/tasks/TaskSequence.h"
#include "common/utils/ListSearch.h"
#include "common/utils/NumberFormatUtils.h"
#include "data/dynamiccontent/DynamicAsset.h"
#include "data/dynamiccontent/PurchaseSession.h"
#include "data/friends/FriendRequest.h"
#include "data/lobby/InboxMessage.h"
#include "data/stickerAlbum/StickerAlbum.h"
#include "pm/CoinLedger.h"
#include "pm/InboxPm.h"
#include "pm/InboxRequests.h"
#include "pm/LobbyPm.h"
#include "pm/StickerAlbumPm.h"
#include "pm/UserPm.h"
#include "pm/shop/ShopPm.h"
#include "rpc/CallFailure.h"
#include "rpc/dynamicObjects/DynamicValues.h"
#include "starpak/RaraPakLibrary.h"
#include "starpak/ui/RaraClip.h"
#include "ui/application/ApplicationPm.h"
#include "ui/application/imageCache/RaraClipsImageCache.h"
#include "ui/application/sounds/LobbySoundPlayer.h"
#include "ui/inbox/InboxPopupTab.h"
#include "ui/inbox/LuckyCardsGiftPopup.h"
#include "ui/inbox/PlayerInboxPopup.h"
#include "ui/minigame/MiniGameTaskFactory.h"
#include "ui/rooms/SharedRoomManager.h"
#include "ui/shop/ProductOfferView.h"
#include "ui/shop/ProductOffersViewHelper.h"

// A subclass without its own view() can still be created, and fails only when the list asks for
// its clip.
Ref<RaraClip> AbstractInboxMessageEntry::view() { throw Error("Abstract method: view of an inbox entry"); }

void AbstractInboxMessageEntry::setEnabled(bool) { throw Error("Abstract method: enabled of an inbox entry"); }

// ---- InboxMessageEntryFactory ----

void InboxMessageEntryFactory::registerInboxMessageEntry(Text modelFqdn, Text entryFqdn)
{
    if (!_entries)
        _entries = make<Map<Text, Text>>();
    _entries->set(modelFqdn, entryFqdn);
}

// Returns null until something has been registered, since the map is created by the first
// registration.
Text InboxMessageEntryFactory::getEntryFqdn(Text modelFqdn) { return _entries ? _entries->get(modelFqdn) : nullptr; }

// Gives the entry constructors one common signature, so that createBuiltInEntry() can try them in
// a loop. Returns null if the message is of another class.
template <class Message, class Entry>
static Ref<InboxMessageEntry> entryIf(const Ref<InboxPopupTab>& tab, const Ref<InboxMessage>& message)
{
    auto ofKind = as<Message>(message);
    return ofKind ? make<Entry>(tab, ofKind) : nullptr;
}

Ref<InboxMessageEntry> InboxMessageEntryFactory::createBuiltInEntry(Ref<InboxPopupTab> tab, Ref<InboxMessage> message)
{
    // The first match wins, so a message class that derives from another one in this list has to
    // stand before it.
    for (auto create :
        {entryIf<PlayerGiftInboxMessage, PlayerGiftInboxMessageEntry>,
            entryIf<FriendRequestInboxMessage, FriendRequestInboxMessageEntry>,
            entryIf<MiniGameInboxMessage, MiniGameInboxMessageEntry>,
            entryIf<RoomLoginInboxMessage, RoomLoginInboxMessageEntry>,
            entryIf<ProductOfferInboxMessage, ProductOfferInboxMessageEntry>,
            entryIf<CoinsInboxMessage, CoinsInboxMessageEntry>, entryIf<CRMUserInboxMessage, CRMUserInboxMessageEntry>})
        if (auto entry = create(tab, message))
            return entry;
    return nullptr;
}

// ---- BuiltInInboxMessageEntry ----

static Text ageOf(const InboxMessage& message)
{
    // The times are in milliseconds. 90 minutes give "1 h ago", and hours go on up to 47, so that
    // days start at "2 days ago". A date slightly in the future gives negative minutes and thus
    // "just now". A message without a date gets an empty label.
    double minutes = std::floor((GameClock::availableNow() - message.dateSent) / 60000);
    if (message.dateSent <= 0)
        return "";
    if (minutes < 1)
        return "just now";
    if (minutes < 60)
        return Text::of(minutes) + " min ago";
    return minutes < 48 * 60 ? Text::of(std::floor(minutes / 60)) + " h ago"
                             : Text::of(std::floor(minutes / 1440)) + " days ago";
}

BuiltInInboxMessageEntry::BuiltInInboxMessageEntry(Ref<InboxPopupTab> tab, Ref<InboxMessage> message, Text linkage)
    : _tab(tab)
{
    // The message's own package is used only if it is ready now and has the item. The choice isn't
    // repeated, so a package that arrives later doesn't change this entry.
    auto own = message->pakUrl ? RaraPakLibrary::getLibrary(message->pakUrl) : nullptr;
    _view = own && own->isInGpu() && own->containsLinkageItem("com.orvanta.inbox.MessageItem")
        ? message->createRaraClip()
        : GuiUtils::createClip(linkage);
    if (message->messageText)
        ContainerUtils::updateSmartTextField(_view, "messageLabel", message->messageText);
    ContainerUtils::updateSmartTextField(_view, "ageLabel", ageOf(*message));
    // The message also has to leave giftsToReturn, or a deleted gift would still wait there to be
    // returned.
    onClick("deleteButton", {this, [this, message] {
                                 InboxPm::instance->deleteMessageFromServer(message);
                                 _tab->giftsToReturn->remove(message);
                                 _tab->refreshListAfterClaim();
                             }});
}

// Remembers the button for setEnabled(). A button that is connected in another way stays active
// during a claim unless the subclass handles it, as ProductOfferInboxMessageEntry does.
Ref<SmartButton> BuiltInInboxMessageEntry::onClick(Text buttonName, Function<void()> action)
{
    auto button = _view->fishSmartButton(buttonName);
    if (button) {
        button->clicked()->add(action);
        _buttons.push_back(button);
    }
    return button;
}

void BuiltInInboxMessageEntry::setEnabled(bool enabled)
{
    for (auto& button : _buttons)
        button->setResponsive(enabled);
}

void BuiltInInboxMessageEntry::showSender(Text labelName, Text name, Text imageUrl)
{
    ContainerUtils::updateSmartTextField(_view, labelName, name);
    _tab->imageCache->setOrLoad(_view->fishRaraClip("profileImage"), imageUrl);
}

void BuiltInInboxMessageEntry::showCoins(double coins)
{
    ContainerUtils::updateSmartTextFieldWithSingleParam(_view, "coinsLabel", NumberFormatUtils::formatNumber(coins));
}

// Blocks the other entries too, so that the player can't start a second claim from the list. Each
// outcome of the request has to lead to endClaim() or to a refresh of the list, or the buttons
// stay disabled.
void BuiltInInboxMessageEntry::beginClaim()
{
    _tab->disableEntries();
    _tab->showLoadingMessage();
}

void BuiltInInboxMessageEntry::endClaim()
{
    _tab->hideLoadingMessage();
    _tab->enableEntries();
    // A list that was built during the claim doesn't contain the message, which may have to stay.
    if (!_view->stage())
        _tab->refreshListAfterClaim();
}

void BuiltInInboxMessageEntry::pay(double coins, Ref<BaseOrvixRPCObject> answer)
{
    auto button = _view->fish("claimButton");
    // Coins can fly only from a button that is on the stage, and only while the tab has a
    // component. In other cases, such as a closed inbox, the credit is shown at once, because no
    // flight will follow to show it.
    bool flies = coins > 0 && button && button->stage() && _tab->component();
    CoinLedger::credit(coins, answer, flies ? CoinLedger::Show::Later : CoinLedger::Show::AtOnce);
    if (!flies)
        return;
    // The row may be removed before the coins start to fly.
    auto source = GuiUtils::empty();
    GuiUtils::addChildByPlaceHolder(_tab->component(), source, button);
    CoinsLauncherHelper::moveCoinsToTopBar(source, GuiUtils::removeFromParentFunction(source));
}

// The payment comes before the refresh, which may remove the row: pay() needs the claim button on
// the stage to let the coins fly.
void BuiltInInboxMessageEntry::payAndGo(Ref<CoinsInboxMessageClaimResponse> answer)
{
    endClaim();
    pay(answer->coins, answer);
    _tab->refreshListAfterClaim();
}

// ---- Coins ----

CoinsInboxMessageEntry::CoinsInboxMessageEntry(Ref<InboxPopupTab> tab, Ref<CoinsInboxMessage> message)
    : BuiltInInboxMessageEntry(tab, message, "CoinsInboxMessageEntry")
{
    // A message may give its value in dollars instead of coins. The result is only for the label,
    // since payAndGo() credits the amount in the server's answer.
    showCoins(message->coins > 0 ? message->coins : UserPm::instance->getCoinsForDollars(message->dollars));
    onClick("claimButton", {this, [this, message] {
                                beginClaim();
                                InboxPm::instance->claimCoinsInboxMessage(
                                    message, {this, &CoinsInboxMessageEntry::payAndGo}, endingClaim());
                            }});
    // Runs last, so that the handler gets an entry whose labels and buttons are already set up.
    if (message->internalMessageHandler)
        message->callHandler("processEntry", Ref(this));
}

// Uses the same clip as CoinsInboxMessageEntry, not one named after its own class.
CRMUserInboxMessageEntry::CRMUserInboxMessageEntry(Ref<InboxPopupTab> tab, Ref<CRMUserInboxMessage> message)
    : BuiltInInboxMessageEntry(tab, message, "CoinsInboxMessageEntry")
{
    showCoins(message->coins);
    onClick("claimButton", {this, [this, message] {
                                beginClaim();
                                InboxPm::instance->claimCRMUserInboxMessage(
                                    message, {this, &CRMUserInboxMessageEntry::payAndGo}, endingClaim());
                            }});
}

// ---- From friends ----

PlayerGiftInboxMessageEntry::PlayerGiftInboxMessageEntry(Ref<InboxPopupTab> tab, Ref<PlayerGiftInboxMessage> message)
    : BuiltInInboxMessageEntry(tab, message, "PlayerGiftInboxMessageEntry"), _message(message)
{
    showSender("nameLabel", message->senderName, message->profileImageUrl);
    showCoins(message->coins);
    onClick("claimButton", {this, [this] {
                                beginClaim();
                                InboxPm::instance->claimPlayerMessage(
                                    _message, {this, &PlayerGiftInboxMessageEntry::onClaimed}, endingClaim());
                            }});
    // Doesn't wait for the server: the mark appears at once, and the gift leaves giftsToReturn so
    // that it isn't returned twice.
    onClick("sendBackButton", {this, [this] {
                                   LobbySoundPlayer::instance()->playSound(LobbySoundRole::SendGift);
                                   InboxPm::instance->sendGiftBack(_message->senderId);
                                   _tab->giftsToReturn->remove(_message);
                                   showOnly("sentMark");
                               }});
    // The list may be built again after the claim, and the new entry then has to start with the
    // button for sending back.
    showOnly(message->sendBackMode ? "sendBackButton" : "claimButton");
}

void PlayerGiftInboxMessageEntry::onClaimed(Ref<InboxMessageClaimResponse> answer)
{
    // Before the end of the claim, which may build the list again.
    if (_message->sendBackMode)
        _tab->giftsToReturn->push(_message);
    endClaim();
    // The server can answer and still refuse the claim. Its text is then shown instead of the
    // coins, and nothing is credited.
    if (!answer->inboxClaimError.isNull()) {
        ContainerUtils::hideObject(_view, "coinsLabel");
        ContainerUtils::updateSmartTextField(_view, "errorLabel", answer->inboxClaimError);
        return;
    }
    pay(_message->coins, answer);
    // The list isn't refreshed here, because the row has to stay for sending a gift back.
    showOnly(_message->sendBackMode ? "sendBackButton" : "collectedMark");
}

void PlayerGiftInboxMessageEntry::showOnly(Text name)
{
    for (auto* part : {"claimButton", "sendBackButton", "collectedMark", "sentMark"})
        ContainerUtils::setVisible(_view, part, name == part);
}

FriendRequestInboxMessageEntry::FriendRequestInboxMessageEntry(
    Ref<InboxPopupTab> tab, Ref<FriendRequestInboxMessage> message)
    : BuiltInInboxMessageEntry(tab, message, "FriendRequestInboxMessageEntry")
{
    showSender("nameLabel", message->requesterName, message->profileImageUrl);
    // An approval refreshes the list only after the server's answer, so a failed one leaves the
    // request in place. A rejection below doesn't wait.
    Function<void(Ref<AddOrApproveFriendResponse>)> onApproved{this, [this] {
                                                                   endClaim();
                                                                   _tab->refreshListAfterClaim();
                                                               }};
    onClick("approveButton", {this, [this, message, onApproved] {
                                  beginClaim();
                                  InboxPm::instance->approveFriendRequest(message, onApproved, endingClaim());
                              }});
    onClick("rejectButton", {this, [this, message] {
                                 InboxPm::instance->removeFriendRequest(message);
                                 _tab->refreshListAfterClaim();
                             }});
}

// ---- Mini-games, rooms and offers ----

MiniGameInboxMessageEntry::MiniGameInboxMessageEntry(Ref<InboxPopupTab> tab, Ref<MiniGameInboxMessage> message)
    : BuiltInInboxMessageEntry(tab, message, "MiniGameInboxMessageEntry")
{
    // The list is unblocked and refreshed before the mini-game starts, so it is up to date behind
    // the game.
    Function<void(Ref<MiniGameInboxMessageClaimResponse>)> play{
        this, [this](Ref<MiniGameInboxMessageClaimResponse> answer) {
            endClaim();
            _tab->refreshListAfterClaim();
            // The server has paid the prize even if this version can't play the mini-game.
            if (answer->miniGameData)
                MiniGameTaskFactory::createMiniGamePopupOrTask("Inbox", answer->miniGameData)->execute();
            else
                CoinLedger::askServer();
        }};
    onClick("claimButton", {this, [this, message, play] {
                                beginClaim();
                                InboxPm::instance->claimMiniGameMessage(message, play, endingClaim());
                            }});
}

RoomLoginInboxMessageEntry::RoomLoginInboxMessageEntry(Ref<InboxPopupTab> tab, Ref<RoomLoginInboxMessage> message)
    : BuiltInInboxMessageEntry(tab, message, "RoomLoginInboxMessageEntry")
{
    if (auto room = LobbyPm::instance->getRoomById(message->roomId))
        ContainerUtils::updateSmartTextFieldWithSingleParam(_view, "roomLabel", room->uiDisplayName);
    onClick("claimButton",
        {this, [this, message] {
             // Uses neither beginClaim() nor endClaim(): the popup is about to close, so the list
             // isn't enabled again.
             _tab->disableEntries();
             InboxPm::instance->claimRoomLoginGameMessage(message);
             _tab->popup()->popupCloseRequest(
                 {this, [roomId = message->roomId] {
                      // A player who is already in this room stays there without a new login.
                      // isActive() is checked first because the second test uses the instance.
                      if (!SharedRoomManager::isActive() || SharedRoomManager::instance->roomId() != roomId)
                          SharedRoomManager::loginToRoom(roomId);
                  }});
         }});
}

ProductOfferInboxMessageEntry::ProductOfferInboxMessageEntry(
    Ref<InboxPopupTab> tab, Ref<ProductOfferInboxMessage> message)
    : BuiltInInboxMessageEntry(tab, message, "ProductOfferInboxMessageEntry"), _offers(make<ProductOffersViewHelper>())
{
    // The shop has to know the offers before the helper below builds their views from the ids
    // alone.
    if (message->productOffers)
        ShopPm::instance->addProductOffers(message->productOffers);
    auto segmentation = message->matchingSegmentation;
    // The ids that match the player's segmentation come first. If there are none, all offers of
    // the message are shown: an empty list with offers 7 and 9 becomes 7, 9. The list is copied so
    // that adding ids doesn't change the message.
    auto ids =
        segmentation && segmentation->productOfferIds ? segmentation->productOfferIds->copy() : make<List<double>>();
    if (ids->isEmpty())
        for (auto& offer : presentIn(message->productOffers))
            ids->push(offer->id);
    auto session = make<PurchaseSession>(
        message->name, "InboxMessage", message->id, ids, segmentation ? segmentation->matchingProperties : nullptr);
    // The message is claimed only after a successful payment, so a cancelled purchase leaves it in
    // the inbox.
    session->paymentSuccess->addOnce(this, [this, message] {
        InboxPm::instance->claimProductOfferInboxMessage(message);
        _tab->refreshListAfterClaim();
    });
    _offers->init(_view, ids, session);
}

// The buy buttons belong to the offer views and weren't added with onClick(), so the base class
// doesn't reach them.
void ProductOfferInboxMessageEntry::setEnabled(bool enabled)
{
    BuiltInInboxMessageEntry::setEnabled(enabled);
    for (auto offer : _offers->productOfferViews)
        offer->buyButton->setResponsive(enabled);
}

// ---- Lucky cards ----

LuckyCardInboxMessageEntry::LuckyCardInboxMessageEntry(Ref<InboxPopupTab> tab, Ref<LuckyCardInboxMessage> message)
    : BuiltInInboxMessageEntry(tab, message, "LuckyCardInboxMessageEntry"), _message(message)
{
    showSender("firstNameLabel", message->senderFirstName, message->senderProfileImageUrl);
    // The bound argument is reallyRemove: a click passes true, and the long touch below passes
    // false to keep the message.
    auto button = onClick("claimButton", {this, &LuckyCardInboxMessageEntry::claim, true});
    if (ApplicationPm::isDevModeOrTestPlayer())
        button->longTouchHelper()->longTouched()->add(this, &LuckyCardInboxMessageEntry::claim, false);
}

void LuckyCardInboxMessageEntry::claim(bool reallyRemove)
{
    beginClaim();
    auto call = make<OrvixRPC>("inboxFacade", "claimLuckyCardInboxMessage",
        make<GenericData>()->add("id", _message->id)->add("reallyRemove", reallyRemove));
    InboxPm::instance->settling(_message->id, call)
        ->addCallback(
            {this, [this, reallyRemove](Ref<StickerPackOpenResponse> answer) { onClaimed(answer, reallyRemove); }});
    // Only a failure calls endClaim(). Success is handled by onClaimed(), which finishes the claim
    // in its own way.
    alsoOnFailure(call, endingClaim())->call();
}

void LuckyCardInboxMessageEntry::onClaimed(Ref<StickerPackOpenResponse> answer, bool reallyRemove)
{
    // The entries aren't enabled here, so the list stays blocked behind the popup until the last
    // step refreshes it.
    _tab->hideLoadingMessage();
    if (reallyRemove)
        InboxPm::instance->removeMessageById(_message->id);
    // The steps run in order, so the refresh waits for the popup. Without an answer there is no
    // credit and no popup, and the refresh is the only step.
    auto steps = make<TaskSequence>();
    if (answer) {
        if (answer->stickerAlbum)
            StickerAlbumPm::instance->updateAlbum(answer->stickerAlbum);
        // Credited before the popup is shown, so the coins don't depend on how the player leaves
        // it.
        CoinLedger::credit(answer->winAmount, answer);
        steps->appendTask(make<LuckyCardsGiftPopup>(answer));
    }
    steps->appendMethod({_tab, &InboxPopupTab::refreshListAfterClaim});
    steps->execute();
}
