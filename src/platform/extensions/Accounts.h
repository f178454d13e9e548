#pragma once

#include "platform/extensions/Extension.h"

// Proves that the player is logged in to the social network.
class SocialToken : public Object {
    CLASS()
public:
    // The text that proves the login. It is a secret: it may be sent to the game server, but must never be logged.
    Text token;
    Text applicationId;
    double expires = NaN;
    Ref<List<Text>> permissions = make<List<Text>>();
};

// A friend of the player in the social network.
class SocialFriend : public Object {
    CLASS()
public:
    // The friend's ids in the social network. A friend who hasn't installed the game has only an `invitableId`.
    Text id, invitableId;
    Text firstName, lastName, pictureUrl;
};

// The social network that the player can log in to, and in which the player has friends.
class SocialLogin : public Extension<SocialLogin> {
    CLASS()
public:
    // Settings of the social network, which must be made before start() is called.
    virtual void setCollectsAdvertiserId(bool) {}
    virtual void setLogsEvents(bool) {}

    virtual bool isAppInstalled() { return false; }
    virtual bool isLoggedIn() { return false; }
    virtual void logIn(Ref<List<Text>>) { failed->dispatch(0, kNotAvailable); }
    virtual void logOut() {}
    Ref<Signal<>> loggedIn = make<Signal<>>();
    Ref<Signal<>> cancelled = make<Signal<>>();
    Ref<Signal<int, Text>> failed = make<Signal<int, Text>>();

    // Returns the proof that the player is logged in, or null if the player isn't.
    virtual Ref<SocialToken> accessToken() { return nullptr; }
    virtual Text profileId() { return nullptr; }
    // Loads the player's friends. The first argument says whether to include friends who could be invited to the game.
    // `ended` gets the friends, or null if they can't be loaded.
    virtual void loadFriends(bool, Function<void(Ref<List<Ref<SocialFriend>>>)> ended)
    {
        ended(make<List<Ref<SocialFriend>>>());
    }

    // Shows the network's form for publishing a post. The arguments are the URL of a picture, a title and a text.
    virtual void post(Text, Text, Text, Function<void()> ended) { ended(); }
    // Shows the network's form for sending a request to friends. The arguments are the recipients, a message and a
    // title. `ended` gets the ids of those who were reached, or null.
    virtual void sendRequest(Ref<List<Text>>, Text, Text, Function<void(Ref<List<Text>>)> ended) { ended(nullptr); }
};

// The data that a PlatformAccount has about the player.
class PlatformAccountHolder : public Object {
    CLASS()
public:
    Text id, email, name, state;
};

// The account that the player has with the maker of the phone.
class PlatformAccount : public Extension<PlatformAccount> {
    CLASS()
public:
    // The error code that the signal `failed` carries if the player has cancelled the login.
    static constexpr int kCancelled = 1001;

    // Asks the player to log in. The list names the data that the game wants to know: "email", "name" or both.
    virtual void signIn(Ref<List<Text>>) { failed->dispatch(0, kNotAvailable); }
    Ref<Signal<Ref<PlatformAccountHolder>>> signedIn = make<Signal<Ref<PlatformAccountHolder>>>();
    Ref<Signal<int, Text>> failed = make<Signal<int, Text>>();
};
