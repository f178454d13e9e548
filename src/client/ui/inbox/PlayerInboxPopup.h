#pragma once

#include "gameBase/popups/BaseMessagePopup.h"

class InboxPopupTab;
class SendGiftsTab;
class TabbedPane2;

// The player's messages in one tab, and the friends to send gifts to in the other.
class PlayerInboxPopup : public BaseMessagePopup {
    CLASS()
public:
    explicit PlayerInboxPopup(bool showSendGiftsTab = false);

    // Its own package first, then those of the messages that are there now.
    static Ref<List<Text>> getPakUrls();
    static Text getPakUrl();
    // Null when none is open.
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
