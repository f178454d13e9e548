/*
 * Looks up the bonus game's container on the stage. Without that clip, changes of visibility are
 * ignored.
 */
#include "v00/ui/slot/bonusGames/BonusGameComponentHolder.h"

#include "starpak/ui/RaraClip.h"

void BonusGameComponentHolder::processClip(Ref<RaraClip> mainClip)
{
    _holder = mainClip->fishRaraClip("_bonusGameHolder");
}

void BonusGameComponentHolder::setVisible(bool visible)
{
    if (_holder)
        _holder->putClientProperty("_visible", visible);
}
