#pragma once

// Describes one click of the spin button.
class SpinButtonClickedEvent : public Object {
    CLASS()
public:
    explicit SpinButtonClickedEvent(bool playSpinClickSound) : playSpinClickSound(playSpinClickSound) {}

    // False if the spin button acts without a new click, for example because the player requested a quick stop earlier.
    const bool playSpinClickSound;
};
