#include "v00/ui/slot/rooms/shared/MachineRegularSpinHandler.h"

#include "GameProperties.h"
#include "Platform.h"
#include "common/utils/ClipUtils.h"
#include "data/slot/SpinResult.h"
#include "data/slot/WinScale.h"
#include "v00/ui/slot/ISlotMainStage.h"
#include "v00/ui/slot/SlotTitleView.h"
#include "v00/ui/slot/rooms/mechanic/MechanicRoom.h"
#include "v00/ui/slot/rooms/shared/MachineFreeSpinsHandler.h"
#include "v00/ui/slot/rooms/shared/MachinePresentations.h"
#include "v00/ui/slot/rooms/shared/MachineRoom.h"
#include "v00/ui/slot/win/BigWinAnimationTask.h"

using Regular = MachineRegularSpinHandler;

Ref<TaskSequence> Regular::sequenceNamed(const char* name) const
{
    return make<TaskSequence>(name ? "RegularSpinHandler" + machine->name() + name : nullptr);
}

Ref<TaskSequence> Regular::createNonCancellableTasks()
{
    if (auto replaced = notifyAspect<Ref<TaskSequence>>(machine.hook("createNonCancellableTasks")))
        return *replaced;
    auto tasks = sequenceNamed(machine->freeSpins->nonCancellableName);
    if (!machine->isVideo || !isBackFromBonusFeature()) {
        addGameFeaturesTasks(tasks);
        addOwnFeatureTasks(tasks);
    }
    tasks->appendTask(createMatchBoosterTask());
    tasks->appendTask(createLevelUpTask());
    return tasks;
}

Ref<TaskSequence> Regular::createNoWinTaskSequence()
{
    if (auto replaced = notifyAspect<Ref<TaskSequence>>(machine.hook("createNoWinTaskSequence")))
        return *replaced;
    auto tasks = sequenceNamed(machine->freeSpins->noWinName);
    addNoWinAnimation(tasks);
    tasks->appendAsyncMethod({this, &Regular::updateMessageAreaOnNoWin});
    return tasks;
}

void Regular::addNoWinAnimation(Ref<TaskSequence> tasks)
{
    if (!machine->isVideo)
        tasks->appendMethod({this, &Regular::playFrameIdleAnimation});
}

Ref<TaskSequence> Regular::createWinTaskSequence()
{
    if (auto replaced = notifyAspect<Ref<TaskSequence>>(machine.hook("createWinTaskSequence")))
        return *replaced;
    auto tasks = sequenceNamed(machine->freeSpins->winName);
    addWinTasks(tasks, currentSpinResult()->getWinScale());
    return tasks;
}

void Regular::addWinTasks(Ref<TaskSequence> tasks, Ref<WinScale> winScale)
{
    if (!machine->isVideo)
        addMechanicWin(tasks, winScale);
    else
        addVideoWin(tasks, winScale);
    tasks->appendTask(make<PayoutShoggleTask>(currentSpinResult(), !isDuringMatch(),
        machine->create<VideoPayoutFactory, IPayoutShoggleAnimationFactoryTask>("PayoutShoggleAnimationTaskFactory")));
}

void Regular::addWinSound(Ref<TaskSequence> tasks) { tasks->appendMethod({this, &Regular::playSoundByWinScale, true}); }

void Regular::addVideoWin(Ref<TaskSequence> tasks, Ref<WinScale> winScale)
{
    auto addPaylines = [&] {
        if (machine->freeSpins->presentsPaylines)
            tasks->appendTask(createPresentationTask());
    };
    auto addLights = [&] {
        if (machine->freeSpins->animatesFrame)
            tasks->appendMethod({this, &Regular::playFrameAnimation});
    };
    tasks->appendMethod({this, &Regular::disableSpinButtonByWinScale});
    tasks->appendMethod({this, &Regular::showDoubleUpButton});
    if (winScale->isBigOrAbove()) {
        addPaylines();
        addWinSound(tasks);
        tasks->appendMethod({this, &Regular::tickupSlotViewsWithWinAmount});
        tasks->appendTask(make<GenericBigWinAnimationTask222>());
        addLights();
        return;
    }
    addWinSound(tasks);
    if (winScale->order() >= WinScale::Medium->order()) {
        tasks->appendMethod({this, &Regular::playMessageAreaAnimation, true});
        addLights();
    }
    tasks->appendMethod({this, &Regular::tickupSlotViewsWithWinAmount});
    addPaylines();
    tasks->appendTask(machine->create<VideoShowcaseTask, ITask>("SymbolsShowcaseTask"));
}

void Regular::addMechanicWin(Ref<TaskSequence> tasks, Ref<WinScale> winScale)
{
    tasks->appendMethod({this, &Regular::showDoubleUpButton});
    if (winScale->isBigOrAbove()) {
        tasks->appendMethod({this, &Regular::disableSpinButtonByWinScale});
        addWinSound(tasks);
        tasks->appendTask(make<GenericWinAnimationTask_Mechanic>());
        tasks->appendMethod({this, &Regular::playFrameAnimation});
        tasks->appendMethod({this, &Regular::updateSlotViewsWithWinAmount});
        return;
    }
    if (winScale->order() >= WinScale::Medium->order()) {
        tasks->appendMethod({this, &Regular::hijackSpinButton});
        addWinSound(tasks);
        tasks->appendMethod({this, &Regular::playTitleAnimation});
        tasks->appendMethod({this, &Regular::playMessageAreaAnimation, true});
        tasks->appendMethod({this, &Regular::tickupSlotViewsWithWinAmount});
    } else {
        tasks->appendMethod({this, &Regular::tickupSlotViewsWithWinAmount});
        addWinSound(tasks);
    }
    tasks->appendMethod({this, &Regular::playFrameAnimation});
    tasks->appendTask(machine->create<VideoShowcaseTask, ITask>("SymbolsShowcaseTask"));
}

void Regular::playFrameAnimation()
{
    if (notifyAspect(machine.hook("playFrameAnimation")))
        return;
    auto lights = MachineRoom::instance->frameAnimationManager;
    auto winScale = currentSpinResult()->getWinScale();
    if (!machine->isVideo)
        lights->playAnimationByWinScale(winScale);
    else if (winScale == WinScale::Medium || winScale == WinScale::MediumPlus)
        lights->playOnMediumWin();
    else
        lights->playOnBigWin();
}

void Regular::playFrameIdleAnimation()
{
    if (!notifyAspect(machine.hook("playFrameIdleAnimation")))
        MachineRoom::instance->frameAnimationManager->playIdleAnimation();
}

void Regular::playTitleAnimation()
{
    if (notifyAspect(machine.hook("playTitleAnimation")))
        return;
    auto title = slotMainStage()->slotTitle();
    if (GameProperties::getPlatform()->isCanvasOrWindows() && title && title->mainGame())
        ClipUtils::gotoAndPlayIfExists(title->mainGame(), "#OnMediumWin");
}
