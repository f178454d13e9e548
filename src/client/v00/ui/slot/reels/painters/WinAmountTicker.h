#pragma once

#include "runtime/Runtime.h"

class ITextField;
class RaraClip;

// The clip that displays the amount of a payout on the reels.
class WinAmountTicker : public Object {
    CLASS()
public:
    // Creates the clip named `linkage`, or by default the room's clip for the role "WinAmountTicker".
    explicit WinAmountTicker(Text linkage = nullptr);

    PROPERTY virtual Ref<RaraClip> clip() { return _clip; }
    PROPERTY virtual void setText(Text text);

private:
    Ref<RaraClip> _clip;
    Ref<ITextField> _winAmountLabel;
};
