#pragma once

#include "platform/extensions/Extension.h"

// An advert that fills the screen: a video, or a picture between two parts of the game (an interstitial). It has to be
// loaded first, and can be shown once.
class Advert : public Object {
    CLASS()
public:
    virtual void load() { failed->dispatch(kNotAvailable); }
    virtual void show() { failed->dispatch(kNotAvailable); }
    virtual void dispose() {}

    Ref<Signal<>> loaded = make<Signal<>>();
    Ref<Signal<>> opened = make<Signal<>>();
    // Dispatched when the player has watched enough of a video to get the reward.
    Ref<Signal<>> rewarded = make<Signal<>>();
    Ref<Signal<>> closed = make<Signal<>>();
    // Dispatched if the advert can't be loaded or shown.
    Ref<Signal<Text>> failed = make<Signal<Text>>();
};

// A feature of phones that loads adverts one by one. The id of an ad unit says which kind of advert to load.
class SingleAdverts : public Extension<SingleAdverts> {
    CLASS()
public:
    virtual Text platformVersion() { return ""; }
    // Starts an advertising platform. The arguments are its name and the program's id there.
    virtual void startPlatform(Text, Text) {}

    virtual Ref<Advert> createVideo(Text) { return make<Advert>(); }
    virtual Ref<Advert> createInterstitial(Text) { return make<Advert>(); }
    Ref<Signal<Text>> failed = make<Signal<Text>>();
};

// An advertising network that loads adverts by itself. Its signals carry a text, which may be JSON.
class AdvertNetwork : public Extension<AdvertNetwork> {
    CLASS()
public:
    virtual void setUserId(Text) {}
    virtual void setDynamicUserId(Text) {}
    virtual void startWithKey(Text) {}
    virtual void validateIntegration() {}

    virtual void showVideo() {}
    Ref<Signal<Text>> videoOpened = make<Signal<Text>>();
    Ref<Signal<Text>> videoClosed = make<Signal<Text>>();
    // Dispatched when videos become available or are no longer available. Carries "true" if a video is available.
    Ref<Signal<Text>> videoAvailabilityChanged = make<Signal<Text>>();
    Ref<Signal<Text>> videoStarted = make<Signal<Text>>();
    Ref<Signal<Text>> videoEnded = make<Signal<Text>>();
    Ref<Signal<Text>> videoRewarded = make<Signal<Text>>();
    Ref<Signal<Text>> videoFailed = make<Signal<Text>>();

    virtual void loadInterstitial() {}
    virtual bool isInterstitialReady() { return false; }
    // Returns true if the player has already seen enough adverts on this occasion, which the argument names (the
    // placement).
    virtual bool isCapped(Text) { return false; }
    virtual void showInterstitial(Text) {}
    Ref<Signal<Text>> interstitialReady = make<Signal<Text>>();
    Ref<Signal<Text>> interstitialLoadFailed = make<Signal<Text>>();
    Ref<Signal<Text>> interstitialOpened = make<Signal<Text>>();
    Ref<Signal<Text>> interstitialClosed = make<Signal<Text>>();
    Ref<Signal<Text>> interstitialShown = make<Signal<Text>>();
    Ref<Signal<Text>> interstitialFailed = make<Signal<Text>>();
    Ref<Signal<Text>> interstitialClicked = make<Signal<Text>>();
};

// The id by which advertisers know the device.
class AdvertisingId : public Extension<AdvertisingId> {
    CLASS()
public:
    virtual void request() {}
    Ref<Signal<Text>> received = make<Signal<Text>>();
};

// Tells advertisers which advert has led to an installation of the game.
class InstallAttribution : public Extension<InstallAttribution> {
    CLASS()
public:
    // Prepares the service. The arguments are the developer's key and, if there is one, the program's id in the store.
    virtual void initialise(Text, Text = nullptr) {}
    virtual void setDebug(bool) {}
    virtual void setCurrency(Text) {}
    virtual void startWithKey(Text, Text = nullptr) {}

    // Asks for the data about the advert that has led to the installation. Afterwards, either `conversionDataReceived`
    // or `conversionDataFailed` is dispatched once.
    virtual void registerForConversionData() {}
    Ref<Signal<Text>> conversionDataReceived = make<Signal<Text>>();
    Ref<Signal<Text>> conversionDataFailed = make<Signal<Text>>();

    virtual void setUserId(Text) {}
    // Tells advertisers about an event in the game. The arguments are the name of the event, and its values as JSON.
    virtual void logEvent(Text, Text) {}
    virtual Text ownId() { return nullptr; }
};
