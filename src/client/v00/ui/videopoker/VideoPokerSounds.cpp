/*
 * Looks up the sound definitions of a video poker room when the room's objects are initialized.
 */
#include "v00/ui/videopoker/VideoPokerSounds.h"

void VideoPokerSounds::init()
{
    instance = this;
    auto sound = [](const char* name) {
        // The names are relative to this prefix, so "wins.Low" ends in "sounds.wins.Low".
        return SoundDefinition::forName(Text("com.orvanta.videopoker.sounds.") + name);
    };
    BetUp = sound("BetUp");
    BetDown = sound("BetDown");
    CardFlip = sound("CardFlip");
    Hold = sound("Hold");
    Unhold = sound("Unhold");
    AutoHold = sound("AutoHold");
    DealButtonClick = sound("DealButtonClick");
    LowWin = sound("wins.Low");
    MediumWin = sound("wins.Medium");
    BigWin = sound("wins.Big");
}
