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

class SocialFriend : public Object {
    CLASS()
public:
    // One who has not installed the game has only the second.
    Text id, invitableId;
    Text firstName, lastName, pictureUrl;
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
    virtual void logIn(Ref<List<Text>>) { failed->dispatch(0, kNotAvailable); }
    virtual void logOut() {}
    Ref<Signal<>> loggedIn = make<Signal<>>();
    Ref<Signal<>> cancelled = make<Signal<>>();
    Ref<Signal<int, Text>> failed = make<Signal<int, Text>>();

    // Null without a login.
    virtual Ref<SocialToken> accessToken() { return nullptr; }
    virtual Text profileId() { return nullptr; }
    // With or without those who could be invited. It ends with null when they can't be had.
    virtual void loadFriends(bool, Function<void(Ref<List<Ref<SocialFriend>>>)> ended)
    {
        ended(make<List<Ref<SocialFriend>>>());
    }

    // The network's own forms. For a post: the address of its picture, its title and its text.
    virtual void post(Text, Text, Text, Function<void()> ended) { ended(); }
    // For a request: its recipients, its message and its title. It ends with those whom it has reached, or null.
    virtual void sendRequest(Ref<List<Text>>, Text, Text, Function<void(Ref<List<Text>>)> ended) { ended(nullptr); }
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
    // The number of the failure when the player has thought better of it.
    static constexpr int kCancelled = 1001;

    // With any of "email" and "name".
    virtual void signIn(Ref<List<Text>>) { failed->dispatch(0, kNotAvailable); }
    Ref<Signal<Ref<PlatformAccountHolder>>> signedIn = make<Signal<Ref<PlatformAccountHolder>>>();
    Ref<Signal<int, Text>> failed = make<Signal<int, Text>>();
};
