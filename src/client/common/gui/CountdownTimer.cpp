/*
 * Computes the time left until an end time again on each tick, instead of counting a stored number
 * down, so a late or skipped tick causes no drift. The constructor reads the formats from the clip
 * around the text field. start() then hooks the timer to the application signal of GameTimer and
 * to the stage events of the field, and tick() writes the text and dispatches a signal until no
 * time is left. _startTime doubles as the running flag: it is NaN while the timer is stopped.
 */
#include "common/gui/CountdownTimer.h"

#include "GameClock.h"
#include "com/kelvark/CoreUtils.h"
#include "common/gui/GuiUtils.h"
#include "common/gui/TextFieldWrapper.h"
#include "common/sound/SoundDefinition.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/ClipUtils.h"
#include "common/utils/TimeSpan.h"
#include "runtime/Retire.h"
#include "starpak/definition/RaraPak.h"
#include "starpak/definition/text/RaraPakLanguage.h"
#include "starpak/ui/RaraClip.h"
#include "ui/GameTimer.h"

// ---- Creating and starting a timer in one call ----

static Ref<CountdownTimer> started(
    const Ref<Object>& label, double endTime, bool resumes, const Function<void()>& onComplete)
{
    auto timer = make<CountdownTimer>(label, endTime, resumes);
    // Attach the listener before start(), because start() ticks at once: if the end time has
    // already passed, completeSignal is dispatched during that call, and a listener added later
    // would miss it.
    if (onComplete)
        timer->completeSignal()->addOnce(onComplete);
    timer->start();
    return timer;
}

Ref<CountdownTimer> CountdownTimer::install(Ref<Object> label, double expirationTime, Function<void()> onComplete)
{
    return started(label, expirationTime, true, onComplete);
}

Ref<CountdownTimer> CountdownTimer::installUntilRemovedFromStage(
    Ref<Object> label, double expirationTime, Function<void()> onComplete)
{
    return started(label, expirationTime, false, onComplete);
}

void CountdownTimer::installOnRaraClip(Ref<RaraClip> clip, double endTime)
{
    if (!clip)
        return;
    if (isReady(endTime)) {
        if (!ClipUtils::gotoAndStopIfExists(clip, "#TimerExpired"))
            clip->setVisible(false);
    } else if (auto label = clip->fishSmartTextField("endTimeLabel")) {
        installUntilRemovedFromStage(label, endTime);
    }
}

Ref<CountdownTimer> CountdownTimer::formatDuration(Ref<Object> label, double durationMs)
{
    // The end time of 0 is never used, since start() isn't called. The constructor still reads the
    // clip's formats, so a duration looks the same as a countdown in that field.
    auto timer = make<CountdownTimer>(label, 0, false);
    timer->write(make<TimeSpan>(durationMs));
    return timer;
}

// Exactly 0 milliseconds left counts as ready here, but not yet as expired in isExpired().
bool CountdownTimer::isReady(double endTime) { return TimeSpan::computeMillisLeft(endTime) <= 0; }

// ---- The timer ----

CountdownTimer::CountdownTimer(Ref<Object> textField, double endsOnTime, bool resumeAfterAddedToStage,
    Ref<TimeSpanFormat> timeSpanFormat, Ref<SoundDefinition> tickSound)
    : _textField(as<ITextField>(textField)), _stageObject(as<DisplayObject>(textField)), _endsOnTime(endsOnTime),
      _resumeAfterAddedToStage(resumeAfterAddedToStage), _timeSpanFormat(timeSpanFormat), _tickSound(tickSound)
{
    // A wrapper is not itself the object on the stage, so the stage events have to come from the
    // text field inside it.
    if (auto wrapper = as<TextFieldWrapper>(textField))
        _stageObject = wrapper->textField();
    if (auto clip = parent())
        readSettings(clip);
}

Ref<RaraClip> CountdownTimer::parent() const { return _textField ? ClipUtils::clipAround(_textField) : nullptr; }

void CountdownTimer::readSettings(const Ref<RaraClip>& clip)
{
    if (auto settings = clip->getClientProperty("json_CountdownTimer").as<MapBase>())
        for (Value item : valuesIn(settings->valueOf("formats"))) {
            auto format = item.to<Ref<MapBase>>();
            _formats->push(make<TimedFormat>(format->valueOf("min_time_left").toNumber(),
                format->valueOf("date_format").to<Text>(), format->valueOf("frame_label").to<Text>()));
        }
    _formats->sort([](auto& a, auto& b) { return a->minTime() < b->minTime(); });
    _textOnCountdownComplete = clip->getClientProperty("textOnCountdownComplete", _textOnCountdownComplete).to<Text>();
    // A format passed to the constructor takes precedence over the clip's. write() only uses
    // either of them if the clip has no list of formats.
    if (!_timeSpanFormat)
        _timeSpanFormat = TimeSpan::findNumberFormatType(clip, _textField->name());
    // Do this last, because the constructor fails if the clip's settings are invalid.
    GuiUtils::putViewManager(clip, Ref(this));
}

void CountdownTimer::start()
{
    _startTime = GameClock::instance->nowTime();
    GameTimer::instance()->application()->add(this, &CountdownTimer::onSecond);
    stopListening();
    if (_stageObject)
        _stageObject->addEventListener("removedFromStage", {this, &CountdownTimer::onRemovedFromStage});
    // Tick last: if the time is already up, tick() calls stop(), which has to undo the
    // registrations above. Made afterwards, they would stay in place on a finished timer.
    tick();
}

