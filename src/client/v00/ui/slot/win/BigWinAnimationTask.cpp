/*
 * Plays the big win animation as a sequence: a short wait, the clip appearing over the reels, the
 * amount counting up, a final swell, time to read, and fading out. While the amount counts,
 * onCounting() raises the shown size, and growTo() updates the art, sound and panel to match. The
 * counting and hiding steps end only when their signal is dispatched. Both a normal end and an
 * abort go through cancel(), which releases the tweens, the hijacked spin button and the
 * references; a non-null _tasks marks a running animation.
 */
#include "v00/ui/slot/win/BigWinAnimationTask.h"

#include "common/geom/Dimension.h"
#include "common/gui/GuiUtils.h"
#include "common/gui/TickupHelper.h"
#include "common/sound/SoundDefinition.h"
#include "common/tasks/TaskSequence.h"
#include "common/tweens/EasingMethod.h"
#include "common/utils/DestroyUtils.h"
#include "data/lobby/RoomState.h"
#include "data/slot/SpinResult.h"
#include "data/slot/WinScale.h"
#include "platform/log/Log.h"
#include "platform/tween/Tween.h"
#include "starpak/ui/RaraClip.h"
#include "v00/data/slot/SlotSoundRole.h"
#include "v00/ui/slot/ISlotMainStage.h"
#include "v00/ui/slot/SlotRoomManager.h"
#include "v00/ui/slot/SlotRoomSignals.h"
#include "v00/ui/slot/controls/SlotMessageArea.h"
#include "v00/ui/slot/controls/SlotSpinButton.h"
#include "v00/ui/slot/reels/ISlotReelsManager.h"
#include "v00/ui/slot/reels/SlotReelViewLayoutDefinition.h"
#include "v00/ui/slot/reels/WinPaintLayer.h"
#include "v00/ui/slot/reels/painters/WinDisplayHelper.h"
#include "v00/ui/slot/sound/SlotSoundPlayer.h"
#include "v00/ui/slot/win/GenericWinConfiguration.h"
#include "v00/ui/slot/win/SlotVibrationHelper.h"

static constinit Log logger(BigWinAnimationTask::record);

// Default values for each size of win, if the room's art defines none.
static constexpr struct {
    // Indexed by sizeOf(): the first row is for WinScale::Big, which counts for 3 seconds with the
    // panel at 0.82.
    double countSeconds, panelScale;
} kSizes[] = {{3, 0.82}, {4.5, 0.88}, {6, 0.94}, {8, 1}};

static constexpr double kSecondsToSeeTheReels = 0.5, kFadeSeconds = 0.3;
static constexpr int kTimeToReadMs = 1300;

// NaN stands for a value that the configuration leaves unset, so a configured 0 is kept.
static double orElse(double value, double otherwise) { return std::isnan(value) ? otherwise : value; }
static int sizeOf(const Ref<WinScale>& winScale) { return winScale->order() - WinScale::Big->order(); }

static void vibrate(Ref<VibrationEvent> event)
{
    if (SlotVibrationHelper::instance)
        SlotVibrationHelper::instance->vibrate(event);
}

BigWinAnimationTask::BigWinAnimationTask(Text linkageName, double winAmount)
    : _linkageName(linkageName), _winAmount(winAmount)
{
}

void BigWinAnimationTask::executeImpl(Ref<ExecutionContext>)
{
    _clip = GuiUtils::createClipIfExists(_linkageName);
    if (!_clip) {
        logger.error("The big win is not shown: no package of the room has {0}", _linkageName);
        dispatchComplete();
        return;
    }
    _room = SlotRoomManager::instance;
    _configuration = _room->genericWinConfiguration();
    auto result = _room->currentRoomState()->getCurrentSpinResult();
    _totalBet = result->totalBet;
    // A negative amount asks for the whole win of the current spin.
    if (_winAmount < 0)
        _winAmount = result->winAmount;
    _winScale = WinScale::compute(_winAmount, _totalBet);
    // A smaller win is shown as Big, because sizeOf() would be negative for it and is used as an
    // index into kSizes.
    if (!_winScale->isBigOrAbove())
        _winScale = WinScale::Big;

    auto tasks = _tasks = make<TaskSequence>("BigWinAnimationTask.executeImpl.tasks");
    tasks->appendFrameDelay(
        toInt32(1000 * orElse(_configuration->getDelayBeforeAnimationStarts(_winScale), kSecondsToSeeTheReels)));
    tasks->appendMethod({this, &BigWinAnimationTask::show});
    tasks->appendAsyncMethod({this, &BigWinAnimationTask::count});
    tasks->appendMethod({this, &BigWinAnimationTask::celebrate});
    tasks->appendFrameDelay(kTimeToReadMs);
    tasks->appendAsyncMethod({this, &BigWinAnimationTask::hide});
    tasks->getCompleteSignal()->addOnce(this, &BigWinAnimationTask::onTaskComplete);
    tasks->forwardErrorTo(this);
    tasks->execute();
}

