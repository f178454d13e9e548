#pragma once

#include "common/gui/Destroyable.h"

class LedPanelView;
class SlotMessageArea;

// Displays the messages of the message area in the player's language. Until it is initialized, the message area stays
// empty.
class SlotMessageAreaMessagesHelper : public Object, public virtual Destroyable {
    CLASS()
public:
    SlotMessageAreaMessagesHelper(Ref<SlotMessageArea> area, Ref<LedPanelView> ledPanel);
    void init() { _initialized = true; }
    PROPERTY bool initialized() const { return _initialized; }
    void destroy() override;

    // Returns the next message to display while the reels spin.
    Text getNextMessage();

    void showLoginToRoomMessage();
    void setNoWinMessage();
    void setFreeSpinsEndedMessage();
    void setBonusGameMessage();
    void showLevelUpMessage();

private:
    void show(Text id);

    Ref<SlotMessageArea> _area;
    Ref<LedPanelView> _ledPanel;
    bool _initialized = false;
    size_t _spins = 0;
};