Value CountdownTimer::stop()
{
    // A handler of this aspect can replace the whole method by returning a value. Then nothing
    // below runs, and the timer stays registered unless the handler takes care of it.
    if (auto replaced = notifyAspect<"CountdownTimer.stop", Value>(this))
        return *replaced;
    stopListening();
    GameTimer::instance()->application()->remove(this, &CountdownTimer::onSecond);
    GuiUtils::removeViewManager(parent());
    // Returns the old start time and marks the timer as stopped in one step, so a second call
    // returns NaN.
    return std::exchange(_startTime, NaN);
}

// Removes both listeners, whichever is in use. So calling stop() while the field is off the stage
// also cancels the pending resume.
void CountdownTimer::stopListening()
{
    if (!_stageObject)
        return;
    _stageObject->removeEventListener("removedFromStage", {this, &CountdownTimer::onRemovedFromStage});
    _stageObject->removeEventListener("addedToStage", {this, &CountdownTimer::onAddedToStage});
}

void CountdownTimer::onRemovedFromStage()
{
    // Stop before adding the listener, because stop() removes the "addedToStage" listener too and
    // the countdown would never resume.
    stop();
    if (_resumeAfterAddedToStage && _stageObject)
        _stageObject->addEventListener("addedToStage", {this, &CountdownTimer::onAddedToStage});
}

void CountdownTimer::onAddedToStage() { start(); }

void CountdownTimer::setEndsOnTime(double endsOnTime)
{
    _endsOnTime = endsOnTime;
    // This ticks even if the timer isn't running, so the listeners of tickSignal or completeSignal
    // are called before this method returns.
    tick();
}

bool CountdownTimer::isExpired() const { return TimeSpan::computeMillisLeft(_endsOnTime) < 0; }

void CountdownTimer::onSecond()
{
    // The signal may still call a timer that another listener has just stopped.
    if (!std::isnan(_startTime))
        tick();
}

void CountdownTimer::tick()
{
    auto timeLeft = TimeSpan::computeTimeLeftUntilDate(_endsOnTime);
    write(timeLeft);
    if (timeLeft) {
        if (_tickSound)
            _tickSound->play();
        _tickSignal->dispatch(TimeSpan::computeMillisLeft(_endsOnTime));
        return;
    }
    if (auto clip = parent())
        ClipUtils::gotoAndStopIfExists(clip, "#TimerExpired");
    // The listeners run while the timer still counts as running, and stop() follows them. A
    // listener that sets a later end time or calls start() here therefore doesn't keep this
    // countdown going.
    _completeSignal->dispatch();
    stop();
}

// ---- The text ----

void CountdownTimer::write(const Ref<TimeSpan>& timeLeft)
{
    if (!_textField)
        return;
    if (!timeLeft) {
        _textField->setText(_textOnCountdownComplete);
        return;
    }
    if (_formats->isEmpty()) {
        _textField->setText(TimeSpan::getTimeString(timeLeft, _timeSpanFormat));
        return;
    }
    auto format = TimedFormat::find(_formats, timeLeft->totalMilliseconds());
    _textField->setText(fill(format, timeLeft));
    if (auto clip = parent(); clip && isNotBlank(format->frameLabel()))
        ClipUtils::gotoAndStopIfExists(clip, format->frameLabel());
}

// Fills the pattern in steps: first the numbers, then the textual forms, and last the localized
// strings.
Text CountdownTimer::fill(const Ref<TimedFormat>& format, const Ref<TimeSpan>& time) const
{
    Text text = format->pattern();
    // Only the first occurrence of each placeholder is replaced.
    auto put = [&](const char* place, int number, int digits = 1) {
        text = text.replace(place, TimeSpan::stringifyTimeUnit(number, digits));
    };
    if (format->hasDays()) {
        put("{dd}", time->totalDays(), 2);
        put("{d}", time->totalDays());
        // Counts the day that has begun as a full one: with 2 days and 5 hours left, "{d}" gives 2
        // and "{d+1}" gives 3.
        put("{dd+1}", time->totalDays() + 1, 2);
        put("{d+1}", time->totalDays() + 1);
    }
    // With 1 day and 2 hours left, "{h}" gives 2 if the format also shows days and 26 if it
    // doesn't, while "{totalHours}" gives 26 in both cases.
    if (format->hasHours()) {
        // If the format has no days, the hours include them.
        int hours = format->hasDays() ? time->hours() : time->totalHours();
        put("{totalHours}", time->totalHours());
        put("{hh}", hours, 2);
        put("{h}", hours);
    }
    // Unlike the hours, "{m}" doesn't depend on which larger units the format shows. A format
    // without hours needs "{totalMinutes}" to cover longer times.
    if (format->hasMinutes()) {
        put("{mm}", time->minutes(), 2);
        put("{m}", time->minutes());
        put("{totalMinutes}", time->totalMinutes());
    }
    if (format->hasSeconds()) {
        put("{ss}", time->seconds(), 2);
        put("{s}", time->seconds());
        put("{totalSeconds}", time->totalSeconds());
    }
    if (format->textualDaysHours())
        text = text.replace("{textualDaysHours}", time->toTextualDaysHours());
    if (format->textualDaysHoursCapitalUpperCase())
        text = text.replace("{textualDaysHoursUpperCase}", time->toTextualDaysHours().toUpper());
    auto clip = parent();
    // An id stands between bars in the pattern, as in "|id|". An id without a localized text is
    // shown itself, without the bars. Without a clip there is no pak to look in, and the bars
    // remain. Number placeholders inside a localized text stay as they are, because the numbers
    // were filled in before.
    if (auto ids = format->stringIds(); ids && clip)
        for (Text id : ids) {
            Text localized = RaraPakLanguage::getText(clip->pak()->localizedStrings(), id);
            text = text.replace("|" + id + "|", localized.isNull() ? id : localized);
        }
    return text;
}

void CountdownTimer::destroy()
{
    // Stop first, because stop() needs the text field and the stage object to unregister the
    // timer.
    stop();
    retire(this);
}
