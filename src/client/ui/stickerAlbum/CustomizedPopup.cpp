/*
 * Builds a popup from a list of recorded steps. The setters only store data; showImpl loads what
 * is needed, and build then creates the clip and applies the steps in order. A win is paid by the
 * collect button or, failing that, when the popup completes. Both ways go through payOut, which
 * sets the amount to zero so that it is credited once.
 */
#include "ui/stickerAlbum/CustomizedPopup.h"

#include "common/gui/GuiUtils.h"
#include "common/gui/SmartButton.h"
#include "common/gui/tomahawk/CoinsLauncherHelper.h"
#include "common/tasks/TaskRace.h"
#include "common/utils/ErrorUtils.h"
#include "common/utils/NumberFormatUtils.h"
#include "common/utils/TimeoutHelper.h"
#include "gpu/RaraPakAvailabilityTask.h"
#include "pm/CoinLedger.h"
#include "pm/UserPm.h"
#include "starpak/RaraPakLibrary.h"
#include "starpak/definition/RaraPak.h"
#include "starpak/ui/ITextField.h"
#include "starpak/ui/RaraClip.h"
#include "starpak/ui/SimpleButton.h"

// Accepts a loaded package or its path. Only the path is kept, and build looks the package up in
// the library again.
static Text pathOf(const Value& pak)
{
    auto loaded = pak.as<RaraPak>();
    return loaded ? loaded->name() : pak.to<Text>();
}

CustomizedPopup::CustomizedPopup(Value pak, Text fqdn) : _pakUrl(pathOf(pak)), _fqdn(fqdn) {}

// ---- Steps and settings ----

Ref<CustomizedPopup> CustomizedPopup::add(
    Text instanceName, Constant<InstanceInitType>& type, Value value, Value value2)
{
    // Nothing is checked or applied yet. A step that is added after build has run has no effect.
    _initList->push(make<InstanceInitData>(instanceName, type, value, value2));
    return this;
}

Ref<CustomizedPopup> CustomizedPopup::label(Text instanceName, Text text)
{
    return add(instanceName, InstanceInitType::Label, text);
}

Ref<CustomizedPopup> CustomizedPopup::numericLabel(Text instanceName, double number)
{
    return add(instanceName, InstanceInitType::NumericLabel, number);
}

Ref<CustomizedPopup> CustomizedPopup::raraClipGoto(Text instanceName, Text frameLabel)
{
    return add(instanceName, InstanceInitType::RaraClipGoto, frameLabel);
}

Ref<CustomizedPopup> CustomizedPopup::winAmount(double amount, Text instanceName)
{
    // The amount to pay is stored apart from the step that shows it. If this is called twice, both
    // numbers are shown but the last one is paid.
    _winAmount = amount;
    return add(instanceName, InstanceInitType::WinAmount, amount);
}

Ref<CustomizedPopup> CustomizedPopup::collectButton()
{
    // Without this flag, winAmount just displays a number. It is set here and not when the button
    // is found, so the coins are also paid if the clip has no such button or can't be loaded.
    _paysOut = true;
    return add("collectButton", InstanceInitType::CollectButton);
}

Ref<CustomizedPopup> CustomizedPopup::closeButton(Text instanceName, Function<void()> callback)
{
    setClosePopupOnBackButton(true);
    return add(instanceName, InstanceInitType::CloseButton, callback);
}

Ref<CustomizedPopup> CustomizedPopup::closeButtonWithoutPopupComplete(
    Text instanceName, Function<void(Ref<Signal<>>)> callback)
{
    return add(instanceName, InstanceInitType::CloseButtonWithoutPopupComplete, callback);
}

Ref<CustomizedPopup> CustomizedPopup::processRaraClip(Text instanceName, AnyFunction function, Value extraData)
{
    // The function travels as the step's first value and the extra data as its second; apply
    // unpacks them in that order.
    return add(instanceName, InstanceInitType::RaraClipView, function, extraData);
}

Ref<CustomizedPopup> CustomizedPopup::addLoadTask(Ref<ITask> task)
{
    _loadTasks->push(task);
    return this;
}

Ref<CustomizedPopup> CustomizedPopup::doNotDisposePakMedia()
{
    setIsDisposingRaraPakMedia(false);
    return this;
}

Ref<CustomizedPopup> CustomizedPopup::beforeShowPopupCallback(Function<void()> callback)
{
    _beforeShowPopupCallback = callback;
    return this;
}

Ref<CustomizedPopup> CustomizedPopup::postInit(Function<void(Ref<CustomizedPopup>)> callback)
{
    _postInit = callback;
    return this;
}

Ref<CustomizedPopup> CustomizedPopup::onComplete(Function<void()> callback)
{
    // Listens to the signal that is current now. If closeUnheard replaces that signal later, this
    // callback waits until someone dispatches the old one.
    getCompleteSignal()->addOnce(callback);
    return this;
}

Ref<CustomizedPopup> CustomizedPopup::setName(Text name)
{
    _name = name;
    return this;
}

// ---- The popup ----

void CustomizedPopup::showImpl()
{
    auto loading = make<TaskRace>();
    // Without a path there is no package to wait for, just the tasks that were added.
    if (!_pakUrl.isNull())
        loading->appendTask(make<RaraPakAvailabilityTask>(_pakUrl, AvailabilityLevel::GPU));
    for (auto task : _loadTasks)
        loading->appendTask(task);
    initOnTaskCompleted(loading, {this, &CustomizedPopup::build}, true, 10000);
}

void CustomizedPopup::beforeShowPopup()
{
    if (_beforeShowPopupCallback)
        _beforeShowPopupCallback();
}

