#pragma once

#include "platform/extensions/Extension.h"

// One video or one interstitial, which is loaded and then shown once.
class Advert : public Object {
    CLASS()
public:
    virtual void load() { failed->dispatch(kNotAvailable); }
    virtual void show() { failed->dispatch(kNotAvailable); }
    virtual void dispose() {}

    Ref<Signal<>> loaded = make<Signal<>>();
    Ref<Signal<>> opened = make<Signal<>>();
    // The player has watched a video for long enough.
    Ref<Signal<>> rewarded = make<Signal<>>();
    Ref<Signal<>> closed = make<Signal<>>();
    // To load or to show.
    Ref<Signal<Text>> failed = make<Signal<Text>>();
};

// Adverts that are loaded one by one, by the id of their unit.
class SingleAdverts : public Extension<SingleAdverts> {
    CLASS()
public:
    virtual Text platformVersion() { return ""; }
    // With the platform's name, and the program's id there.
    virtual void startPlatform(Text, Text) {}

    virtual Ref<Advert> createVideo(Text) { return make<Advert>(); }
    virtual Ref<Advert> createInterstitial(Text) { return make<Advert>(); }
    Ref<Signal<Text>> failed = make<Signal<Text>>();
};

// A network that keeps adverts ready by itself. Each event carries a text, which may be JSON.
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
    // "true" when there is one.
    Ref<Signal<Text>> videoAvailabilityChanged = make<Signal<Text>>();
    Ref<Signal<Text>> videoStarted = make<Signal<Text>>();
    Ref<Signal<Text>> videoEnded = make<Signal<Text>>();
    Ref<Signal<Text>> videoRewarded = make<Signal<Text>>();
    Ref<Signal<Text>> videoFailed = make<Signal<Text>>();
    Ref<Signal<Text>> videoClicked = make<Signal<Text>>();

    virtual void loadInterstitial() {}
    virtual bool isInterstitialReady() { return false; }
    // Whether the player has seen enough of that placement.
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

// Tells whoever advertises the game which advert has led to an install.
class InstallAttribution : public Extension<InstallAttribution> {
    CLASS()
public:
    // With the developer's key and, where there is one, the program's id in the store.
    virtual void initialise(Text, Text = nullptr) {}
    virtual void setDebug(bool) {}
    virtual void setCurrency(Text) {}
    virtual void startWithKey(Text, Text = nullptr) {}

    // One of the two events follows, once.
    virtual void registerForConversionData() {}
    Ref<Signal<Text>> conversionDataReceived = make<Signal<Text>>();
    Ref<Signal<Text>> conversionDataFailed = make<Signal<Text>>();

    virtual void setUserId(Text) {}
    // With its values as JSON.
    virtual void logEvent(Text, Text) {}
    virtual Text ownId() { return nullptr; }
};
