#include "v00/ui/slot/win/WinPresentationTask.h"

#include "common/gui/GuiUtils.h"
#include "common/tasks/TaskRace.h"
#include "common/tasks/TaskSequence.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/DestroyUtils.h"
#include "data/lobby/RoomState.h"
#include "data/slot/SpinResult.h"
#include "data/slot/SpinResultFeatures.h"
#include "data/slot/WinScale.h"
#include "platform/log/Log.h"
#include "starpak/ui/RaraClip.h"
#include "v00/data/slot/SlotSoundRole.h"
#include "v00/ui/slot/ISlotMainStage.h"
#include "v00/ui/slot/ISlotRoomManager.h"
#include "v00/ui/slot/SlotMachinePm.h"
#include "v00/ui/slot/SlotRoomManager.h"
#include "v00/ui/slot/controls/SlotMessageArea.h"
#include "v00/ui/slot/controls/SlotSpinButton.h"
#include "v00/ui/slot/reels/IReelsFrameView.h"
#include "v00/ui/slot/reels/ISlotReelsManager.h"
#include "v00/ui/slot/reels/PaylinesView.h"
#include "v00/ui/slot/reels/SlotReelViewLayoutDefinition.h"
#include "v00/ui/slot/reels/WinPaintLayer.h"
#include "v00/ui/slot/sound/SlotSoundPlayer.h"

static constinit Log logger(FiveOfAKindTask::record);

static constexpr double kDimmerFadeSeconds = 0.5;

// Null once the room is being left.
static Ref<ISlotMainStage> mainStage()
{
    return SlotRoomManager::instance ? SlotRoomManager::instance->slotMainStage() : nullptr;
}

static Ref<IPaylinesView> paylinesOf(const Ref<ISlotReelsManager>& reels)
{
    auto frame = reels->reelsFrameView();
    return frame ? frame->paylinesView() : nullptr;
}

static Ref<SpinResult> resultOf(const Ref<SlotMachinePm>& slotPm)
{
    return slotPm->roomState()->getCurrentSpinResult();
}

// ---- WinPresentationTask ----

WinPresentationTask::WinPresentationTask(bool shouldPerformFiveOfAKind, bool shouldPerformPaylinesIntro)
    : _shouldPerformFiveOfAKind(shouldPerformFiveOfAKind), _shouldPerformPaylinesIntro(shouldPerformPaylinesIntro),
      _slotPm(SlotMachinePm::instance), _slotReelsManager(SlotRoomManager::instance->slotReelsManager())
{
}

bool WinPresentationTask::wantsToStart(Ref<ExecutionContext>)
{
    if (notifyAspect<"WinPresentationTask.wantsToStart">(this))
        return replacedResult<bool>();
    return _shouldPerformFiveOfAKind || _shouldPerformPaylinesIntro;
}

void WinPresentationTask::executeImpl(Ref<ExecutionContext>)
{
    if (notifyAspect<"WinPresentationTask.executeImpl">(this))
        return;
    _winScale = resultOf(_slotPm)->getWinScale();

    auto tasks = _tasks = make<TaskSequence>("WinPresentationTask.executeImpl._tasks");
    tasks->setSkipsFailures(true);
    tasks->appendMethod({this, &WinPresentationTask::hijackSpinButton});
    if (_winScale->isBigOrAbove())
        tasks->appendMethod({this, &WinPresentationTask::updateMessageAreaText});
    tasks->appendTask(createParts());
    if (!_winScale->isBigOrAbove())
        tasks->appendMethod({this, &WinPresentationTask::uninstallDimmer});
    tasks->getCompleteSignal()->addOnce({this, &WinPresentationTask::onTaskComplete});
    tasks->execute();
    notifyAspect<"WinPresentationTask.after">(this, tasks);
}

