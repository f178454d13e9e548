#pragma once

#include "common/gui/NumberTickupHelper.h"

class Container;
class ITask;
class ITextField;
class RaraClip;
class TextField;
class TickerTextField;

// Counts the number in a text field up, as wins, balances and prizes are shown.
//
//     _winAmount = TickupHelper::fish(popup, "winAmountLabel");
//     _winAmount->tickup(win, 2, {this, &Popup::showCollectButton});
class TickupHelper : public NumberTickupHelper {
    CLASS()
public:
    // Any kind of text field, as the searches give it. It shows 0 from now on.
    explicit TickupHelper(Ref<Object> textField, Text prefix = nullptr, Text postfix = nullptr);

    // These give null when there is no such field.
    static Ref<TickupHelper> fromTextField(Ref<Object> textField);
    static Ref<TickupHelper> fish(
        Ref<Container> mainView, Text instanceName, Text prefix = nullptr, Text postfix = nullptr);
    static Ref<TickupHelper> initTextField(Ref<Container> mainView, Text instanceName, double value);
    // Blank until the frame label "@tickup" of the clip counts up to the value.
    static Ref<TickupHelper> initWithTargetValue(Ref<Container> mainView, Text instanceName, double value);

    // A task that plays the clip from "#Show" while its "tickupLabel" counts up. The second one also pays the amount
    // out: coins fly from the child "coinsSource" to the balance. The context is for scripts that change the task.
    static Ref<ITask> createTickupTask(double tickupAmount, Ref<RaraClip> tickupClip, Text scriptingContext = nullptr);
    static Ref<ITask> createCoinsTickupTask(
        double tickupAmount, Ref<RaraClip> tickupClip, Text scriptingContext = nullptr);

    // For rising values.
    Ref<Tween> tickupByTempo(double targetValue, double amountToAddPerSecond,
        Function<void()> onCompleteCallback = nullptr, Function<void()> onUpdateCallback = nullptr);
    // What tickup() does for a field with rolling digits. The value of the helper stays what it was.
    Ref<Tween> tickupTicker(double targetValue, double durationSeconds, Function<void()> onCompleteCallback = nullptr);

    // Around the number.
    PROPERTY const Text& prefix() const { return _prefix; }
    PROPERTY void setPrefix(Text prefix);
    PROPERTY const Text& postfix() const { return _postfix; }
    PROPERTY void setPostfix(Text postfix);
    // Until the value changes.
    void setText(Text text);
    // Only of texts in outline fonts; 0 for others. A text is read as ColorKeys does.
    PROPERTY uint32_t color() const;
    PROPERTY void setColor(Value color);
    PROPERTY Ref<Object> textField() const { return _textField; }

    // For the frame label "@tickup". Without one it is the number that stands in the field, or will when it has been
    // counted up.
    PROPERTY double tickupCommandTargetValue() const;
    PROPERTY void setTickupCommandTargetValue(double value);

    // Logs every text that is shown.
    bool logIsOn = false;

    // The field stays as it is.
    void destroy() override;

protected:
    Ref<Tween> startTickup(double targetValue, double durationSeconds, Function<void()> onCompleteCallback,
        Function<void()> onUpdateCallback) override;
    void render() override;
    // Once in every count.
    void callUpdateCallback() override;

private:
    static Ref<ITask> createTask(double amount, Ref<RaraClip> clip, Text scriptingContext, bool paysOut);

    Ref<Object> _textField;
    Text _prefix, _postfix;
    double _tickupCommandTargetValue = -1;
};
