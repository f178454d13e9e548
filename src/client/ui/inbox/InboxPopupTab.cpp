/*
 * Fills the inbox's scrolling list with rows for the messages and takes it down again when the tab
 * is hidden. beforeShow() builds the clip, the image cache and the list, and ends in
 * refreshListImpl(), which runs again after claims. Each refresh swaps _rows for a new map and
 * looks messages up in the former one, so a message that stays keeps its entry and only slides to
 * its new place. A static method collects the art packages that the messages name.
 */
#include "ui/inbox/InboxPopupTab.h"

#include "common/gui/GuiUtils.h"
#include "common/gui/StageHelper.h"
#include "common/gui/dev/DebugMessagePopup.h"
#include "common/gui/scrollpane/ScrollPane.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/DestroyUtils.h"
#include "common/utils/ListSearch.h"
#include "common/utils/TimeoutHelper.h"
#include "data/lobby/InboxMessage.h"
#include "platform/log/Log.h"
#include "platform/tween/Tween.h"
#include "pm/InboxPm.h"
#include "starpak/definition/starscript/RaraUtils.h"
#include "ui/application/imageCache/RaraClipsImageCache.h"
#include "ui/inbox/InboxMessageEntries.h"
#include "ui/inbox/PlayerInboxPopup.h"
#include "ui/inbox/SendGiftsTab.h"

static constinit Log logger(InboxPopupTab::record);

static constexpr double kSlideSeconds = 0.5;

InboxPopupTab::InboxPopupTab(Ref<PlayerInboxPopup> popup) : _popup(popup) {}

// Returns null if the name could lead into another folder.
static Text packageOfCampaign(const Text& programName, const Ref<StageOrientation>& orientation)
{
    // std::isalnum() is undefined for negative values, which a plain char can have for non-ASCII
    // bytes, hence the cast. A slash isn't plain, so "a/b" is refused here, while "a..b" fails the
    // separate test for two dots.
    auto isPlain = [](char c) { return std::isalnum(uint8_t(c)) || c == '-' || c == '_' || c == ' ' || c == '.'; };
    if (!programName || !std::ranges::all_of(programName.view(), isPlain) || programName.contains(".."))
        return nullptr;
    return "gpu/core/application/inbox-messages/crm/" + orientation->name().toLower() + "/inbox-message-crm-"
        + programName + ".starpak";
}

Ref<List<Text>> InboxPopupTab::getMessagesPakUrls(Ref<StageOrientation> designOrientation)
{
    auto urls = make<List<Text>>();
    for (auto message : InboxPm::instance->messages()) {
        if (auto campaign = as<CRMUserInboxMessage>(message))
            message->pakUrl = packageOfCampaign(campaign->programName, designOrientation);
        if (message->pakUrl && !urls->contains(message->pakUrl))
            urls->push(message->pakUrl);
    }
    return urls;
}

bool InboxPopupTab::visible() const { return _component && _component->visible(); }

void InboxPopupTab::beforeShow()
{
    imageCache = make<RaraClipsImageCache>("InboxPopupTab", 20, 20);
    _component = GuiUtils::createClip("com.orvanta.inbox.InboxTab");
    GuiUtils::putViewManager(_component, Ref(this));
    createList();
    _loadingMessage = _component->fishRaraClip("loadingMessage");
    hideLoadingMessage();
    refreshListImpl();
}

void InboxPopupTab::createList()
{
    auto pane = _component->fishRaraClip("scrollPane");
    auto installed = pane ? ScrollPane::installOnRaraClip(pane, ScrollAxis::Y)
                          : installListOver(_component->fish("listBounds"), _component->fishRaraClip("scrollBar"));
    _scrollPane = installed->scrollPane;
    _scrollBar = installed->scrollBar;
    _list = _scrollPane->content();
}

void InboxPopupTab::afterHidden()
{
    // Late calls from entries rely on these nulls: refreshListImpl() stops without _list and
    // setLoading() without _loadingMessage. Clearing _rows makes the next beforeShow() create its
    // entries anew, while giftsToReturn is kept.
    imageCache = DestroyUtils::destroy(imageCache);
    _scrollBar = DestroyUtils::destroy(_scrollBar);
    _scrollPane = DestroyUtils::destroy(_scrollPane);
    if (auto clip = std::exchange(_component, nullptr))
        GuiUtils::removeAllAndFromParent(clip);
    _loadingMessage = _emptyInbox = nullptr;
    _list = nullptr;
    _entries.clear();
    _rows->clear();
}

void InboxPopupTab::destroy()
{
    afterHidden();
    _popup = nullptr;
}

void InboxPopupTab::refreshListAfterClaim()
{
    // A claim can end after this tab's popup has gone. The inbox that is open by then gets the
    // refresh instead, and without one nothing happens.
    auto open = _popup && _popup->popupVisible() ? _popup : PlayerInboxPopup::openPopup();
    if (open && open->popupVisible())
        open->inboxTab()->refreshListImpl();
}

