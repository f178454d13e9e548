#pragma once

#include "common/sound/SoundPlayer.h"

// The roles by which the sounds of matches and of the booster wheel are played. Some values differ from the constants'
// names, because scripts and clips use them.
class MatchSoundRole : public Object {
    CLASS()
public:
    static constexpr const char* WelcomeVoiceOver = "WelcomeVoiceOver";
    static constexpr const char* MatchesPopupBackground = "MatchesPopupBackground";
    static constexpr const char* InviteButtonClick = "InviteButtonClick";
    static constexpr const char* PollingInvitationRequest = "PollingInvitationRequest";
    static constexpr const char* RandomOpponentFound = "RandomOpponentFound";
    static constexpr const char* AcceptInvitation = "AcceptInvitation";
    static constexpr const char* MatchApproved = "MatchApproved";
    static constexpr const char* MatchIntroduction1 = "MatchIntroduction1";
    static constexpr const char* MatchIntroduction2 = "MatchIntroduction2";
    static constexpr const char* MatchIntroduction3 = "MatchIntroduction3";
    static constexpr const char* AppUserWinsCoins = "AppUserWinsCoins";
    static constexpr const char* OpponentWonSomething = "OpponentWinsScore";
    static constexpr const char* OpponentBecomesLeader = "OpponentBecomesLeader";
    static constexpr const char* AppUserBecomesLeader = "AppUserBecomesLeader";
    static constexpr const char* OpponentLastSpin = "OpponentLastSpin";
    static constexpr const char* OpponentAsksForRematch = "OpponentAsksForRematch";
    static constexpr const char* Booster_FeatureIntro = "gfgsdf";
    static constexpr const char* Booster_ReelSymbolStopSound = "Booster_ReelSymbolStopSound";
    static constexpr const char* Booster_WheelShow = "Booster_WheelShow";
    static constexpr const char* Booster_WheelHide = "Booster_WheelHide";
    static constexpr const char* Booster_WheelSpinStart = "Booster_WheelSpinStart";
    static constexpr const char* Booster_WheelSpinStop = "Booster_WheelSpinStop";
    static constexpr const char* Booster_PrizeScore = "Booster_PrizeScore";
    static constexpr const char* Booster_PrizeSpins = "Booster_PrizeSpins";
    static constexpr const char* FiveSpinsLeftToCompleteMatch = "MatchFiveSpinsToEnd";
    static constexpr const char* MatchResultTie = "MatchResultTie";
    static constexpr const char* MatchResultWin = "MatchResultWin";
    static constexpr const char* MatchResultLose = "MatchResultLost";
    static constexpr const char* MatchBetHigher = "MatchBetHigher";
    static constexpr const char* MatchBetLower = "MatchBetLower";
};

// Plays the sounds of matches and of the booster wheel by their roles.
class MatchSoundPlayer : public SoundPlayer {
    CLASS()
public:
    PROPERTY static Ref<MatchSoundPlayer> instance();
    void init() override;

    static void play(Text role) { instance()->playSound(role); }
    // Returns a function that plays the sound, for use as a step of a sequence.
    static Function<void()> playing(Text role);

    // Starts the background music of the match popups from the beginning. It continues from one popup to the next.
    static void startBackground();
    static void stopBackground(double fadeOutSeconds);

private:
    static inline Ref<MatchSoundPlayer> _instance;
};
