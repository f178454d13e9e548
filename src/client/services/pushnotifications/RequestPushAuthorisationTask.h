#pragma once

#include "ui/stickerAlbum/CustomizedPopup.h"

class MobilePushNotificationsService;

// The game's own question, before the system's, which can be asked only once.
class RequestPushAuthorisationPopup : public CustomizedPopup {
    CLASS()
public:
    RequestPushAuthorisationPopup();
    bool approved = false;
};

// Gets the player's permission for notifications. It doesn't wait for the system's question, and never fails.
class RequestPushAuthorisationTask : public AbstractTask {
    CLASS()
public:
    explicit RequestPushAuthorisationTask(bool displayInternalPopup) : _displayInternalPopup(displayInternalPopup) {}
    // Null when it is not due.
    static Ref<RequestPushAuthorisationTask> getTask();
    PROPERTY static Ref<MobilePushNotificationsService> service();

protected:
    void executeImpl(Ref<ExecutionContext> context) override;

private:
    void onAnswered(Ref<RequestPushAuthorisationPopup> popup);
    void requestAuthNative();

    const bool _displayInternalPopup;
};
