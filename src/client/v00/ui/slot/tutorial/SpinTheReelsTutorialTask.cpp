/*
 * Dims the main stage and shows a hint on the spin button until a spin is requested. There are two
 * ways out: a click, which is intercepted and kept, and a spin request, which has no click to
 * keep. Both go through hideHint(), whose closing animation leads to onHintHidden(), where a kept
 * click is executed and the task completes.
 */
#include "v00/ui/slot/tutorial/SpinTheReelsTutorialTask.h"

#include "common/gui/GuiUtils.h"
#include "common/utils/ClipUtils.h"
#include "gameBase/popups/ContainerDimmer.h"
#include "starpak/ui/RaraClip.h"
#include "ui/application/ApplicationGameView.h"
#include "v00/ui/slot/ISlotMainStage.h"
#include "v00/ui/slot/SlotRoomManager.h"
#include "v00/ui/slot/SlotRoomSignals.h"
#include "v00/ui/slot/controls/SlotSpinButton.h"

static constexpr double kDimmerStrength = 0.7;

void SpinTheReelsTutorialTask::executeImpl(Ref<ExecutionContext>)
{
    auto room = SlotRoomManager::instance;
    if (ApplicationGameView::currentView() == ApplicationGameView::Room && room)
        _spinButton = room->slotMainStage()->spinButton();
    if (_spinButton && _spinButton->component())
        _hint = _spinButton->component()->fishRaraClip("mobileSpinTutorial");
    if (!_hint) {
        _spinButton = nullptr;
        dispatchComplete();
        return;
    }
    _spinButton->setHijackSpinClick({this, &SpinTheReelsTutorialTask::onSpinClicked});
    // Automatic spins start without a click on the button.
    room->signals()->spinRequest()->addOnce(this, &SpinTheReelsTutorialTask::hideHint);
    _dimmer = make<ContainerDimmer>(room->getMainStageClip(), kDimmerStrength);
    _dimmer->install();
    ClipUtils::gotoAndStopIfExists(_hint, "#ShowSpinTutorial");
}

void SpinTheReelsTutorialTask::onSpinClicked(Function<void()> click)
{
    _heldClick = click;
    hideHint();
}

void SpinTheReelsTutorialTask::hideHint()
{
    // The dimmer doubles as the flag that the hint is open, so a second call, such as from a spin
    // request after a click, changes nothing.
    if (!_dimmer)
        return;
    _spinButton->setHijackSpinClick(nullptr);
    std::exchange(_dimmer, nullptr)->uninstall();
    ClipUtils::gotoAndPlay(_hint, "#HideSpinTutorial", {this, &SpinTheReelsTutorialTask::onHintHidden});
}

void SpinTheReelsTutorialTask::onHintHidden()
{
    // Emptied before the call, so that the click can run only once.
    if (auto click = std::exchange(_heldClick, nullptr))
        click();
    _spinButton = nullptr;
    GuiUtils::removeFromParent(std::exchange(_hint, nullptr));
    dispatchComplete();
}
