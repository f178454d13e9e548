#pragma once

#include "services/pushnotifications/PushNotificationsService.h"

class ApplicationLoginResponseMessage;
class ITask;
class PushNotificationMessage;

// Registers the phone, keeps the server's token of it in step, and tells the game what an opened notification carries.
// It lasts for the process.
class MobilePushNotificationsService : public Object, public virtual IPushNotificationsService {
    CLASS()
public:
    static inline Ref<MobilePushNotificationsService> instance;

    void init() override;
    Ref<ITask> getRequestPushAuthorisationTask() override;

    // As the extension has it; null where it can't say.
    Text authorisationStatus();
    // Android needs no permission.
    bool isPushAuthorized();
    // With the system's own question.
    void requestAuthorisation();
    void register_();

    void onApplicationLoginResponseMessage(Ref<ApplicationLoginResponseMessage> msg);
    void parseAndDispatchNotification(Text payload);

private:
    static bool isLeftAlone();
    void startExtension();
    void listen();
    void onAuthorisationChanged(Text status);
    void onRegistered();
    void onOpened(Text payload);
    void onGroupOpened(Ref<List<Text>> payloads);
    void dispatchOpened();
    void compareTokens();
    void reportClick(Ref<PushNotificationMessage> message, bool atStart);
    void onModelsInitialized();

    static inline bool _isExtensionStarted = false;
    Text _deviceToken, _serverToken;
    bool _hasDeviceToken = false, _hasServerToken = false;
    bool _isRegistered = false, _isInitialised = false, _areModelsInitialised = false;
    // What was opened while the game slept or started anew.
    std::vector<Text> _openedPayloads;
    bool _isRestarting = false;
    // Opened before anybody could be told.
    Ref<PushNotificationMessage> _deferredClick;
};