Ref<ITask> WinPresentationTask::createParts()
{
    auto parts = make<TaskRace>("WinPresentationTask.executeImpl.race");
    bool dims = false;
    if (_shouldPerformFiveOfAKind) {
        auto fiveOfAKind = make<FiveOfAKindTask>(_slotPm, _slotReelsManager);
        dims = fiveOfAKind->wantsToStart();
        parts->appendTask(fiveOfAKind);
    }
    if (_shouldPerformPaylinesIntro) {
        auto intro = make<PaylinesIntroTask>(_slotPm, _slotReelsManager);
        dims = dims || intro->shouldInstallDimmer() || _winScale->isBigOrAbove();
        parts->appendTask(intro);
    }
    if (dims)
        parts->appendMethod({this, &WinPresentationTask::installDimmer});
    return parts;
}

void WinPresentationTask::hijackSpinButton()
{
    if (!notifyAspect<"WinPresentationTask.hijackSpinButton">(this))
        mainStage()->spinButton()->setHijackSpinClick({this, &WinPresentationTask::onSpinButtonClicked});
}

void WinPresentationTask::updateMessageAreaText()
{
    if (!notifyAspect<"WinPresentationTask.updateMessageAreaText">(this))
        mainStage()->slotMessageArea()->setLocalizedText("big_win");
}

void WinPresentationTask::onSpinButtonClicked()
{
    if (notifyAspect<"WinPresentationTask.onSpinButtonClicked">(this))
        return;
    cancel();
    dispatchComplete();
}

void WinPresentationTask::installDimmer()
{
    if (!notifyAspect<"WinPresentationTask.installDimmer">(this))
        _slotReelsManager->installDimmer(kDimmerFadeSeconds);
}

void WinPresentationTask::uninstallDimmer()
{
    if (!notifyAspect<"WinPresentationTask.uninstallDimmer">(this) && !std::exchange(_uninstalling, true))
        _slotReelsManager->uninstallDimmer(kDimmerFadeSeconds);
}

void WinPresentationTask::onTaskComplete()
{
    if (notifyAspect<"WinPresentationTask.onTaskComplete">(this))
        return;
    dispose();
    dispatchComplete();
}

void WinPresentationTask::cancel()
{
    if (notifyAspect<"WinPresentationTask.cancel">(this) || !_tasks)
        return;
    if (!_winScale->isBigOrAbove())
        uninstallDimmer();
    dispose();
}

void WinPresentationTask::dispose()
{
    if (notifyAspect<"WinPresentationTask.dispose">(this))
        return;
    if (auto stage = mainStage(); stage && stage->spinButton())
        stage->spinButton()->setHijackSpinClick(nullptr);
    if (auto paylines = paylinesOf(_slotReelsManager))
        paylines->setVisible(false);
    DestroyUtils::destroy(std::exchange(_tasks, nullptr));
    _slotPm = nullptr;
    _slotReelsManager = nullptr;
}

// ---- FiveOfAKindTask ----

FiveOfAKindTask::FiveOfAKindTask(Ref<SlotMachinePm> slotPm, Ref<ISlotReelsManager> slotReelsManager)
    : _slotPm(slotPm), _slotReelsManager(slotReelsManager)
{
}

bool FiveOfAKindTask::wantsToStart(Ref<ExecutionContext>)
{
    if (notifyAspect<"FiveOfAKindTask.wantsToStart">(this))
        return replacedResult<bool>();
    auto payouts = resultOf(_slotPm)->getPayoutSpinResultFeatures();
    return std::ranges::any_of(
        payouts->items(), [this](auto& payout) { return payout->symbolCount() == _slotReelsManager->getReelCount(); });
}

void FiveOfAKindTask::executeImpl(Ref<ExecutionContext>)
{
    if (notifyAspect<"FiveOfAKindTask.executeImpl">(this))
        return;
    try {
        _clip = GuiUtils::createClip("com.orvanta.wins.FiveOfAKind");
    } catch (const std::exception& error) {
        logger.error(Error::from(error).message());
        onTaskComplete();
        notifyAspect<"FiveOfAKindTask.executeImpl.after">(this, nullptr);
        return;
    }
    auto mainClip = mainStage()->mainRaraClip();
    _clip->setTouchable(false);
    mainClip->addChild(_clip);
    // For art that serves machines whose reels stand in different places.
    if (_clip->getClientProperty("centerOnReels").toBoolean()) {
        Point middle = _slotReelsManager->definition()->getMiddlePoint();
        GuiUtils::setLocation(_clip, GuiUtils::convertPoint(_slotReelsManager->getWinPaintLayer(), mainClip, middle));
    }

    auto tasks = _tasks = make<TaskSequence>("FiveOfAKindTask.executeImpl.tasks");
    tasks->appendMethod({this, &FiveOfAKindTask::playSound});
    tasks->appendClipPlay(_clip, "#PlayAnimation");
    tasks->getCompleteSignal()->addOnce({this, &FiveOfAKindTask::onTaskComplete});
    tasks->execute();
    notifyAspect<"FiveOfAKindTask.executeImpl.after">(this, tasks);
}