void CustomizedPopup::build()
{
    popup = _pakUrl.isNull() ? GuiUtils::createClip(_fqdn)
                             : RaraPakLibrary::getLibrary(_pakUrl)->createRaraClipInstance(_fqdn);
    for (auto step : _initList) {
        try {
            // A null target means that the clip lacks this part, and the step is skipped.
            if (auto target = targetOf(*step))
                apply(*step, target);
        } catch (const std::exception& error) {
            // Adds the name of the part to the error. The remaining steps and the postInit
            // callback don't run then.
            throw ErrorUtils::createNestedError("Error init on " + step->instanceName, Error::from(error));
        }
    }
    if (_postInit)
        _postInit(this);
}

Ref<Object> CustomizedPopup::targetOf(const InstanceInitData& step) const
{
    // For example, raraClipGoto("this", "win") moves the whole popup to the frame "win".
    if (step.instanceName.isNull() || step.instanceName == "this")
        return popup;
    bool isText = step.type == InstanceInitType::Label || step.type == InstanceInitType::NumericLabel
        || step.type == InstanceInitType::WinAmount;
    // Steps that write text need a text field, so they use a different search from the steps for
    // clips and buttons.
    return isText ? popup->fishSmartTextField(step.instanceName) : Ref<Object>(popup->fish(step.instanceName));
}

static Ref<Signal<>> clicksOn(const Ref<Object>& target)
{
    // A SimpleButton has a click signal of its own. Any other target is treated as a clip and
    // wrapped in a SmartButton.
    if (auto button = as<SimpleButton>(target))
        return button->clicked();
    return SmartButton::fromClip(as<RaraClip>(target))->clicked();
}

void CustomizedPopup::apply(const InstanceInitData& step, const Ref<Object>& target)
{
    auto& type = step.type;
    if (type == InstanceInitType::Label) {
        as<ITextField>(target)->setText(step.value.to<Text>());
    } else if (type == InstanceInitType::NumericLabel || type == InstanceInitType::WinAmount) {
        NumberFormatUtils::updateFormattedNumber(as<ITextField>(target), step.value.toNumber());
    } else if (type == InstanceInitType::RaraClipGoto) {
        as<RaraClip>(target)->gotoAndStop(step.value.to<Text>());
    } else if (type == InstanceInitType::CloseButton) {
        auto callback = step.value.to<Function<void()>>();
        // Added once, so a second click while the popup is closing doesn't close it again.
        clicksOn(target)->addOnce(this, [this, callback] { closeThen(callback); });
    } else if (type == InstanceInitType::CloseButtonWithoutPopupComplete) {
        auto callback = step.value.to<Function<void(Ref<Signal<>>)>>();
        clicksOn(target)->addOnce(this, [this, callback] { closeUnheard(callback); });
    } else if (type == InstanceInitType::CollectButton) {
        // Kept because collect needs the button's clip as the starting point of the coins.
        _collectButton = SmartButton::fromClip(as<RaraClip>(target));
        _collectButton->clicked()->addOnce(this, &CustomizedPopup::collect);
    } else if (auto function = step.value.to<AnyFunction>(); function->parameterCount() == 1) {
        // What remains are the steps of processRaraClip. The function is called with one or two
        // arguments to match its parameters; with any other number of parameters it isn't called.
        function({{Value(target)}});
    } else if (function->parameterCount() == 2) {
        function({{Value(target), step.value2}});
    }
}

void CustomizedPopup::closeThen(Function<void()> callback)
{
    // Registered before closing, so that the callback is in place when the popup completes.
    if (callback)
        getCompleteSignal()->addOnce(callback);
    closePopup();
}

void CustomizedPopup::closeUnheard(Function<void(Ref<Signal<>>)> callback)
{
    // The original signal must be fetched before it is replaced. The popup then completes on the
    // new signal, whose listener hands the original to the callback. Those who listen to the
    // original hear nothing until the callback dispatches it.
    auto heard = getCompleteSignal();
    setCompleteSignal(make<Signal<>>());
    getCompleteSignal()->addOnce(this, [callback, heard] { callback(heard); });
    closePopup();
}

void CustomizedPopup::collect()
{
    // With nothing to pay there are no coins to animate, so the popup closes without the delay.
    if (!payOut()) {
        closePopup();
        return;
    }
    // Before the coins fly, so that the popup closes even if that fails.
    TimeoutHelper::invokeLater({this, [this] { closePopup(); }}, 750);
    CoinsLauncherHelper::moveCoinsToTopBar(_collectButton->raraClip());
}

// Returns true only if this call has credited the coins. Callers use that to decide whether the
// visible balance still has to catch up.
bool CustomizedPopup::payOut()
{
    // Written as a negated comparison so that NaN is rejected along with zero and negative
    // amounts.
    if (!_paysOut || !(_winAmount > 0))
        return false;
    // The amount becomes 0 before the credit is made. With 500 coins, collect credits 500, and the
    // call from dispatchComplete then finds 0 and returns false.
    CoinLedger::credit(std::exchange(_winAmount, 0), {}, CoinLedger::Show::Later);
    // It is unknown which call has paid the coins.
    CoinLedger::askServer();
    return true;
}

void CustomizedPopup::dispatchComplete()
{
    // The player hasn't clicked the collect button, or the popup couldn't be loaded.
    if (payOut())
        UserPm::instance->updateVisualBalanceFromModel();
    // Comes last, so the coins are already credited when the listeners learn that the popup is
    // complete.
    BaseMessagePopup::dispatchComplete();
}
