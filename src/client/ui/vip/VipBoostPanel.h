#pragma once

#include "common/gui/Destroyable.h"

class CountdownTimer;
class RaraClip;

// Counts down to the end of a VIP boost, and then asks the server for the player's VIP status. Hidden if there is no
// boost.
class VipBoostPanel : public Object, public virtual Destroyable {
    CLASS()
public:
    explicit VipBoostPanel(Ref<RaraClip> clip);

    void init();
    void destroy() override;

    // Creates a countdown to the end of the VIP boost, which is shown in the text field `label`.
    UNLISTED static Ref<CountdownTimer> boostCountdown(Ref<Object> label);

private:
    void onVipBoostChanged();
    void onCountdownComplete();

    Ref<RaraClip> _clip;
    Ref<CountdownTimer> _countdown;
};
