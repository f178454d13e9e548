#pragma once

#include "platform/extensions/Extension.h"

class SocialToken : public Object {
    CLASS()
public:
    // A secret: it goes to the game server, and into no log.
    Text token;
    Text applicationId;
    double expires = NaN;
    Ref<List<Text>> permissions = make<List<Text>>();
};

// The social network in which the player has friends.
class SocialLogin : public Extension<SocialLogin> {
    CLASS()
public:
    // Set before the start.
    virtual void setCollectsAdvertiserId(bool) {}
    virtual void setLogsEvents(bool) {}

    virtual bool isAppInstalled() { return false; }
    virtual bool isLoggedIn() { return false; }
    virtual void logIn(Ref<List<Text>>) {}
    virtual void logOut() {}
    Ref<Signal<>> loggedIn = make<Signal<>>();
    Ref<Signal<>> cancelled = make<Signal<>>();
    Ref<Signal<int, Text>> failed = make<Signal<int, Text>>();

    // Null without a login.
    virtual Ref<SocialToken> accessToken() { return nullptr; }
    virtual Text profileId() { return nullptr; }
};

class PlatformAccountHolder : public Object {
    CLASS()
public:
    Text id, email, name, state;
};

// The account that the player has with the phone's maker.
class PlatformAccount : public Extension<PlatformAccount> {
    CLASS()
public:
    // With any of "email" and "name".
    virtual void signIn(Ref<List<Text>>) {}
    Ref<Signal<Ref<PlatformAccountHolder>>> signedIn = make<Signal<Ref<PlatformAccountHolder>>>();
    Ref<Signal<int, Text>> failed = make<Signal<int, Text>>();
};
