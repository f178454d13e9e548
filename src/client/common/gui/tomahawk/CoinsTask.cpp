/*
 * Finds the point at which coins start or arrive, and takes the task apart when it is destroyed.
 */
#include "common/gui/tomahawk/CoinsTask.h"

#include "common/gui/GuiUtils.h"
#include "common/gui/StageHelper.h"
#include "platform/tween/Playing.h"

CoinsTask::CoinsTask(
    Ref<DisplayObject> place, Ref<CoinsLauncherConfiguration> configuration, Ref<List<Ref<RaraClip>>> coins)
    : _place(place), _configuration(configuration), _coins(coins)
{
}

Point CoinsTask::middle() const
{
    // The bounds are in the object's own coordinates and needn't start at 0: with x = -50 and a
    // width of 100, the middle is at 0.
    Rectangle bounds = _place->getBounds(_place);
    return GuiUtils::convertPoint(
        _place, StageHelper::virtualStage(), {bounds.x + bounds.width / 2, bounds.y + bounds.height / 2});
}

void CoinsTask::destroy()
{
    // The null list marks a destroyed task, so a second call does nothing.
    if (!_coins)
        return;
    AbstractTask::destroy();
    // This needs the list, so it comes before the references are released. Coins that don't exist
    // yet are null.
    for (auto coin : _coins)
        if (coin)
            Playing::killTweensOf(coin);
    _place = nullptr;
    _configuration = nullptr;
    _coins = nullptr;
}
