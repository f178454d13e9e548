#pragma once

#include "common/sound/SoundPlayer.h"

// The occasions on which the lobby plays a sound.
class LobbySoundRole : public Object {
    CLASS()
public:
    static constexpr const char* SendGift = "SendGift";
    static constexpr const char* BonusClaim = "BonusClaim";
    static constexpr const char* SuccessfulPayment = "SuccessfulPayment";
    static constexpr const char* FriendsStripeOpen = "FriendsStripeOpen";
    static constexpr const char* FriendsStripeClose = "FriendsStripeClose";
    static constexpr const char* RoomButtonLockedOver = "SlotButtonLockedOver";
    static constexpr const char* RoomButtonOver = "RoomButtonOver";
    static constexpr const char* RoomButtonClick = "SlotButtonClick";
    static constexpr const char* ListNavigationButtonClick = "WorldButtonClick";
    static constexpr const char* LobbyButtonClick = "LobbyButtonClick";
    static constexpr const char* LobbyButtonOver = "LobbyButtonOver";
    static constexpr const char* AmbientBackground = "AmbientBackground";
    static constexpr const char* AmbientBackgroundVIP = "AmbientBackgroundVIP";
};

// Plays the sounds of the lobby, the top bar, the shop and the social screens. LobbySoundRole lists them.
class LobbySoundPlayer : public SoundPlayer {
    CLASS()
public:
    // The shared instance. It is created when it is first needed, and again after a restart.
    PROPERTY static Ref<LobbySoundPlayer> instance();

    void init() override;

private:
    void onRestart();
    static inline Ref<LobbySoundPlayer> _instance;
};
