#pragma once

#include "common/gui/Destroyable.h"
#include "common/utils/TimedFormat.h"

class DisplayObject;
class ITextField;
class RaraClip;
class SoundDefinition;
class TimeSpan;
class TimeSpanFormat;

// Counts a text field down to a moment of the server's time, each second, and stops when the field leaves the stage.
// How it is written is up to the clip around the field: its "json_CountdownTimer" or "timeSpanFormat".
//
//     CountdownTimer::install(panel->fishSmartTextField("timeLeft"), sale->endTime, {this, &SalePanel::close});
class CountdownTimer : public Object, public virtual Destroyable {
    CLASS()
public:
    // Goes on when the label comes back to the stage; the second one does not.
    static Ref<CountdownTimer> install(Ref<Object> label, double expirationTime, Function<void()> onComplete = nullptr);
    static Ref<CountdownTimer> installUntilRemovedFromStage(
        Ref<Object> label, double expirationTime, Function<void()> onComplete = nullptr);
    // On the label "endTimeLabel" of the clip. When the time is up already, the clip shows "#TimerExpired" or hides.
    static void installOnRaraClip(Ref<RaraClip> clip, double endTime);
    // Writes a duration, in milliseconds, and counts nothing.
    static Ref<CountdownTimer> formatDuration(Ref<Object> label, double durationMs);
    static bool isReady(double endTime);

    // Any kind of text field, as the searches give it; without one it only tells. It waits for start().
    CountdownTimer(Ref<Object> textField, double endsOnTime, bool resumeAfterAddedToStage,
        Ref<TimeSpanFormat> timeSpanFormat = nullptr, Ref<SoundDefinition> tickSound = nullptr);

    void start();
    // Gives the time at which it was started last; NaN when it was stopped before.
    Value stop();
    PROPERTY double startTime() const { return _startTime; }
    // Shows the new time at once.
    PROPERTY void setEndsOnTime(double endsOnTime);
    // Shown when the time is up.
    PROPERTY void setTextOnCountdownComplete(Text text) { _textOnCountdownComplete = std::move(text); }
    bool isExpired() const;

    // Null after destroy().
    PROPERTY Ref<Signal<>> completeSignal() const { return _completeSignal; }
    // With the milliseconds that are left.
    PROPERTY Ref<Signal<double>> tickSignal() const { return _tickSignal; }

    void destroy() override;

private:
    // The clip around the field; null when it stands in none.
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
    // Whose coming and going is watched.
    Ref<DisplayObject> _stageObject;
    double _endsOnTime;
    const bool _resumeAfterAddedToStage;
    Ref<TimeSpanFormat> _timeSpanFormat;
    Ref<SoundDefinition> _tickSound;
    // By the time left from which on they are used.
    const Ref<List<Ref<TimedFormat>>> _formats = make<List<Ref<TimedFormat>>>();
    Text _textOnCountdownComplete = "";
    double _startTime = NaN;
    Ref<Signal<>> _completeSignal = make<Signal<>>();
    Ref<Signal<double>> _tickSignal = make<Signal<double>>();
};
