#pragma once

#include "ui/topbar/TopBarEntry.h"

class RaraClipDefinition;
class RaraPak;

// Opens the inbox, tells how many messages wait there, and announces new ones with a tooltip.
class InboxPopupButton : public TopBarEntry {
    CLASS()
public:
    void processTopBar(Ref<RaraClip> container) override;
    void handleClick() override;
    void destroy() override;

    // The package that has the art of the next tooltip.
    PROPERTY void setNewMessageToolTipExternalPakName(Text name) { _externalPakName = std::move(name); }
    // Fills the "messageCounter" of any button; answers the number of messages.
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
    // Of what the art shows inside the button.
    Ref<RaraClip> _toolTipTemplate;
    Ref<RaraClip> _toolTipHolder, _toolTip;
    unsigned _hideTimeout = 0;
};
