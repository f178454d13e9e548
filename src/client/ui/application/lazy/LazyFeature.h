#pragma once

#include "ui/application/lazy/FeatureUrl.h"

// The packages that a screen, popup or effect needs before it is shown:
//
//     auto packages = LazyFeature::VipPopup->urlsAsStrings();
class LazyFeature : public Object {
    CLASS()
public:
    static inline Ref<LazyFeature> General, TopBar, Lobby, Lobby_Mirtaz, LobbyTutorial, RoomLoader, ServerTesting,
        SlotRoomLeaderboard, SlotLeaderboardEndedPopup, SlotLeaderboardResultPopup, SlotLeaderboardListPopup,
        SlotLeaderboardDataPopup, TournamentGameView, TournamentJoinPopup, TournamentEndedPopup, TournamentHistoryPopup,
        TournamentLeaderboardPopup, OrvixMatchesInvitationPopup, OrvixMatchesInviteFriendPopup, OrvixMatchesDuringMatch,
        OrvixMatchesEndedPopup, OrvixMatchesNotification_MatchEnded, OrvixMatchesNotification_FriendMatchInvitation,
        PurchaseProcessPopup, PurchaseSuccessPopup, VideoAdAvailabilityPopup, DoubleUp, GiftsPopup, TextureViewerPopup,
        DemoHookPopup, RateUsPopup, EmailCapturePopup, PromotionPopups, VipPopup, VipLevelUpPopup, VipBenefitsPopup,
        ExitPopup, YesNoPopup, FacebookConnectPopup, FacebookSuccessPopup, AppleSuccessPopup, FacebookErrorPopup,
        AppleErrorPopup, FacebookLikePopup, LobbyLazySounds, ParticleTester;
    // Creates all features for the edition and the platform of this process.
    static void init();

    // Creates a feature with these package files, except those that this edition or platform doesn't use.
    LazyFeature(Text name, Ref<List<Ref<FeatureUrl>>> featureUrls);
    // Creates a feature with one package, given as a text, or with a list of them.
    static Ref<LazyFeature> create(Text name, Value stringOrCollection);
    static Ref<LazyFeature> forUrl(Text name, Text url);

    // Called when the server has sent the list of its files. Determines which package files all features use, including
    // those that replace built-in ones.
    static void initAfterLoginResponse();
    static Text getPlayerProfilePopupPakUrl();

    PROPERTY const Text& name() const { return _name; }
    PROPERTY Ref<List<Ref<FeatureUrl>>> featureUrls() const { return _featureUrls; }
    // Returns the feature's only file. Throws an error if there isn't exactly one.
    PROPERTY Ref<FeatureUrl> featureUrl();
    // The URLs of the feature's packages. This is a new list, which the caller may change.
    PROPERTY Ref<List<Text>> urlsAsStrings();
    // Returns the feature's file with this URL, or null if there is none.
    Ref<FeatureUrl> getFeatureUrl(Text url);
    bool isMediaLoaded();

private:
    // All features that have files, in the order in which they were created.
    static inline Ref<List<Ref<LazyFeature>>> _all;

    Text _name;
    Ref<List<Ref<FeatureUrl>>> _featureUrls = make<List<Ref<FeatureUrl>>>();
};
