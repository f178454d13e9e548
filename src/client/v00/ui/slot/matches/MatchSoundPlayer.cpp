/*
 * Maps the roles of match sounds to their names in the packages and plays them through one shared
 * player. The player is created at the first call of instance(), which also registers all the
 * sounds, so callers need no setup. Sounds are requested by role only, and a new role needs a row
 * in the table to be registered.
 */
#include "v00/ui/slot/matches/MatchSoundPlayer.h"

using Role = MatchSoundRole;

// The sound roles, each with the last part of its sound's name in the packages.
static constexpr std::pair<const char*, const char*> kSounds[] = {
    {Role::WelcomeVoiceOver, "WelcomeVoiceOver"},
    {Role::MatchesPopupBackground, "MatchesPopupBackground"},
    {Role::InviteButtonClick, "InviteRandomOpponentButton"},
    {Role::PollingInvitationRequest, "PollingInvitationRequest"},
    {Role::RandomOpponentFound, "RandomOpponentFound"},
    {Role::AcceptInvitation, "AcceptInvitation"},
    {Role::MatchApproved, "MatchApproved"},
    {Role::MatchIntroduction1, "MatchIntroduction1"},
    {Role::MatchIntroduction2, "MatchIntroduction2"},
    {Role::MatchIntroduction3, "MatchIntroduction3"},
    {Role::AppUserWinsCoins, "AppUserWinsCoins"},
    {Role::OpponentWonSomething, "OpponentWonSomething"},
    {Role::OpponentBecomesLeader, "OpponentBecomesLeader"},
    {Role::AppUserBecomesLeader, "AppUserBecomesLeader"},
    {Role::OpponentLastSpin, "OpponentLastSpin"},
    {Role::OpponentAsksForRematch, "RematchAsked"},
    {Role::Booster_FeatureIntro, "booster.FeatureIntro"},
    {Role::Booster_ReelSymbolStopSound, "booster.ReelSymbolStopSound"},
    {Role::Booster_WheelShow, "booster.WheelShow"},
    {Role::Booster_WheelHide, "booster.WheelHide"},
    {Role::Booster_WheelSpinStart, "booster.WheelSpinStart"},
    {Role::Booster_WheelSpinStop, "booster.WheelSpinStop"},
    {Role::Booster_PrizeScore, "booster.PrizeScore"},
    {Role::Booster_PrizeSpins, "booster.PrizeSpins"},
    {Role::FiveSpinsLeftToCompleteMatch, "FiveSpinsLeftToCompleteMatch"},
    {Role::MatchResultTie, "MatchResultTie"},
    {Role::MatchResultWin, "MatchResultWin"},
    {Role::MatchResultLose, "MatchResultLose"},
    {Role::MatchBetHigher, "MatchBetHigher"},
    {Role::MatchBetLower, "MatchBetLower"},
};

Ref<MatchSoundPlayer> MatchSoundPlayer::instance()
{
    if (!_instance) {
        _instance = make<MatchSoundPlayer>();
        _instance->init();
    }
    return _instance;
}

void MatchSoundPlayer::init()
{
    SoundPlayer::init();
    // The role and the name can differ: OpponentAsksForRematch is registered with
    // "com.orvanta.matches.sounds.RematchAsked".
    for (auto [role, name] : kSounds)
        putSound(role, Text("com.orvanta.matches.sounds.") + name);
}

Function<void()> MatchSoundPlayer::playing(Text role)
{
    // Plays nothing yet, but returns a function for a later step of a sequence. The role is copied
    // into it, so the caller may change its own variable afterwards.
    return {instance(), [role] { play(role); }};
}

void MatchSoundPlayer::startBackground()
{
    // Stopping first keeps a second call from laying another endless loop over the first.
    instance()->stopSound(Role::MatchesPopupBackground);
    instance()->playSoundInfinitely(Role::MatchesPopupBackground);
}

void MatchSoundPlayer::stopBackground(double fadeOutSeconds)
{
    // The voice ends without a fade; the given time applies only to the background.
    instance()->stopSound(Role::WelcomeVoiceOver);
    instance()->stopSound(Role::MatchesPopupBackground, fadeOutSeconds);
}
