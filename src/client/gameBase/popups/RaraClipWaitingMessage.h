#pragma once

#include "gameBase/popups/IWaitingMessage.h"

class RaraClip;

// Uses a clip on the screen as a waiting message. The clip goes to its label "#WaitingMessage_Show" while the player
// has to wait, and then to "#WaitingMessage_Hide".
class RaraClipWaitingMessage : public Object, public virtual IWaitingMessage {
    CLASS()
public:
    // Creates a waiting message that uses this clip. Scripts can let the player cancel after
    // `closeButtonTimeoutMillis`. If that is -1, the clip's client property of the same name is used.
    explicit RaraClipWaitingMessage(Ref<RaraClip> clip, int closeButtonTimeoutMillis = -1);
    // Returns whether the clip has the labels "#WaitingMessage_Show" and "#WaitingMessage_Hide", which a waiting
    // message needs.
    static bool isWaitingMessage(Ref<RaraClip> clip);

    void showMessage() override;
    void hideMessage() override;
    PROPERTY Ref<Signal<>> cancelSignal() override;

private:
    Ref<RaraClip> _clip;
    int _closeButtonTimeoutMillis;
};