void BigWinAnimationTask::show()
{
    Ref<Container> layer = _room->bigWinAnimationLayer();
    if (!layer)
        layer = _room->slotMainStage()->getGlassPane();
    layer->setVisible(true);
    // A tap on the clip must reach the reels.
    _clip->setTouchable(false);
    _clip->setName("bigWin");
    layer->addChild(_clip);

    auto reels = _room->slotReelsManager();
    auto onLayer = [&](Point point) { return GuiUtils::convertPoint(reels->getWinPaintLayer(), layer, point); };
    // Subtracting the converted origin removes the offset between the layers and leaves the width
    // alone.
    double reelsWidth = onLayer({reels->definition()->getReelsSize()->width, 0}).x - onLayer({}).x;
    // The clip can name the reel width for which it was drawn: with 600 there and reels 900 wide
    // on the layer, the scale is 1.5. Without the property, the width is divided by itself, giving
    // 1.
    double scale = reelsWidth / _clip->getClientProperty("reelsWidth", reelsWidth).toNumber();
    scale *= orElse(_configuration->getWinAnimationScale(), 1) * orElse(_configuration->getScale(_winScale), 1);
    _clip->setScaleX(scale);
    _clip->setScaleY(scale);

    Point middle = onLayer(reels->definition()->getMiddlePoint());
    GuiUtils::setLocation(_clip, middle);
    _clip->setAlpha(0);
    Tween::to(_clip, orElse(_configuration->getRisingDuration(_winScale), kFadeSeconds), {{"alpha", 1}});
    _panel = _clip->fishRaraClip("panel");
    // The panel starts small so that the first growTo() visibly enlarges it. That call needs
    // _panel, so it has to come after the lookup.
    _panel->setScaleX(0.2);
    _panel->setScaleY(0.2);
    growTo(WinScale::Big);
    _room->slotMainStage()->slotMessageArea()->highlightOnBigWins();
}

void BigWinAnimationTask::count(Ref<Signal<>> counted)
{
    _counted = counted;
    _amount = TickupHelper::fish(_panel, "winAmountLabel");
    _amount->getUpdateSignal()->add(this, &BigWinAnimationTask::onCounting);
    SlotSoundPlayer::instance()->playSoundInfinitely(SlotSoundRole::FastTickup);
    // During free spins, a click requests the next spin instead.
    if (!_room->currentRoomState()->isFreeSpinsEnabled())
        _room->slotMainStage()->spinButton()->setHijackSpinClick({this, &BigWinAnimationTask::hurry});
    double seconds =
        orElse(_configuration->getTickupDurationByWinScale(_winScale), kSizes[sizeOf(_winScale)].countSeconds);
    // Dispatching the signal at the end of the tickup lets the sequence go on to celebrate().
    _amount->tickup(_winAmount, seconds, {counted, &Signal<>::dispatch});
}

// The next title appears when the amount has reached its size, but not before the previous one was displayed for its
// share of the time.
void BigWinAnimationTask::onCounting()
{
    // Below a big win this is negative, so the minimum is too and nothing grows.
    int byAmount = sizeOf(WinScale::compute(_amount->value(), _totalBet));
    // For a final size of 2, the count is split into three parts: at 450 of 900 this is 0.5 * 3 =
    // 1.5, cut to 1. At the full amount it is 3, and byAmount sets the limit.
    int byTime = toInt32(_amount->value() / _winAmount * (sizeOf(_winScale) + 1));
    if (int size = std::min(byAmount, byTime); size > sizeOf(_shownScale))
        growTo(constantAt<WinScale>(WinScale::Big->order() + size));
}

void BigWinAnimationTask::growTo(Ref<WinScale> winScale)
{
    // No size is shown yet when show() makes the first call.
    vibrate(_shownScale ? VibrationEvent::BigWinMessageAreaEnlarging : VibrationEvent::BigWinMessageAreaRising);
    // Set before play(), which builds its frame label from this scale.
    _shownScale = winScale;
    for (Text part : {"title", "burst", "coins"})
        play(part);
    if (Text sound = _clip->getClientProperty("growSound").to<Text>())
        SoundDefinition::play_(sound);
    // The spin handlers play no sound for this size of win.
    if (auto fanfare = SlotSoundPlayer::instance()->getSound(SlotSoundRole::WinSuper);
        winScale == WinScale::Epic && fanfare && !fanfare->isPlaying()) {
        // The machine's music pauses for this sound.
        _room->signals()->winSoundPlaybackStarting()->dispatch(fanfare);
        fanfare->play();
        WinDisplayHelper::addToPlayingSounds(fanfare);
    }
    auto target = _configuration->getRisingTargetConfiguration(sizeOf(winScale));
    // Remembered because celebrate() swells from this scale and returns to it.
    _panelScale = orElse(target->scale, kSizes[sizeOf(winScale)].panelScale);
    scalePanel(_panelScale, orElse(target->scaleDuration, 0.45), target->targetEase);
}

void BigWinAnimationTask::hurry() { _amount->complete(0.25); }

