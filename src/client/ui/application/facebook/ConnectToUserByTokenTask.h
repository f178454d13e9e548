#pragma once

#include "common/tasks/AbstractTask.h"

class RaraClip;
class ExecutionContext;
class ConnectToUserByTokenPopup;
class HashMap;
class WaitingPopup;

// Lets the player continue a game from another device on a computer. This is only offered on computers in the Harvale
// edition; otherwise the task completes at once. It never fails.
class ConnectToUserByTokenTask : public AbstractTask {
    CLASS()
public:
    // Offers the connection in the tutorial and in the settings.
    static void install();
    static void initByRaraClip(Ref<RaraClip> clip);

    void connect();
    // Tells the player that the game is connected, and calls the function when the popup has closed. If there is no
    // function, the task completes then.
    void openSucceedPopup(Function<void()> onCloseFunction = nullptr);
    void openFailedPopup();

protected:
    void executeImpl(Ref<ExecutionContext>) override { connect(); }

private:
    void onIdEntered(Ref<ConnectToUserByTokenPopup> popup);
    void onAnswer(Ref<HashMap> answer, double userId);
    void onFailed();

    Ref<WaitingPopup> _waitingPopup;
};
