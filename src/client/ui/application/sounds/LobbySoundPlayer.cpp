/*
 * Keeps one shared player that maps the roles of the lobby to its sounds. The first call of
 * instance() creates and fills it and registers onRestart, which discards it, so that the next
 * call builds a new one.
 */
#include "ui/application/sounds/LobbySoundPlayer.h"

#include "ApplicationRestartHelper.h"

using Role = LobbySoundRole;

// The key is the value of the role, which can differ from its constant's name: RoomButtonClick is
// stored under "SlotButtonClick".
static constexpr struct {
    const char *role, *linkageName;
} kSounds[] = {
    {Role::SendGift, "com.orvanta.lobby.SendGift"},
    {Role::BonusClaim, "com.orvanta.lobby.BonusClaim"},
    {Role::SuccessfulPayment, "com.orvanta.lobby.SuccessfulPayment"},
    {Role::FriendsStripeOpen, "com.orvanta.lobby.FriendsStripeOpen"},
    {Role::FriendsStripeClose, "com.orvanta.lobby.FriendsStripeClose"},
    {Role::RoomButtonLockedOver, "com.orvanta.lobby.RoomButtonLockedOver"},
    {Role::RoomButtonOver, "com.orvanta.lobby.RoomButtonOver"},
    {Role::RoomButtonClick, "com.orvanta.lobby.RoomButtonClick"},
    {Role::ListNavigationButtonClick, "com.orvanta.lobby.ListNavigationButtonClick"},
    {Role::LobbyButtonClick, "com.orvanta.lobby.LobbyButtonClick"},
    {Role::LobbyButtonOver, "com.orvanta.lobby.LobbyButtonOver"},
    {Role::AmbientBackground, "com.orvanta.lobby.sounds.AmbientBackground"},
    {Role::AmbientBackgroundVIP, "com.orvanta.lobby.sounds.AmbientBackgroundVIP"},
};

Ref<LobbySoundPlayer> LobbySoundPlayer::instance()
{
    if (!_instance) {
        auto player = make<LobbySoundPlayer>();
        // The player is shared after init has finished, so callers don't get one without sounds.
        player->init();
        _instance = player;
        ApplicationRestartHelper::onNextRestart({player, &LobbySoundPlayer::onRestart});
    }
    return _instance;
}

void LobbySoundPlayer::init()
{
    SoundPlayer::init();
    for (auto& sound : kSounds)
        putSound(sound.role, sound.linkageName);
    updateFromSoundDictionary("com.orvanta.lobby.SoundDictionary");
}

void LobbySoundPlayer::onRestart()
{
    // Cleared before destroy(), so that instance() can't return a player that is being destroyed.
    _instance = nullptr;
    destroy();
}