void BigWinAnimationTask::celebrate()
{
    stopCounting();
    // The count can end before the titles have caught up, so the final size is shown here at the
    // latest.
    if (_shownScale != _winScale)
        growTo(_winScale);
    play("burst");
    SlotSoundPlayer::instance()->playSound(SlotSoundRole::ClosingGenericWinAnimation);

    auto swell = _configuration->getTickupCompleteAnimationConfiguration();
    // With the defaults, a Big panel goes from 0.82 to 0.82 * 1.12 = 0.9184 in 0.18 seconds and
    // back in 0.3.
    scalePanel(
        _panelScale * orElse(swell->scaleUpScale, 1.12), orElse(swell->scaleUpDuration, 0.18), swell->scaleUpEase)
        ->completed->addOnce(this,
            [this, swell] { scalePanel(_panelScale, orElse(swell->scaleDownDuration, 0.3), swell->scaleDownEase); });
}

void BigWinAnimationTask::hide(Ref<Signal<>> hidden)
{
    double seconds = orElse(_configuration->getScaleBackDuration(), kFadeSeconds);
    auto ease = _configuration->getScaleBackEase();
    // The fade takes as long as the panel's shrinking, whose end completes this step.
    Tween::to(_clip, seconds, {{"alpha", 0}}, {Easing::sineIn});
    scalePanel(0.3, seconds, ease ? ease : EasingMethod::BackEaseIn.ref())
        ->completed->addOnce(hidden, &Signal<>::dispatch);
    // If payouts are displayed next, they use and remove the dimmer.
    if (!_room->currentRoomState()->getCurrentSpinResult()->hasPayoutSpinResultFeatures())
        _room->slotReelsManager()->uninstallDimmer(seconds);
}

void BigWinAnimationTask::onTaskComplete()
{
    // Taken off the stage first, so that cancel() does not fade out a clip that has already faded.
    GuiUtils::removeFromParent(_clip);
    cancel();
    dispatchComplete();
}

void BigWinAnimationTask::cancel()
{
    // There is nothing to release before the start, after a missing clip or on a second call.
    if (!_tasks)
        return;
    DestroyUtils::destroy(std::exchange(_tasks, nullptr));
    // Must come before _room is cleared, because it reaches the spin button through the room.
    stopCounting();
    _amount = DestroyUtils::destroy(_amount);
    _panelTween = DestroyUtils::destroy(_panelTween);
    // A rising or fading tween still running would work against the quick fade below.
    Playing::killTweensOf(_clip);
    if (_clip->stage()) {
        Tween::to(_clip, orElse(_configuration->getInstantScaleBackDuration(), 0.15), {{"alpha", 0}})
            ->completed->addOnce(_clip, &DisplayObject::removeFromParent);
    }
    _clip = _panel = nullptr;
    _room = nullptr;
}

void BigWinAnimationTask::stopCounting()
{
    // celebrate() and cancel() both call this; only the first call after counting began has an
    // effect.
    if (!std::exchange(_counted, nullptr))
        return;
    SlotSoundPlayer::instance()->stopSound(SlotSoundRole::FastTickup, 0.1);
    if (auto stage = _room->slotMainStage(); stage && stage->spinButton())
        stage->spinButton()->setHijackSpinClick(nullptr);
}

void BigWinAnimationTask::play(Text part)
{
    if (auto clip = _clip->fishRaraClip(part))
        clip->gotoAndPlayIfExists("#" + _shownScale->name());
}

Ref<Tween> BigWinAnimationTask::scalePanel(double scale, double seconds, Ref<EasingMethod> ease)
{
    // Two tweens on the panel at once would set its scale against each other.
    DestroyUtils::destroy(_panelTween);
    Easing easing{ease ? ease->tweenFunction() : Easing::backOut};
    return _panelTween = Tween::to(_panel, seconds, {{"scaleX", scale}, {"scaleY", scale}}, easing);
}

// ---- GenericBigWinAnimationTask222 ----

void GenericBigWinAnimationTask222::putGenericSounds()
{
    // Each role also serves as the last part of its sound's linkage name.
    auto put = [](Text role) { SlotSoundPlayer::instance()->putSound(role, "com.orvanta.wins.sounds." + role); };
    for (Text role : {SlotSoundRole::WinBig, SlotSoundRole::WinMega, SlotSoundRole::WinSuper,
             SlotSoundRole::FiveOfAKind, SlotSoundRole::GroupingPaylines10, SlotSoundRole::GroupingPaylines20,
             SlotSoundRole::ClosingGenericWinAnimation})
        put(role);
    for (int position = 0; position < 9; ++position)
        put(Text(SlotSoundRole::SinglePayline) + position);
}

void GenericBigWinAnimationTask222::hurry()
{
    auto messageArea = SlotRoomManager::instance->slotMainStage()->slotMessageArea();
    // The message area has a tickup of its own, so it is hurried along with the clip's.
    messageArea->endTickupQuickly(messageArea->currentWinAmount());
    BigWinAnimationTask::hurry();
}
