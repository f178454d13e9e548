#pragma once

#include "runtime/Runtime.h"

class ITextField;
class RaraClip;

// The clip that tells on the reels what a payout pays.
class WinAmountTicker : public Object {
    CLASS()
public:
    // Without a linkage name, the room's "WinAmountTicker".
    explicit WinAmountTicker(Text linkage = nullptr);

    PROPERTY virtual Ref<RaraClip> clip() { return _clip; }
    PROPERTY virtual void setText(Text text);

private:
    Ref<RaraClip> _clip;
    Ref<ITextField> _winAmountLabel;
};
