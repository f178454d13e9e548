/*
 * Builds the role by putting "Win" before the name of the scale, so a scale named "Big" gives
 * "WinBig".
 */
#include "v00/ui/slot/win/GameControllerUtils.h"

#include "data/slot/SpinResult.h"
#include "data/slot/WinScale.h"

Text GameControllerUtils::findBestSound(Ref<SpinResult> spinResult)
{
    return findBestSoundByScale(spinResult->getWinScale());
}

Text GameControllerUtils::findBestSoundByScale(Ref<WinScale> winScale)
{
    return winScale == WinScale::None || winScale == WinScale::Epic ? Text() : "Win" + winScale->name();
}
