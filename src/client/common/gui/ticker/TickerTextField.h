#pragma once

#include "runtime/Runtime.h"

class RaraClip;
class RaraClipDefinition;
class TaskRace;

// One character of a TickerTextField. Its clip contains the texts "digit" and "nextDigit" behind a mask that shows one
// of them. The labels "#TickUp" and "#TickDown" roll the first one out and the second one in, and end with the event
// "complete". A text "sign" in front of the mask shows the commas between the digits.
class TickerFieldCharacter : public Object {
    CLASS()
public:
    explicit TickerFieldCharacter(Ref<RaraClip> view);

    PROPERTY Ref<RaraClip> view() const { return _view; }
    // The area of the child "bounds", or of the whole clip if there is none.
    PROPERTY Rectangle bounds() const { return _bounds; }
    // How many frames the digit rolls when it changes by one step.
    PROPERTY int tickUpFrameDuration() const { return framesOf("#TickUp"); }
    PROPERTY int tickDownFrameDuration() const { return framesOf("#TickDown"); }

    // Prepares to roll to this digit. Returns false if it is already shown.
    bool prepareAnimation(Text digit);
    // Shows the digit at once; "" shows nothing.
    PROPERTY void setValue(Text digit);
    PROPERTY void setValueNoMask(Text character);

private:
    int framesOf(const Text& label) const;
    void show(const Text& digit, const Text& nextDigit, const Text& sign);

    const Ref<RaraClip> _view;
    const Rectangle _bounds;
    Text _digit = "";
};

// Shows a whole number with digits that roll like those of a mechanical counter. Its clip has a child
// "tickerCharacter", from which the digits are created; the first one is at the right, and the others follow to the
// left.
class TickerTextField : public Object {
    CLASS()
public:
    explicit TickerTextField(Ref<RaraClip> view);

    // Returns the number that is shown for this value: rounded down, and not below 0. Infinite values become NaN, which
    // shows nothing.
    static double shownOf(double value);
    // The number that is shown; NaN while nothing is shown.
    PROPERTY double value() const { return _value; }
    // Shows the value at once. Scripts use both the function and the property.
    void setValue(double value) { updateValue(value, false); }
    PROPERTY_AS(value) void assignValue(double value) { setValue(value); }
    // Rolls all digits that change at the same time, then dispatches `completeSignal`.
    void rollTo(double value) { updateValue(value, true); }
    // Counts from the current number to the new one in at most this time.
    void tickup(double newValue, double durationSeconds);
    // Each count has a number. Beginning a new count ends the previous one: two counts to different targets would never
    // end.
    UNLISTED int beginCount() { return ++_count; }
    UNLISTED bool isCounting(int count) const { return count == _count; }

    // How many frames the digits roll when they change by one step.
    PROPERTY int tickUpFrameDuration() const { return _tickUpFrameDuration; }
    PROPERTY int tickDownFrameDuration() const { return _tickDownFrameDuration; }
    PROPERTY Ref<RaraClip> view() const { return _view; }
    PROPERTY Ref<RaraClipDefinition> definition() const { return _definition; }
    // The characters of the number, ordered from right to left.
    PROPERTY Ref<List<Ref<TickerFieldCharacter>>> characters() const { return _characters; }
    // The task that rolls the digits; null while no digit rolls.
    PROPERTY Ref<TaskRace> animationTask() const { return _animationTask; }
    PROPERTY Ref<Signal<>> completeSignal() const { return _completeSignal; }

private:
    void updateValue(double value, bool animated);
    Ref<TickerFieldCharacter> characterAt(int slot);
    void onRolled();

    const Ref<RaraClip> _view;
    Ref<RaraClipDefinition> _definition;
    double _scaleX, _scaleY;
    double _value = NaN;
    int _count = 0;
    const Ref<List<Ref<TickerFieldCharacter>>> _characters = make<List<Ref<TickerFieldCharacter>>>();
    int _tickUpFrameDuration, _tickDownFrameDuration;
    Ref<TaskRace> _animationTask;
    const Ref<Signal<>> _completeSignal = make<Signal<>>();
};
