#pragma once

#include "common/gui/NumberTickupHelper.h"

class Container;
class ITask;
class ITextField;
class RaraClip;
class TextField;
class TickerTextField;

// Counts up the number in a text field. Wins, balances and prizes are shown this way.
//
//     _winAmount = TickupHelper::fish(popup, "winAmountLabel");
//     _winAmount->tickup(win, 2, {this, &Popup::showCollectButton});
class TickupHelper : public NumberTickupHelper {
    CLASS()
public:
    // Prepares to count in this text field, which shows 0 at first. Accepts any kind of text field that ContainerUtils
    // finds.
    explicit TickupHelper(Ref<Object> textField, Text prefix = nullptr, Text postfix = nullptr);

    // Creates a helper that counts in a text field. Returns null if there is no such field.
    static Ref<TickupHelper> fromTextField(Ref<Object> textField);
    static Ref<TickupHelper> fish(
        Ref<Container> mainView, Text instanceName, Text prefix = nullptr, Text postfix = nullptr);
    static Ref<TickupHelper> initTextField(Ref<Container> mainView, Text instanceName, double value);
    // Prepares a field that is empty at first. When its clip reaches the frame label "@tickup", the field counts up to
    // the value.
    static Ref<TickupHelper> initWithTargetValue(Ref<Container> mainView, Text instanceName, double value);

    // Returns a task that plays the clip from "#Show" while its "tickupLabel" counts up. createCoinsTickupTask() also
    // pays the amount: coins fly from the child "coinsSource" to the balance. `scriptingContext` is a part of the names
    // of the hooks by which scripts can change the task.
    static Ref<ITask> createTickupTask(double tickupAmount, Ref<RaraClip> tickupClip, Text scriptingContext = nullptr);
    static Ref<ITask> createCoinsTickupTask(
        double tickupAmount, Ref<RaraClip> tickupClip, Text scriptingContext = nullptr);

    // Counts at a constant speed. The target must be higher than the current value.
    Ref<Tween> tickupByTempo(double targetValue, double amountToAddPerSecond,
        Function<void()> onCompleteCallback = nullptr, Function<void()> onUpdateCallback = nullptr);
    // Counts up a field that shows its number with rolling digits. tickup() calls this for such fields. `value` doesn't
    // change.
    Ref<Tween> tickupTicker(double targetValue, double durationSeconds, Function<void()> onCompleteCallback = nullptr);

    // The text before the number. `postfix` is the text after it.
    PROPERTY const Text& prefix() const { return _prefix; }
    PROPERTY void setPrefix(Text prefix);
    PROPERTY const Text& postfix() const { return _postfix; }
    PROPERTY void setPostfix(Text postfix);
    // Shows this text in place of the number until the value changes.
    void setText(Text text);
    // The colour of the text. It only works for outline fonts; for others, it is 0. setColor() accepts a number, the
    // name of a colour, or a text such as "#FF8000" (see ColorKeys).
    PROPERTY uint32_t color() const;
    PROPERTY void setColor(Value color);
    PROPERTY Ref<Object> textField() const { return _textField; }

    // The number to which the field counts when its clip reaches the frame label "@tickup". If it isn't set, this is
    // the number in the field, or the target of the running count.
    PROPERTY double tickupCommandTargetValue() const;
    PROPERTY void setTickupCommandTargetValue(double value);

    // If true, every text that is shown is also logged.
    bool logIsOn = false;

    // Stops the count and releases the text field, which keeps its text.
    void destroy() override;

protected:
    Ref<Tween> startTickup(double targetValue, double durationSeconds, Function<void()> onCompleteCallback,
        Function<void()> onUpdateCallback) override;
    void render() override;
    // Calls the callback at the first update of each count only.
    void callUpdateCallback() override;

private:
    static Ref<ITask> createTask(double amount, Ref<RaraClip> clip, Text scriptingContext, bool paysOut);

    Ref<Object> _textField;
    Text _prefix, _postfix;
    double _tickupCommandTargetValue = -1;
};
