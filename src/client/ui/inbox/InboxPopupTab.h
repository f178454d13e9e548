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

// The list of the inbox's messages. It is built when the tab is shown and after each claim. Its entries may outlive the
// tab while they wait for the server.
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
    // The cache that loads the pictures of players.
    Ref<RaraClipsImageCache> imageCache;

private:
    void createList();
    void showEmptyInbox();
    // Adds an entry for the message to the list, and returns the height of the entry.
    double addEntry(Ref<InboxMessage> message, double y);
    Ref<InboxMessageEntry> createMessageContent(Ref<InboxMessage> message);
    void setEntriesEnabled(bool enabled);
    void setLoading(bool loading);

    Ref<PlayerInboxPopup> _popup;
    Ref<RaraClip> _component, _loadingMessage, _emptyInbox;
    Ref<Container> _list;
    Ref<ScrollPane> _scrollPane;
    Ref<ScrollBar> _scrollBar;
    std::vector<Ref<InboxMessageEntry>> _entries;
};
