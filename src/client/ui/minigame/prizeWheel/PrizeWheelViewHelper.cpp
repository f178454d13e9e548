/*
 * Matches the prizes to the wheel's slices by position and derives the wheel's style from the
 * clip. init() has to succeed before prizeWheelStyle() is called, because that reads the wheel
 * found there without a null check.
 */
#include "ui/minigame/prizeWheel/PrizeWheelViewHelper.h"

#include "common/gui/prizewheel/PrizeWheelSpinConfiguration.h"
#include "common/utils/ListSearch.h"
#include "data/prizewheel/PrizeWheelPrize.h"
#include "starpak/ui/RaraClip.h"
#include "ui/minigame/CustomizedView.h"

void PrizeWheelViewHelper::init()
{
    _wheel = _view->fishRaraClip("prizeWheel");
    if (!_wheel)
        throw Error(_view->getFullyQualifiedName() + " has no prizeWheel");
    for (int i = 0; auto& prize : presentIn(_prizes)) {
        // The index advances even if the slice is missing, so the third prize still goes to
        // "prize2" when the clip lacks "prize1".
        auto slice = _wheel->fishRaraClip(Text("prize") + i++);
        if (!slice)
            continue;
        auto controls = make<ViewControlsProcessor>(slice);
        controls->gotoLabel("prizeArt", "#" + prize->programName, Text("#") + Value(prize->prizeType));
        // A multiplier is shown as what it yields for this bet; other types show their plain
        // amount.
        controls->showNumber("amountLabel",
            prize->prizeType == PrizeWheelPrizeType::Multiplier ? prize->computePrize(_bet) : prize->amount);
    }
}

Ref<PrizeWheelStyle> PrizeWheelViewHelper::prizeWheelStyle() const
{
    return _wheel->containsClientProperty("REEL_HEIGHT") ? PrizeWheelStyle::Reel.ref() : PrizeWheelStyle::Pizza.ref();
}
