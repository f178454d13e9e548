#pragma once

#include "common/gui/Destroyable.h"
#include "common/utils/TimedFormat.h"

class DisplayObject;
class ITextField;
class RaraClip;
class SoundDefinition;
class TimeSpan;
class TimeSpanFormat;

// Shows in a text field how much time is left until a moment of the server's time, and updates it each second. Stops
// when the field leaves the stage. The clip around the field specifies the format by its client property
// "json_CountdownTimer" or "timeSpanFormat".
//
//     CountdownTimer::install(panel->fishSmartTextField("timeLeft"), sale->endTime, {this, &SalePanel::close});
class CountdownTimer : public Object, public virtual Destroyable {
    CLASS()
public:
    // Shows a countdown in the text field `label`. It stops when the field leaves the stage, and continues when the
    // field comes back. With installUntilRemovedFromStage(), it doesn't continue.
    static Ref<CountdownTimer> install(Ref<Object> label, double expirationTime, Function<void()> onComplete = nullptr);
    static Ref<CountdownTimer> installUntilRemovedFromStage(
        Ref<Object> label, double expirationTime, Function<void()> onComplete = nullptr);
    // Starts a countdown in the clip's text field "endTimeLabel". If the time is already up, the clip shows
    // "#TimerExpired", or is hidden if it lacks that label.
    static void installOnRaraClip(Ref<RaraClip> clip, double endTime);
    // Writes a duration, given in milliseconds, into the text field. Doesn't count down.
    static Ref<CountdownTimer> formatDuration(Ref<Object> label, double durationMs);
    static bool isReady(double endTime);

    // Creates a countdown, which begins with start(). Accepts any kind of text field that ContainerUtils finds, or null
    // if only the signals are needed.
    CountdownTimer(Ref<Object> textField, double endsOnTime, bool resumeAfterAddedToStage,
        Ref<TimeSpanFormat> timeSpanFormat = nullptr, Ref<SoundDefinition> tickSound = nullptr);

    void start();
    // Stops the countdown. Returns the time at which it was started, or NaN if it wasn't running.
    Value stop();
    PROPERTY double startTime() const { return _startTime; }
    // Changes the time at which the countdown ends, and updates the text at once.
    PROPERTY void setEndsOnTime(double endsOnTime);
    // The text to show when the time is up.
    PROPERTY void setTextOnCountdownComplete(Text text) { _textOnCountdownComplete = std::move(text); }
    bool isExpired() const;

    // Dispatched when the time is up. Null after destroy().
    PROPERTY Ref<Signal<>> completeSignal() const { return _completeSignal; }
    // Dispatched each time the countdown is updated. Carries the milliseconds that are left.
    PROPERTY Ref<Signal<double>> tickSignal() const { return _tickSignal; }

    void destroy() override;

private:
    // Returns the clip that contains the countdown's text field, or null if there is none.
    Ref<RaraClip> parent() const;
    void readSettings(const Ref<RaraClip>& clip);
    void onSecond();
    void tick();
    void onAddedToStage();
    void onRemovedFromStage();
    void stopListening();
    void write(const Ref<TimeSpan>& timeLeft);
    Text fill(const Ref<TimedFormat>& format, const Ref<TimeSpan>& time) const;

    Ref<ITextField> _textField;
    // The object whose removal from the stage stops the countdown.
    Ref<DisplayObject> _stageObject;
    double _endsOnTime;
    const bool _resumeAfterAddedToStage;
    Ref<TimeSpanFormat> _timeSpanFormat;
    Ref<SoundDefinition> _tickSound;
    // Formats for different amounts of time left, sorted by the time from which they are used.
    const Ref<List<Ref<TimedFormat>>> _formats = make<List<Ref<TimedFormat>>>();
    Text _textOnCountdownComplete = "";
    double _startTime = NaN;
    Ref<Signal<>> _completeSignal = make<Signal<>>();
    Ref<Signal<double>> _tickSignal = make<Signal<double>>();
};
