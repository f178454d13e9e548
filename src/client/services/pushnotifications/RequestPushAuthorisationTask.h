#pragma once

#include "ui/stickerAlbum/CustomizedPopup.h"

class MobilePushNotificationsService;

// Asks the player whether the game may send notifications. This popup comes before the system's own question, which can
// only be asked once.
class RequestPushAuthorisationPopup : public CustomizedPopup {
    CLASS()
public:
    RequestPushAuthorisationPopup();
    bool approved = false;
};

// Asks the player to allow notifications. It doesn't wait for the answer to the system's question, and never fails.
class RequestPushAuthorisationTask : public AbstractTask {
    CLASS()
public:
    explicit RequestPushAuthorisationTask(bool displayInternalPopup) : _displayInternalPopup(displayInternalPopup) {}
    // Returns a task that asks the player, or null if this is not the time to ask.
    static Ref<RequestPushAuthorisationTask> getTask();
    PROPERTY static Ref<MobilePushNotificationsService> service();

protected:
    void executeImpl(Ref<ExecutionContext> context) override;

private:
    void onAnswered(Ref<RequestPushAuthorisationPopup> popup);
    void requestAuthNative();

    const bool _displayInternalPopup;
};
