#pragma once

#include "common/tasks/AbstractTask.h"

class RaraClip;
class ExecutionContext;
class ConnectToUserByTokenPopup;
class HashMap;
class WaitingPopup;

// Binds a computer to a game that the player has elsewhere. Only the Harvale edition offers it, and only there;
// anywhere else it completes at once. It never fails.
class ConnectToUserByTokenTask : public AbstractTask {
    CLASS()
public:
    // Offers it in the tutorial and in the settings.
    static void install();
    static void initByRaraClip(Ref<RaraClip> clip);

    void connect();
    // Without a function the task completes when the popup has closed.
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
