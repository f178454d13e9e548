#pragma once

#include "runtime/Runtime.h"

class RaraClip;
class RaraClipDefinition;
class TaskRace;

// One character of a TickerTextField. Its clip has two texts, "digit" and "nextDigit", of which only one is visible. To
// change the digit, the clip plays "#TickUp" or "#TickDown", which roll the first text out and the second one in. A
// text "sign" shows a comma between the digits.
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

    // Prepares the character to roll to this digit. Returns false if the digit is already shown.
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

    // Returns the number that the field shows for this value: rounded down, and not below 0. For infinite values it is
    // NaN, and the field shows nothing.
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
    // beginCount() begins a new count and returns its number; isCounting() returns true until the next count begins. A
    // count has to stop then, because two counts to different targets would never end.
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
