#pragma once

#include "ui/common/ClipView.h"

// The button of a wheel that the player may turn now and then: the scheduled bonus of the clip's "programName". It is
// "ready", or has a "timer". Its "button" opens the clip "com.orvanta.fortuneWheel.Popup" of the package that the clip
// names in "pakUrl", in which the bonus is claimed.
class FortuneWheelView : public ClipView {
    CLASS()
public:
    // From then on art can say "@Init FortuneWheelButton".
    static void registerFortuneWheelButton();

    explicit FortuneWheelView(Ref<RaraClip> clip);

private:
    void refresh() override;
    void openPopup();
};
