#pragma once

#include "gameBase/popups/BaseMessagePopup.h"

class InboxPopupTab;
class SendGiftsTab;
class TabbedPane2;

// Shows the player's messages in one tab, and friends to whom gifts can be sent in the other.
class PlayerInboxPopup : public BaseMessagePopup {
    CLASS()
public:
    explicit PlayerInboxPopup(bool showSendGiftsTab = false);

    // Returns the popup's own package, followed by those of the current messages.
    static Ref<List<Text>> getPakUrls();
    static Text getPakUrl();
    // Returns the open inbox, or null if there is none.
    static Ref<PlayerInboxPopup> openPopup() { return _openPopup; }
    static void closePlayerInboxPopup();

    void moveToSendGiftsTab();

    PROPERTY Ref<TabbedPane2> tabbedPane() const { return _tabbedPane; }
    PROPERTY Ref<InboxPopupTab> inboxTab() const { return _inboxTab; }
    PROPERTY Ref<SendGiftsTab> sendGiftsTab() const { return _sendGiftsTab; }
    PROPERTY bool showSendGiftsTab() const { return _showSendGiftsTab; }

protected:
    void showImpl() override;
    void beforeShowPopup() override;
    void popupShown() override;
    void popupHidden() override;

private:
    void loadMessageArt(Ref<Signal<>> ended, Text url);
    void init();

    static inline Ref<PlayerInboxPopup> _openPopup;

    const bool _showSendGiftsTab;
    Ref<TabbedPane2> _tabbedPane;
    Ref<InboxPopupTab> _inboxTab;
    Ref<SendGiftsTab> _sendGiftsTab;
};
