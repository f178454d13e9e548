#pragma once

#include "ui/common/ClipView.h"

// The button of a fortune wheel, which the player may spin now and then. The wheel belongs to the scheduled bonus that
// the clip's "programName" names. The clip shows "ready" or a "timer". Its "button" opens the popup
// "com.orvanta.fortuneWheel.Popup", in which the bonus is claimed. The clip's "pakUrl" names the popup's package.
class FortuneWheelView : public ClipView {
    CLASS()
public:
    // Registers the frame label "@Init FortuneWheelButton", with which artists turn a clip into this button.
    static void registerFortuneWheelButton();

    explicit FortuneWheelView(Ref<RaraClip> clip);

private:
    void refresh() override;
    void openPopup();
};
