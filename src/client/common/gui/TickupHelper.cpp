/*
 * Writes a number into a text field, as formatted text between a prefix and a postfix or, for a
 * TickerTextField, as a plain value that the field shows itself. startTickup() chooses between the
 * base class's count and a task that rolls the digits. The static functions that look up a field
 * return null if it isn't found. createTask() joins a reset, a count, the clip's animation and,
 * for coins, the payout into one sequence. After destroy(), the field is gone and setText() does
 * nothing.
 */
#include "common/gui/TickupHelper.h"

#include "HostGame.h"
#include "common/gui/ContainerUtils.h"
#include "common/gui/GuiUtils.h"
#include "common/gui/TextFieldWrapper.h"
#include "common/gui/ticker/TickerFieldTickupTask.h"
#include "common/gui/ticker/TickerTextField.h"
#include "common/tasks/NoOpTask.h"
#include "common/tasks/TaskSequence.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/ColorKeys.h"
#include "common/utils/NumberFormatUtils.h"
#include "platform/log/Log.h"
#include "platform/tween/Tween.h"
#include "starpak/ui/OrvixTextField.h"
#include "starpak/ui/RaraClip.h"

static constinit Log logger(TickupHelper::record);

TickupHelper::TickupHelper(Ref<Object> textField, Text prefix, Text postfix)
    : _textField(textField), _prefix(prefix), _postfix(postfix)
{
    if (!textField)
        throw NullError("a text field");
    // From here on, the field also refers to its helper. A second helper for the same field takes
    // the place of the first.
    if (auto field = as<OrvixTextField>(textField))
        field->tickupHelper = Ref(this);
    setValue(0);
}

Ref<TickupHelper> TickupHelper::fromTextField(Ref<Object> textField)
{
    return textField ? make<TickupHelper>(textField) : nullptr;
}

Ref<TickupHelper> TickupHelper::fish(Ref<Container> mainView, Text instanceName, Text prefix, Text postfix)
{
    auto field = ContainerUtils::fishSmartTextField(mainView, instanceName);
    return field ? make<TickupHelper>(field, prefix, postfix) : nullptr;
}

Ref<TickupHelper> TickupHelper::initTextField(Ref<Container> mainView, Text instanceName, double value)
{
    auto helper = fish(mainView, instanceName);
    if (helper)
        helper->setValue(value);
    return helper;
}

Ref<TickupHelper> TickupHelper::initWithTargetValue(Ref<Container> mainView, Text instanceName, double value)
{
    auto helper = fish(mainView, instanceName);
    // The constructor has just set the value to 0. Setting the target empties the field again, so
    // that no 0 is seen before the count.
    if (helper)
        helper->setTickupCommandTargetValue(value);
    return helper;
}

// ---- Counting ----

Ref<Tween> TickupHelper::startTickup(
    double targetValue, double durationSeconds, Function<void()> onCompleteCallback, Function<void()> onUpdateCallback)
{
    // The digits are rolled by a task of their own, so `onUpdateCallback` isn't passed on for such
    // a field.
    if (is<TickerTextField>(_textField))
        return tickupTicker(targetValue, durationSeconds, onCompleteCallback);
    return NumberTickupHelper::startTickup(targetValue, durationSeconds, onCompleteCallback, onUpdateCallback);
}

Ref<Tween> TickupHelper::tickupByTempo(double targetValue, double amountToAddPerSecond,
    Function<void()> onCompleteCallback, Function<void()> onUpdateCallback)
{
    // The duration is the distance divided by the speed: from 100 to 600 at 250 per second takes 2
    // seconds. The speed must not be 0.
    return tickup(targetValue, (targetValue - _value) / amountToAddPerSecond, onCompleteCallback, onUpdateCallback);
}

Ref<Tween> TickupHelper::tickupTicker(double targetValue, double durationSeconds, Function<void()> onCompleteCallback)
{
    // startTickup() has checked the type. Whoever calls this directly must have a ticker field
    // too, because the cast gives null for others.
    auto ticker = as<TickerTextField>(_textField);
    ticker->setValue(_value);
    auto task = make<TickerFieldTickupTask>(ticker, targetValue, durationSeconds);
    // Connected before execute(), so that a task that completes at once still reaches the
    // callback.
    if (onCompleteCallback)
        task->getCompleteSignal()->addOnce(onCompleteCallback);
    task->execute();
    // The caller expects a tween, so return an empty one with the same duration.
    return Tween::to(this, durationSeconds, {});
}

void TickupHelper::callUpdateCallback()
{
    // The member is emptied before the call, not after it: the callback may start another count
    // with a new callback, which must not be erased.
    if (auto callback = std::exchange(_onUpdateCallback, nullptr))
        callback();
}

// ---- What the field shows ----

