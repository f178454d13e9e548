#pragma once

#include "gameBase/popups/IWaitingMessage.h"

class RaraClip;

// A clip that is on the screen already, and shows the waiting by its labels "#WaitingMessage_Show" and
// "#WaitingMessage_Hide".
class RaraClipWaitingMessage : public Object, public virtual IWaitingMessage {
    CLASS()
public:
    // The time after which a script may offer to cancel, in milliseconds; with -1 the clip says it.
    explicit RaraClipWaitingMessage(Ref<RaraClip> clip, int closeButtonTimeoutMillis = -1);
    // Whether the clip has both labels.
    static bool isWaitingMessage(Ref<RaraClip> clip);

    void showMessage() override;
    void hideMessage() override;
    PROPERTY Ref<Signal<>> cancelSignal() override;

private:
    Ref<RaraClip> _clip;
    int _closeButtonTimeoutMillis;
};
