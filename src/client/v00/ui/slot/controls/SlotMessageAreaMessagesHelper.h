#pragma once

#include "common/gui/Destroyable.h"

class LedPanelView;
class SlotMessageArea;

// What the message strip says, in the player's language. Until it is initialized, the strip is emptied instead.
class SlotMessageAreaMessagesHelper : public Object, public virtual Destroyable {
    CLASS()
public:
    SlotMessageAreaMessagesHelper(Ref<SlotMessageArea> area, Ref<LedPanelView> ledPanel);
    void init() { _initialized = true; }
    PROPERTY bool initialized() const { return _initialized; }
    void destroy() override;

    // For while the reels spin; they take turns.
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
