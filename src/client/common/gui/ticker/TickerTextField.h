#pragma once

#include "runtime/Runtime.h"

class RaraClip;
class RaraClipDefinition;
class TaskRace;

// One place of a ticker. In its clip stand the texts "digit" and "nextDigit", behind a mask that shows one of them:
// "#TickUp" and "#TickDown" roll the first one out and the second one in, and end with the event "complete". A text
// "sign" in front of the mask shows what stands between the digits.
class TickerFieldCharacter : public Object {
    CLASS()
public:
    explicit TickerFieldCharacter(Ref<RaraClip> view);

    PROPERTY Ref<RaraClip> view() const { return _view; }
    // Of its child "bounds", or else of all that is in it.
    PROPERTY Rectangle bounds() const { return _bounds; }
    // Frames that one step takes.
    PROPERTY int tickUpFrameDuration() const { return framesOf("#TickUp"); }
    PROPERTY int tickDownFrameDuration() const { return framesOf("#TickDown"); }

    // Makes ready to roll to the digit; answers whether it is another one.
    bool prepareAnimation(Text digit);
    // At once; nothing for "".
    PROPERTY void setValue(Text digit);
    PROPERTY void setValueNoMask(Text character);

private:
    int framesOf(const Text& label) const;
    void show(const Text& digit, const Text& nextDigit, const Text& sign);

    const Ref<RaraClip> _view;
    const Rectangle _bounds;
    Text _digit = "";
};

// A whole number as a row of digits that roll like those of a mechanical counter. The clip has a child
// "tickerCharacter", from which they are made; the row grows from there to the left.
class TickerTextField : public Object {
    CLASS()
public:
    explicit TickerTextField(Ref<RaraClip> view);

    // What is shown of a number: it is whole and not negative. NaN is nothing.
    static double shownOf(double value);
    // NaN while nothing is shown.
    PROPERTY double value() const { return _value; }
    // At once. Scripts have both ways.
    void setValue(double value) { updateValue(value, false); }
    PROPERTY_AS(value) void assignValue(double value) { setValue(value); }
    // All digits that change roll together; then `completeSignal` is told. Only one such change runs at a time.
    void rollTo(double value) { updateValue(value, true); }
    // Counts there, in at most that time.
    void tickup(double newValue, double durationSeconds);
    // Each count has a number. A new one has the field to itself: two would drive each other, without end.
    UNLISTED int beginCount() { return ++_count; }
    UNLISTED bool isCounting(int count) const { return count == _count; }

    // Frames of one step.
    PROPERTY int tickUpFrameDuration() const { return _tickUpFrameDuration; }
    PROPERTY int tickDownFrameDuration() const { return _tickDownFrameDuration; }
    PROPERTY Ref<RaraClip> view() const { return _view; }
    PROPERTY Ref<RaraClipDefinition> definition() const { return _definition; }
    // From the right.
    PROPERTY Ref<List<Ref<TickerFieldCharacter>>> characters() const { return _characters; }
    // Null while nothing rolls.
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
