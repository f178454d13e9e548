#pragma once

#include "starpak/utils/NativeStageMessage.h"

// Asks the player to get a newer version. As long as there are no popups, a notice does.
class NewApplicationVersionPopup : public Object {
    CLASS()
public:
    explicit NewApplicationVersionPopup(bool /*isVersionSupported*/)
    {
        constexpr int kAnHour = 3600000;
        NativeStageMessage::showNotificationImpl("Please update the game to play on.", 0x660000, kAnHour);
    }
};
