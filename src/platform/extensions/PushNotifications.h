#pragma once

#include "platform/extensions/Extension.h"

// How notifications reach the player while the game is closed.
class PushSetUp : public Object {
    CLASS()
public:
    // "fcm" or "apns".
    Text service;
    bool showsWhileActive = true;
    Text channelId, channelName, sound;
};

class PushNotifications : public Extension<PushNotifications> {
    CLASS()
public:
    virtual void setUp(Ref<PushSetUp>) {}

    // "authorised", "denied", "not_determined" or "unknown"; null where nobody can say.
    virtual Text authorisationStatus() { return nullptr; }
    // Shows the system's own question. Answers whether it did.
    virtual bool requestAuthorisation() { return false; }
    Ref<Signal<Text>> authorisationChanged = make<Signal<Text>>();
    // The system's settings for this program.
    virtual bool canOpenSettings() { return false; }
    virtual void openSettings() {}

    virtual bool registerDevice() { return false; }
    virtual Text deviceToken() { return nullptr; }
    Ref<Signal<>> registered = make<Signal<>>();
    Ref<Signal<Text>> registrationFailed = make<Signal<Text>>();
    Ref<Signal<>> unregistered = make<Signal<>>();

    // The player has opened one, or a group of them: what they carry.
    Ref<Signal<Text>> opened = make<Signal<Text>>();
    Ref<Signal<Ref<List<Text>>>> groupOpened = make<Signal<Ref<List<Text>>>>();

    // All else, for the log.
    Ref<Signal<Text>> noted = make<Signal<Text>>();
};
