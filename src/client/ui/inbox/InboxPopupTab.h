#pragma once

#include "common/gui/TabbedPane2.h"

class Container;
class InboxMessage;
class InboxMessageEntry;
class PlayerInboxPopup;
class RaraClipsImageCache;
class ScrollBar;
class ScrollPane;
class StageOrientation;

// The list of the inbox's messages. It is brought up to date when the tab is shown and after each claim. Its entries
// may outlive the tab while they wait for the server.
class InboxPopupTab : public Object, public virtual ITabContent {
    CLASS()
public:
    explicit InboxPopupTab(Ref<PlayerInboxPopup> popup);

    // Returns the packages that the messages need, each of them once. Also sets the packages of messages that belong to
    // a campaign.
    static Ref<List<Text>> getMessagesPakUrls(Ref<StageOrientation> designOrientation);

    PROPERTY Ref<PlayerInboxPopup> popup() const { return _popup; }
    PROPERTY Ref<RaraClip> component() override { return _component; }
    PROPERTY bool visible() const;

    void beforeShow() override;
    void tabShown() override {}
    void afterHidden() override;
    void destroy() override;

    // ---- Called by the entries; these do nothing while the tab is hidden ----
    void refreshListImpl();
    // Refreshes the list, even if the inbox was closed and opened again since the claim began.
    void refreshListAfterClaim();
    void disableEntries() { setEntriesEnabled(false); }
    void enableEntries() { setEntriesEnabled(true); }
    void showLoadingMessage() { setLoading(true); }
    void hideLoadingMessage() { setLoading(false); }
    // Gifts that were claimed. They stay in the list until the player has sent a gift back, or closes the inbox.
    const Ref<List<Ref<InboxMessage>>> giftsToReturn = make<List<Ref<InboxMessage>>>();
    // The cache that loads the pictures of players.
    Ref<RaraClipsImageCache> imageCache;

private:
    void createList();
    void showEmptyInbox();
    std::vector<Ref<InboxMessage>> shownMessages() const;
    // Puts the message's entry into the list, and returns the height of the entry. `row` is the entry that was already
    // in the list, or null.
    double addEntry(Ref<InboxMessage> message, Ref<InboxMessageEntry> row, double y);
    UNLISTED void slideFrom(const std::vector<std::pair<Ref<RaraClip>, double>>& places);
    Ref<InboxMessageEntry> createMessageContent(Ref<InboxMessage> message);
    void setEntriesEnabled(bool enabled);
    void setLoading(bool loading);

    Ref<PlayerInboxPopup> _popup;
    Ref<RaraClip> _component, _loadingMessage, _emptyInbox;
    Ref<Container> _list;
    Ref<ScrollPane> _scrollPane;
    Ref<ScrollBar> _scrollBar;
    // All entries. `_rows` contains those that this class has placed in the list. Scripts can place others.
    std::vector<Ref<InboxMessageEntry>> _entries;
    using Rows = Map<Ref<InboxMessage>, Ref<InboxMessageEntry>>;
    Ref<Rows> _rows = make<Rows>();
    unsigned _slideTimer = 0;
};
