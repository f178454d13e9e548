#pragma once

#include "platform/extensions/Extension.h"

// The settings for notifications.
class PushSetUp : public Object {
    CLASS()
public:
    // The service that delivers the notifications: "fcm" or "apns".
    Text service;
    // Whether notifications are also shown while the game is open.
    bool showsWhileActive = true;
    Text channelId, channelName, sound;
};

// Notifications that the game server can send to the player while the game is closed.
class PushNotifications : public Extension<PushNotifications> {
    CLASS()
public:
    virtual void setUp(Ref<PushSetUp>) {}

    // Returns whether the player allows notifications: "authorised", "denied", "not_determined" or "unknown", or null
    // if the device can't tell.
    virtual Text authorisationStatus() { return nullptr; }
    // Asks the player to allow notifications, with the system's own dialog. Returns false if the dialog wasn't shown.
    virtual bool requestAuthorisation() { return false; }
    Ref<Signal<Text>> authorisationChanged = make<Signal<Text>>();
    // openSettings() shows the system's settings for notifications of this program. canOpenSettings() returns true if
    // the device can do that.
    virtual bool canOpenSettings() { return false; }
    virtual void openSettings() {}

    virtual bool registerDevice() { return false; }
    virtual Text deviceToken() { return nullptr; }
    Ref<Signal<>> registered = make<Signal<>>();
    Ref<Signal<Text>> registrationFailed = make<Signal<Text>>();
    Ref<Signal<>> unregistered = make<Signal<>>();

    // Dispatched when the player has opened a notification, or a group of them. Carries their data.
    Ref<Signal<Text>> opened = make<Signal<Text>>();
    Ref<Signal<Ref<List<Text>>>> groupOpened = make<Signal<Ref<List<Text>>>>();

    // Carries messages that are only written to the log.
    Ref<Signal<Text>> noted = make<Signal<Text>>();
};
