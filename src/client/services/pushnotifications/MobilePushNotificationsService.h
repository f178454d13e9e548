#pragma once

#include "services/pushnotifications/PushNotificationsService.h"

class ApplicationLoginResponseMessage;
class ITask;
class PushNotificationMessage;

// Registers the phone for push notifications, and sends the server the token by which the phone can be reached. Passes
// on the messages in notifications that the player has opened. This object exists as long as the process.
class MobilePushNotificationsService : public Object, public virtual IPushNotificationsService {
    CLASS()
public:
    static inline Ref<MobilePushNotificationsService> instance;

    void init() override;
    Ref<ITask> getRequestPushAuthorisationTask() override;

    // Returns whether the player allows notifications, in the words of the phone, such as "authorised". Returns null if
    // this is unknown.
    Text authorisationStatus();
    // Returns whether the game may send notifications. Android needs no permission for this.
    bool isPushAuthorized();
    // Lets the system ask the player to allow notifications.
    void requestAuthorisation();
    void register_();

    void onApplicationLoginResponseMessage(Ref<ApplicationLoginResponseMessage> msg);
    void parseAndDispatchNotification(Text payload);

private:
    static bool isExtensionIgnored();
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
    // Notifications that were opened while the game was inactive or restarting.
    std::vector<Text> _openedPayloads;
    bool _isRestarting = false;
    // An opened notification that couldn't be reported yet, because the application's models weren't initialized.
    Ref<PushNotificationMessage> _deferredClick;
};
