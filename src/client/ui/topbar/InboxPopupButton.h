#pragma once

#include "ui/topbar/TopBarEntry.h"

class RaraClipDefinition;
class RaraPak;

// Opens the inbox, shows the number of messages in it, and announces new ones with a tooltip.
class InboxPopupButton : public TopBarEntry {
    CLASS()
public:
    void processTopBar(Ref<RaraClip> container) override;
    void handleClick() override;
    void destroy() override;

    // Sets the package with the art of the tooltip that announces the next message.
    PROPERTY void setNewMessageToolTipExternalPakName(Text name) { _externalPakName = std::move(name); }
    // Writes the number of messages into the "messageCounter" of any button, and returns it.
    static int updateMessageCounter(Ref<SmartButton> button);

protected:
    void onClicked() override;

private:
    void initToolTipHolder();
    void onInboxChanged();
    void showExternalToolTip();
    void showDefaultToolTip();
    void showToolTip(Ref<RaraClip> toolTip);
    void hideToolTip();
    void disposeToolTip();

    int _messageCount = 0;
    Text _externalPakName;
    // The tooltip in the top bar's art. It isn't shown itself, but copied for each new message.
    Ref<RaraClip> _toolTipTemplate;
    Ref<RaraClip> _toolTipHolder, _toolTip;
    unsigned _hideTimeout = 0;
};