void FiveOfAKindTask::playSound()
{
    if (!notifyAspect<"FiveOfAKindTask.playSound">(this))
        SlotSoundPlayer::instance()->playSound(SlotSoundRole::FiveOfAKind);
}

void FiveOfAKindTask::onTaskComplete()
{
    if (notifyAspect<"FiveOfAKindTask.onTaskComplete">(this))
        return;
    dispose();
    dispatchComplete();
}

void FiveOfAKindTask::cancel()
{
    if (!notifyAspect<"FiveOfAKindTask.cancel">(this))
        dispose();
}

void FiveOfAKindTask::dispose()
{
    if (notifyAspect<"FiveOfAKindTask.dispose">(this))
        return;
    DestroyUtils::destroy(std::exchange(_tasks, nullptr));
    GuiUtils::removeFromParent(std::exchange(_clip, nullptr));
    _slotPm = nullptr;
    _slotReelsManager = nullptr;
}

// ---- PaylinesIntroTask ----

PaylinesIntroTask::PaylinesIntroTask(Ref<SlotMachinePm> slotPm, Ref<ISlotReelsManager> slotReelsManager)
    : _slotPm(slotPm), _slotReelsManager(slotReelsManager)
{
}

bool PaylinesIntroTask::wantsToStart(Ref<ExecutionContext>) { return bool(paylinesOf(_slotReelsManager)); }

bool PaylinesIntroTask::shouldInstallDimmer() { return resultOf(_slotPm)->getPayoutSpinResultFeatures()->size() >= 5; }

void PaylinesIntroTask::executeImpl(Ref<ExecutionContext>)
{
    auto payouts = resultOf(_slotPm)->getPayoutSpinResultFeatures();
    int count = payouts->size();
    int totalTime = count <= 4 ? 800 : count <= 10 ? 1300 : count <= 19 ? 1400 : 2000;
    paylinesOf(_slotReelsManager)->setVisible(true);

    auto tasks = _tasks = make<TaskSequence>();
    for (int position = 0; position < count; ++position) {
        if (count < 10 || position == 0)
            tasks->appendMethod({this, &PaylinesIntroTask::playSound, position, count});
        tasks->appendMethod({this, &PaylinesIntroTask::showLine, payouts[position]->betLineNumber, position});
        tasks->appendFrameDelay(totalTime / count);
    }
    tasks->appendFrameDelay(count == 1 ? 0 : count <= 4 ? 300 : 400);
    tasks->getCompleteSignal()->addOnce({this, &PaylinesIntroTask::onTaskComplete});
    tasks->forwardErrorTo(this);
    tasks->execute();
}

void PaylinesIntroTask::playSound(int position, int lineCount)
{
    if (!resultOf(_slotPm)->getWinScale()->isBigOrAbove())
        return;
    Text role = lineCount < 10 ? Text(SlotSoundRole::SinglePayline) + position
        : lineCount < 20       ? SlotSoundRole::GroupingPaylines10
                               : SlotSoundRole::GroupingPaylines20;
    SlotSoundPlayer::instance()->playSound(role);
}

void PaylinesIntroTask::showLine(int betLineNumber, int position)
{
    if (auto line = paylinesOf(_slotReelsManager)->getPaylineByBetLineNumber(betLineNumber))
        line->show(position);
}

void PaylinesIntroTask::onTaskComplete()
{
    cancel();
    dispatchComplete();
}

void PaylinesIntroTask::cancel()
{
    DestroyUtils::destroy(std::exchange(_tasks, nullptr));
    _slotPm = nullptr;
    _slotReelsManager = nullptr;
}
