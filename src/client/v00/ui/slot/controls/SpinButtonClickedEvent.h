#pragma once

// Travels with one click of the spin button.
class SpinButtonClickedEvent : public Object {
    CLASS()
public:
    explicit SpinButtonClickedEvent(bool playSpinClickSound) : playSpinClickSound(playSpinClickSound) {}

    // False for what the player has asked for earlier.
    const bool playSpinClickSound;
};
