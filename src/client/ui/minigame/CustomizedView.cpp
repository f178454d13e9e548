/*
 * Looks up named parts of a clip, and sets their texts, numbers and frames. CustomizedView records
 * each setting as a step that captures its arguments by value. apply() then creates a processor
 * for the given view and runs the steps in the order in which they were added. All lookups go
 * through find(), which also records the parts that hasProcessed() searches.
 */
#include "ui/minigame/CustomizedView.h"

#include "common/gui/GuiUtils.h"
#include "common/gui/TextFieldWrapper.h"
#include "common/utils/HashSet.h"
#include "common/utils/NumberFormatUtils.h"
#include "starpak/ui/RaraClip.h"

ViewControlsProcessor::ViewControlsProcessor(Ref<RaraClip> view) : _processed(make<HashSet>()), _view(view) {}

template <class T> Ref<T> ViewControlsProcessor::find(const Text& instanceName)
{
    // The set gets the part itself and not its wrapper, because hasProcessed() reads the display
    // object's name. A part of the wrong type counts as not found: showText() on a name that
    // belongs to a plain clip changes nothing and records nothing.
    auto part = _view->fish(instanceName);
    auto wanted = part ? as<T>(TextFieldWrapper::wrap(part)) : nullptr;
    if (wanted)
        _processed->add(part);
    return wanted;
}

void ViewControlsProcessor::gotoLabel(Text instanceName, Text label, Text fallbackLabel)
{
    if (auto clip = find<RaraClip>(instanceName))
        clip->gotoAndStopIfExists(label, fallbackLabel);
}

void ViewControlsProcessor::showText(Text instanceName, Text text)
{
    if (auto field = find<ITextField>(instanceName))
        field->setText(text);
}

void ViewControlsProcessor::showNumber(Text instanceName, double number)
{
    if (auto field = find<ITextField>(instanceName))
        NumberFormatUtils::updateFormattedNumber(field, number);
}

void ViewControlsProcessor::tickUp(Text instanceName, double number)
{
    // Without the client property, the count takes 1 second.
    if (auto field = find<ITextField>(instanceName))
        GuiUtils::tickUpNumber(field, _view->getClientProperty("tickupDuration", 1).toNumber(), 0, number);
}

void ViewControlsProcessor::processClip(Text instanceName, Function<void(Ref<RaraClip>)> function)
{
    if (auto clip = find<RaraClip>(instanceName))
        function(clip);
}

bool ViewControlsProcessor::hasProcessed(Text instanceName) const
{
    return std::ranges::any_of(_processed->items()->items(), [&](const Value& part) {
        auto object = part.as<DisplayObject>();
        return object && object->name() == instanceName;
    });
}

using Controls = Ref<ViewControlsProcessor>;

template <class F> Ref<CustomizedView> CustomizedView::add(F step)
{
    _steps.push_back({this, step});
    return this;
}

Ref<CustomizedView> CustomizedView::label(Text instanceName, Text text)
{
    return add([=](Controls controls) { controls->showText(instanceName, text); });
}

Ref<CustomizedView> CustomizedView::numericLabel(Text instanceName, double number)
{
    return add([=](Controls controls) { controls->showNumber(instanceName, number); });
}

Ref<CustomizedView> CustomizedView::raraClipGoto(Text instanceName, Text frameLabel)
{
    return add([=](Controls controls) { controls->gotoLabel(instanceName, frameLabel); });
}

Ref<CustomizedView> CustomizedView::processRaraClip(Text instanceName, Function<void(Ref<RaraClip>)> function)
{
    return add([=](Controls controls) { controls->processClip(instanceName, function); });
}

void CustomizedView::apply(Ref<RaraClip> view)
{
    auto controls = make<ViewControlsProcessor>(view);
    // Iterates over a copy, so a step may add further steps to this object without invalidating
    // the loop. Those run at the next apply().
    for (auto& step : std::vector(_steps))
        step(controls);
}
