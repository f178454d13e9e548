/*
 * Draws a pile of chips and a label for an amount, and animates chips to and from it. changeTo()
 * starts a flight and then sets the new amount, while show() draws that amount less what is still
 * in the air. A landing here reduces _arriving and draws again. ChipClipFactory::instance must
 * exist before process(), which draws at once.
 */
#include "v00/ui/table/ChipStack.h"

#include "common/gui/ContainerUtils.h"
#include "common/gui/GuiUtils.h"
#include "common/utils/NumberFormatUtils.h"
#include "platform/tween/Tween.h"
#include "starpak/ui/RaraClip.h"
#include "v00/ui/table/ChipClipFactory.h"

ChipStack::ChipStack(Ref<Container> layer) : _layer(std::move(layer)) {}

void ChipStack::process(Ref<RaraClip> clip)
{
    _clip = clip;
    clip->setTouchable(false);
    show();
}

void ChipStack::setAmount(double amount)
{
    _amount = amount;
    show();
}

void ChipStack::changeTo(double amount, Ref<DisplayObject> place)
{
    double more = amount - _amount;
    if (place && more > 0) {
        // Counted before setAmount() draws, so that the pile doesn't grow early: from 100 to 250,
        // _arriving is 150 and 100 stays shown until the landing.
        _arriving += more;
        fly(more, place, _clip, true);
    } else if (place && more < 0) {
        fly(-more, _clip, place, false);
    }
    setAmount(amount);
}

void ChipStack::fly(double amount, Ref<DisplayObject> from, Ref<DisplayObject> to, bool landsHere)
{
    auto pile = make<Container>();
    pile->setName("movingChips");
    pile->setTouchable(false);
    ChipClipFactory::instance->pileUp(pile, amount);
    GuiUtils::addChildAtLocation(_layer, pile, GuiUtils::convertPoint(from, _layer));
    Point goal = GuiUtils::convertPoint(to, _layer);
    double scale = landsHere ? _clip->scaleX() : 0.6;
    Tween::to(pile, FLIGHT_MILLIS / 1000., {{"x", goal.x}, {"y", goal.y}, {"scaleX", scale}, {"scaleY", scale}},
        {Easing::quadraticInOut})
        ->completed->add(this, [this, pile, amount, landsHere] {
            pile->removeFromParent();
            if (!ChipClipFactory::instance)
                return;
            ChipClipFactory::instance->clear(pile);
            _arriving -= landsHere ? amount : 0;
            show();
        });
}

void ChipStack::show()
{
    // The amount can drop during a flight, for example to 0 with 150 arriving, which would give
    // -150.
    double lying = std::max(_amount - _arriving, 0.);
    // _shown starts as NaN, which equals nothing, so the first call draws even an empty pile.
    if (std::exchange(_shown, lying) == lying)
        return;
    ChipClipFactory::instance->pileUp(part(_clip, "chips"), lying);
    ContainerUtils::setVisible(_clip, "tag", lying > 0);
    ContainerUtils::updateSmartTextField(
        _clip, "amountLabel", NumberFormatUtils::shortenAndFormatNumber(lying, -1, 100));
}