void InboxPopupTab::refreshListImpl()
{
    if (!_list || notifyAspect<"InboxPopup.refreshList.before">(this))
        return;
    auto messages = shownMessages();
    auto former = std::exchange(_rows, make<Rows>());
    // Starts with all children of the list. Rows that stay are taken out below, so what remains is
    // removed, including clips that scripts have placed there.
    auto leaving = _list->children();
    std::vector<std::pair<Ref<RaraClip>, double>> placesBefore;
    _entries.clear();
    GuiUtils::removeFromParent(std::exchange(_emptyInbox, nullptr));
    double height = 0;
    for (size_t i = 0; i < messages.size(); ++i) {
        auto row = former->get(messages[i]);
        if (row) {
            std::erase(leaving, row->view());
            // Stored relative to the visible area, and before addEntry() moves the row. With y 300
            // and a content position of -100 the row appears at 200.
            placesBefore.push_back({row->view(), row->view()->y() + _scrollPane->contentPos()});
        } else {
            logger.debug("Creating content for message #{0} {1}", i, messages[i]->id);
        }
        // The height so far is the y of the next row: heights of 80 and 120 give rows at 0 and 80
        // and a total of 200. A message without an entry adds 0 and leaves no gap.
        height += addEntry(messages[i], row, height);
    }
    for (auto& clip : leaving)
        clip->removeFromParent();
    // Rows that stay are disabled if the refresh follows a claim.
    enableEntries();
    // Has to precede slideFrom(), which reads the content position that this may change.
    setListLength(_scrollPane, _scrollBar, std::max(height, _list->height()));
    slideFrom(placesBefore);
    if (messages.empty())
        return showEmptyInbox();
    notifyAspect<"InboxPopup.refreshList.after">(this);
}

std::vector<Ref<InboxMessage>> InboxPopupTab::shownMessages() const
{
    auto messages = presentIn(InboxPm::instance->messages());
    std::erase_if(messages, [](auto& message) { return InboxPm::instance->isBeingSettled(message->id); });
    for (auto gift : giftsToReturn) {
        auto isOlder = [&](auto& message) { return message->dateSent < gift->dateSent; };
        // Puts the gift before the first older message, or at the end if there is none. With dates
        // 50, 30 and 10 in the list, a gift of 20 lands between 30 and 10.
        messages.insert(std::ranges::find_if(messages, isOlder), gift);
    }
    return messages;
}

// Lets the rows slide from these places in the visible area to their new ones. Touches are ignored meanwhile, because
// they would hit another row than the player has aimed at.
void InboxPopupTab::slideFrom(const std::vector<std::pair<Ref<RaraClip>, double>>& places)
{
    bool anyMoves = false;
    for (auto& [clip, before] : places) {
        // Also done for rows that are already in place, as a slide from an earlier refresh would
        // carry them to an outdated y.
        Playing::killTweensOf(clip);
        double y = clip->y(), from = before - _scrollPane->contentPos();
        if (from == y)
            continue;
        clip->setY(from);
        Tween::to(clip, kSlideSeconds, {{"y", y}});
        anyMoves = true;
    }
    if (!anyMoves)
        return;
    _list->setTouchable(false);
    // If a second slide starts 0.3 seconds after the first, the first timer would allow touches
    // again 0.3 seconds too early.
    TimeoutHelper::clearTimeoutById(_slideTimer);
    auto end = [list = _list] { list->setTouchable(true); };
    _slideTimer = TimeoutHelper::invokeLater({this, end}, kSlideSeconds * 1000);
}

void InboxPopupTab::showEmptyInbox()
{
    _emptyInbox = GuiUtils::createClip("com.orvanta.inbox.EmptyInbox");
    _component->addChild(_emptyInbox);
    _emptyInbox->fishSmartButton("sendButton", {_popup, &PlayerInboxPopup::moveToSendGiftsTab});
    notifyAspect<"InboxPopup.refreshList.createEmpty">(this);
}

double InboxPopupTab::addEntry(Ref<InboxMessage> message, Ref<InboxMessageEntry> row, double y)
{
    try {
        auto entry = row ? row : createMessageContent(message);
        if (!entry)
            return 0;
        // Added before the script is asked, so setEntriesEnabled() also reaches entries that the
        // script places. Those aren't in _rows, so the next refresh creates them again.
        _entries.push_back(entry);
        if (!row && notifyAspect<"InboxPopup.newMessageAddedToEntries">(this, entry, message))
            return 0;
        _rows->set(message, entry);
        auto clip = entry->view();
        auto bounds = clip->getChildByName("bounds");
        bounds->setVisible(false);
        GuiUtils::setLocationXY(clip, 0, y);
        clip->putClientProperty("source_message", message);
        _list->addChildAt(clip, 0);
        return bounds->height();
    } catch (const Error& error) {
        Text text = "Could not create inbox message " + Text::of(message->id) + "   " + error.stackText();
        logger.error("{0}", text);
        DebugMessagePopup::showBigPopup(text);
        return 0;
    }
}

Ref<InboxMessageEntry> InboxPopupTab::createMessageContent(Ref<InboxMessage> message)
{
    // A script's entry comes first, then the class that the factory names for the message's class,
    // then the built-in entry.
    if (auto replaced = notifyAspect<"InboxPopupTab.createMessageContent", Ref<InboxMessageEntry>>(this, message))
        return *replaced;
    if (Text entryClass = InboxMessageEntryFactory::getEntryFqdn(RaraUtils::getFqdnOfInstance(message)))
        return Value(RaraUtils::createInstance(entryClass, arrayOf(Ref(this), message))).to<Ref<InboxMessageEntry>>();
    auto entry = InboxMessageEntryFactory::createBuiltInEntry(this, message);
    if (!entry)
        DebugMessagePopup::showSmallPopup("Could not create content for InboxMessage - " + message->toString());
    return entry;
}

void InboxPopupTab::setEntriesEnabled(bool enabled)
{
    // Works on a copy, so _entries may change while an entry reacts.
    for (auto& entry : std::vector(_entries))
        entry->setEnabled(enabled);
}

void InboxPopupTab::setLoading(bool loading)
{
    if (!_loadingMessage)
        return;
    _loadingMessage->gotoAndPlayIfExists(loading ? "#Loading" : "#Stopped");
    _loadingMessage->setVisible(loading);
}
