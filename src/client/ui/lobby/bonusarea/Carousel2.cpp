/*
 * Fills a holder with numbered component clips and lets a timer hide the current one and show the
 * next, in a circle. init() must run first, as it fills the list that onSecond() indexes.
 */
#include "ui/lobby/bonusarea/Carousel2.h"

#include "common/gui/GuiUtils.h"
#include "common/gui/SmartButton.h"
#include "common/utils/ClipUtils.h"
#include "platform/display/OnStage.h"
#include "starpak/RaraPakLibrary.h"
#include "starpak/ui/RaraClip.h"
#include "ui/GameTimer.h"

void Carousel2::init()
{
    auto holder = _clip->fishRaraClip("componentHolder");
    if (!holder)
        return;
    holder->removeAll();
    // Stops at the first gap: with Component0, Component1 and Component3, two are shown.
    for (int i = 0; RaraPakLibrary::hasLinkage(_prefix + ".Component" + i); ++i) {
        auto component = GuiUtils::createClip(_prefix + ".Component" + i);
        holder->addChild(component);
        ClipUtils::gotoVisible(component, i == 0, false);
        _components->push(component);
    }
    // A single component stays visible without a timer. An empty list never reaches the modulo in
    // onSecond().
    if (_components->size() > 1)
        listenOnStage(_clip, GameTimer::instance()->application(), {this, &Carousel2::onSecond});
}

Ref<SmartButton> Carousel2::getSmartButtonByName(Text name) const { return _clip->fishSmartButton(name); }

void Carousel2::onSecond()
{
    if (++_seconds < _clip->getClientProperty("secondsPerComponent", 4).toNumber())
        return;
    _seconds = 0;
    ClipUtils::gotoVisible(_components[_index], false, true);
    _index = (_index + 1) % _components->size();
    ClipUtils::gotoVisible(_components[_index], true, true);
}