void TickupHelper::render()
{
    // A ticker field gets the bare number, without prefix and postfix.
    if (auto ticker = as<TickerTextField>(_textField)) {
        ticker->setValue(_value);
        return;
    }
    // NaN stands for "no number": the field is then empty, and even the prefix and the postfix are
    // left out.
    if (std::isnan(_value)) {
        setText("");
        return;
    }
    Text text = NumberFormatUtils::formatNumberByTextField(as<ITextField>(_textField), _value);
    // With the prefix "$", the postfix " won" and the formatted number "50", the field shows "$50
    // won".
    if (!_prefix.isNull())
        text = _prefix + text;
    if (!_postfix.isNull())
        text += _postfix;
    setText(text);
    if (logIsOn)
        logger.debug("tickup value={0}", text);
}

void TickupHelper::setText(Text text)
{
    if (auto field = as<ITextField>(_textField))
        field->setText(text);
}

void TickupHelper::setPrefix(Text prefix)
{
    _prefix = prefix;
    // Builds the text from the value again, which also replaces a text that was put there by
    // setText().
    render();
}

void TickupHelper::setPostfix(Text postfix)
{
    _postfix = postfix;
    render();
}

// Finds the TextField behind a wrapper, or takes the field itself if it is one. Other kinds give
// null; then color() returns 0 and setColor() does nothing.
static Ref<TextField> outlineField(const Ref<Object>& textField)
{
    auto wrapper = as<TextFieldWrapper>(textField);
    return wrapper ? wrapper->textField() : as<TextField>(textField);
}

uint32_t TickupHelper::color() const
{
    auto field = outlineField(_textField);
    return field ? uint32_t(field->color()) : 0;
}

void TickupHelper::setColor(Value color)
{
    if (auto field = outlineField(_textField))
        field->setColor(color.isText() ? int(ColorKeys::parseColor(color.toText())) : color.toInt());
}

double TickupHelper::tickupCommandTargetValue() const
{
    // -1 marks a target that isn't set, so -1 can't be used as a target itself. A target that is
    // set wins even over a running count.
    if (_tickupCommandTargetValue != -1)
        return _tickupCommandTargetValue;
    // While the digits still roll, the text isn't final.
    if (isTickupRunning())
        return targetValue();
    auto field = as<ITextField>(_textField);
    // Without a field there is nothing to read, and the result is NaN.
    return field ? GuiUtils::guessNumber(field->text()) : NaN;
}

void TickupHelper::setTickupCommandTargetValue(double value)
{
    // Only the text is emptied. `_value` stays as it was, so the next render() shows the number
    // again.
    _tickupCommandTargetValue = value;
    setText("");
}

void TickupHelper::destroy()
{
    NumberTickupHelper::destroy();
    _textField = nullptr;
    _prefix = _postfix = nullptr;
}

// ---- Tasks that show a clip ----

Ref<ITask> TickupHelper::createTickupTask(double tickupAmount, Ref<RaraClip> tickupClip, Text scriptingContext)
{
    return createTask(tickupAmount, tickupClip, scriptingContext, false);
}

Ref<ITask> TickupHelper::createCoinsTickupTask(double tickupAmount, Ref<RaraClip> tickupClip, Text scriptingContext)
{
    return createTask(tickupAmount, tickupClip, scriptingContext, true);
}

Ref<ITask> TickupHelper::createTask(double amount, Ref<RaraClip> clip, Text scriptingContext, bool paysOut)
{
    // Without a clip, the hooks aren't called either.
    if (!clip)
        return make<NoOpTask>();
    // Asks the scripts for a task. The result is empty if there is no scripting context or no hook
    // has answered. With the context "Win", the hook's name is made from "Win.before" or
    // "Win.after".
    auto notify = [&](const char* when, Ref<ITask> task) -> std::optional<Ref<ITask>> {
        if (scriptingContext.isNull())
            return std::nullopt;
        return notifyAspect<Ref<ITask>>(
            hookFor<"TickupHelper.createTickupTask_">(scriptingContext + when), amount, clip, task);
    };
    // An answer here replaces the whole task. The label isn't looked up then, so such a clip needs
    // no "tickupLabel".
    if (auto replaced = notify(".before", nullptr))
        return *replaced;

    auto label = fish(clip, "tickupLabel");
    if (!label)
        throw Error("No text field \"tickupLabel\" in " + clip->toString());
    double duration = clip->getClientProperty("tickUpDuration", 1).toNumber();
    auto tasks = make<TaskSequence>();
    // fish() has set 0 when the task was created; this sets it again when the task runs, which may
    // be later.
    tasks->appendMethod({label, &TickupHelper::setValue}, {0});
    tasks->appendMethod({label, &TickupHelper::tickup}, {amount, duration});
    tasks->appendClipPlay(clip, "#Show");
    if (paysOut) {
        tasks->appendLabel("RaiseAndSend");
        tasks->appendMethod(HostGame::the().payCoins, {amount, clip});
    }
    tasks->appendFrameDelay(clip->getClientProperty("delay_before_complete", 0).toInt());

    // The hook gets the complete sequence before it is returned to the caller, and can extend it
    // or answer with another task. Without an answer, the sequence itself is returned.
    return notify(".after", tasks).value_or(tasks);
}
