/*
 * Keeps a single panel that counts the spins of the current slot room. instance() only creates the
 * object; init() must follow while a slot room exists, to show the clip and listen to the room.
 * Every change of the count goes through setCount(), and remove() ends the panel.
 */
#include "ui/application/demo/SlotSpinCounterPanel.h"

#include "common/gui/ContainerUtils.h"
#include "common/gui/GuiUtils.h"
#include "common/gui/LongTouchHelper.h"
#include "common/gui/SmartButton.h"
#include "common/gui/StageHelper.h"
#include "common/gui/StageLayer.h"
#include "common/utils/DestroyUtils.h"
#include "starpak/ui/RaraClip.h"
#include "v00/ui/slot/SlotRoomManager.h"
#include "v00/ui/slot/SlotRoomSignals.h"
#include "v00/ui/slot/reels/ISlotReelsManager.h"

Ref<SlotSpinCounterPanel> SlotSpinCounterPanel::instance()
{
    if (!_instance)
        _instance = make<SlotSpinCounterPanel>();
    return _instance;
}

void SlotSpinCounterPanel::init()
{
    auto room = SlotRoomManager::instance;
    room->signals()->roomDestroying()->addOnce(this, &SlotSpinCounterPanel::remove);
    _clip = GuiUtils::createClip("com.orvanta.SpinCounterPanel");
    StageHelper::addChild(_clip, StageLayer::TopBar);
    place();
    StageHelper::resize()->add(this, &SlotSpinCounterPanel::place);
    _button = _clip->fishSmartButton("counterPanelButton");
    _button->clicked()->add(this, &SlotSpinCounterPanel::setCount, 0);
    _button->longTouchHelper()->longTouched()->add(this, &SlotSpinCounterPanel::remove);
    room->slotReelsManager()->spinStarted()->add(this, [this] { setCount(_count + 1); });
    // Needs _button, which holds the label.
    setCount(0);
}

// Aligns the right edge with the stage: a width of 1000 and a clip of 120 give x = 880. It runs
// again at each resize.
void SlotSpinCounterPanel::place() { _clip->setX(StageHelper::virtualStageWidth() - _clip->width()); }

void SlotSpinCounterPanel::setCount(int count)
{
    _count = count;
    ContainerUtils::updateSmartTextField(_button->raraClip(), "countLabel", Text::of(count));
}

void SlotSpinCounterPanel::remove()
{
    // Ends the listening to the stage, which outlives the panel.
    endCallbacks(this);
    GuiUtils::removeFromParent(_clip);
    _button = DestroyUtils::destroy(_button);
    // Comes last, since it may release the last reference to this object.
    _instance = nullptr;
}
