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
    // Makes these, for the edition and the platform of this process.
    static void init();

    // Keeps the files that this edition and platform get.
    LazyFeature(Text name, Ref<List<Ref<FeatureUrl>>> featureUrls);
    // Of one text, or a list of them.
    static Ref<LazyFeature> create(Text name, Value stringOrCollection);
    static Ref<LazyFeature> forUrl(Text name, Text url);

    // Once the server has said which files there are: turns all templates into paths, and puts the packages in place
    // that override built-in ones.
    static void initAfterLoginResponse();
    static Text getPlayerProfilePopupPakUrl();

    PROPERTY const Text& name() const { return _name; }
    PROPERTY Ref<List<Ref<FeatureUrl>>> featureUrls() const { return _featureUrls; }
    // Of a feature with a single file; an error for another.
    PROPERTY Ref<FeatureUrl> featureUrl();
    // A new list, which the caller may add to.
    PROPERTY Ref<List<Text>> urlsAsStrings();
    // Null when it has no such file.
    Ref<FeatureUrl> getFeatureUrl(Text url);
    bool isMediaLoaded();

private:
    // Those with a file, in the order in which they were made.
    static inline Ref<List<Ref<LazyFeature>>> _all;

    Text _name;
    Ref<List<Ref<FeatureUrl>>> _featureUrls = make<List<Ref<FeatureUrl>>>();
};
