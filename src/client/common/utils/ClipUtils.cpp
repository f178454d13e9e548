/*
 * Plays clips by label and reads settings that are written into frame labels. gotoAndPlay() and
 * its variants for disposing and hiding lead to gotoAndPlayUntilEvent(), which starts a
 * ClipPlayTask before returning it. The label readers go through readLabelPropertyString(), which
 * takes the first label that begins with the name and "=" and returns the rest; the typed readers
 * convert that text. The getProperty functions try a client property first, then a label with "$"
 * before the key. The last visibility asked for is kept as a client property on the clip itself.
 */
#include "common/utils/ClipUtils.h"

#include "CommonApplicationInformation.h"
#include "GameProperties.h"
#include "Platform.h"
#include "common/gui/ClipVisibilityTask.h"
#include "common/gui/GuiUtils.h"
#include "common/tasks/ClipEventTask.h"
#include "common/tasks/ClipPlayTask.h"
#include "common/tasks/TaskRace.h"
#include "common/tasks/TaskSequence.h"
#include "common/utils/CollectionUtils.h"
#include "common/utils/EventListenerHelper.h"
#include "common/utils/FunctionCaller.h"
#include "starpak/definition/starclip/RaraClipDefinition.h"
#include "starpak/ui/ITextField.h"
#include "starpak/ui/RaraClip.h"

// ---- Playing ----

Ref<ClipPlayTask> ClipUtils::gotoAndPlay(Ref<RaraClip> clip, Text label, FunctionOrSignal functionOrSignal)
{
    return gotoAndPlayUntilEvent(clip, label, "complete", functionOrSignal);
}

Ref<ClipPlayTask> ClipUtils::gotoAndPlayUntilEvent(
    Ref<RaraClip> clip, Text label, Text eventType, FunctionOrSignal functionOrSignal)
{
    auto task = make<ClipPlayTask>(clip, label, true, eventType);
    // A signal without arguments is handed to the task as it is; anything else that can be called
    // goes in as a function. An empty functionOrSignal matches neither branch, so the task runs
    // without a callback.
    if (auto signal = as<Signal<>>(functionOrSignal.signal))
        task->setCompleteSignal(signal);
    else if (functionOrSignal)
        task->setAdditionalFunction(functionOrSignal.toFunction());
    // Execute only after the callback is attached: if the clip or the label is missing, the task
    // finishes at once, and a callback added later would miss that.
    task->execute();
    return task;
}

void ClipUtils::registerOnce(Ref<RaraClip> clip, Text eventType, FunctionOrSignal functionOrSignal, Rest extraArguments)
{
    if (functionOrSignal)
        EventListenerHelper::addOnce_(
            clip, eventType, FunctionCaller::create(functionOrSignal.toFunction(), extraArguments));
}

Ref<ClipPlayTask> ClipUtils::gotoAndPlayAndDispose(Ref<RaraClip> clip, Text label)
{
    // The removal is the task's callback. It therefore also happens at once if the label is
    // missing, and doesn't happen if the task is cancelled.
    return gotoAndPlay(clip, label, GuiUtils::removeFromParentFunction(clip));
}

Ref<ClipPlayTask> ClipUtils::gotoAndPlayAndHide(Ref<RaraClip> clip, Text label)
{
    return gotoAndPlay(clip, label, GuiUtils::hideObjectFunction(clip));
}

Ref<ITask> ClipUtils::createShowPlayAndHideTask(Ref<RaraClip> clip, Text label)
{
    // Unlike gotoAndPlayAndHide(), this only builds the sequence. The caller must execute the
    // returned task.
    auto tasks = make<TaskSequence>();
    tasks->appendMethod(GuiUtils::showObjectFunction(clip));
    tasks->appendClipPlay(clip, label);
    tasks->appendMethod(GuiUtils::hideObjectFunction(clip));
    return tasks;
}

bool ClipUtils::gotoAndStopIfExists(Ref<RaraClip> clip, Text label) { return clip->gotoAndStopIfExists(label); }

bool ClipUtils::gotoAndPlayIfExists(Ref<RaraClip> clip, Text label, FunctionOrSignal functionOrSignal)
{
    // Without a callback there is nothing to wait for, so the clip is played directly and no task
    // is created.
    if (!functionOrSignal)
        return clip->gotoAndPlayIfExists(label);
    bool exists = clip->hasLabel(label);
    // The callback runs in both cases, so a caller that waits for it isn't left hanging when the
    // label is missing. The result tells the two cases apart. The task is not passed on, so the
    // caller can't cancel it.
    if (exists)
        gotoAndPlay(clip, label, functionOrSignal);
    else
        functionOrSignal.toFunction()();
    return exists;
}

void ClipUtils::configure(Ref<RaraClip> clip, Text frameLabel, bool stopped)
{
    // The condition itself does the work: gotoAndStopIfExists() moves the clip, and stop() is only
    // the fallback for a missing label. The second condition does the same for playing.
    if (stopped && !clip->gotoAndStopIfExists(frameLabel))
        clip->stop();
    if (!stopped && !clip->gotoAndPlayIfExists(frameLabel))
        clip->play();
}

void ClipUtils::stopClipRecursively(Ref<Container> container)
{
    // Children that aren't containers arrive here as null, which ends the recursion.
    if (!container)
        return;
    // Plain containers have nothing to stop, but the clips inside them do, so the walk goes on
    // below in either case.
    if (auto clip = as<RaraClip>(container))
        clip->stop();
    for (auto& child : container->children())
        stopClipRecursively(as<Container>(child));
}

Ref<RaraClip> ClipUtils::fishAndPlay(Ref<RaraClip> clip, Text instanceName, Text label)
{
    auto found = clip->fishRaraClip(instanceName);
    if (found)
        found->gotoAndPlay(label);
    return found;
}

Ref<RaraClip> ClipUtils::fishAndStop(Ref<RaraClip> clip, Text instanceName, Text label)
{
    auto found = clip->fishRaraClip(instanceName);
    if (found)
        found->gotoAndStop(label);
    return found;
}

// ---- Showing and hiding ----

Ref<ITask> ClipUtils::getVisibilityTask(Ref<RaraClip> clip, bool visible, bool animate)
{
    return make<ClipVisibilityTask>(clip, visible, animate);
}

Ref<ITask> ClipUtils::getVisibilityTaskIfNeeded(Ref<RaraClip> clip, bool visible, bool animate, Ref<ITask> defaultTask)
{
    constexpr const char* asked = "_orvix_Visible";
    // The first call for a clip finds no property and always gets a task. Asking for true, true
    // and false in turn gives a task, `defaultTask` and a task. `animate` isn't compared, so
    // changing only that still gives `defaultTask`.
    if (clip->containsClientProperty(asked) && clip->getClientProperty(asked).toBoolean() == visible)
        return defaultTask;
    // createVisibilityTask() and direct calls of getVisibilityTask() go past this record; they
    // neither read nor update it here.
    clip->putClientProperty(asked, visible);
    return getVisibilityTask(clip, visible, animate);
}

void ClipUtils::gotoVisible(Ref<RaraClip> clip, bool visible, bool animate)
{
    // The default task is null here, so a repeated request does nothing.
    if (auto task = getVisibilityTaskIfNeeded(clip, visible, animate))
        task->execute();
}

Ref<TaskRace> ClipUtils::createVisibilityTask(Ref<List<Ref<RaraClip>>> clips, bool visible, bool animate)
{
    auto tasks = make<TaskRace>();
    for (auto clip : clips)
        tasks->appendTask(getVisibilityTask(clip, visible, animate));
    return tasks;
}

// ---- Labels ----

// Returns the clip's labels in the order of their frames.
static const std::vector<Text>& labelsOf(const Ref<RaraClip>& clip)
{
    // The empty list is static because the function returns a reference, which must outlive the
    // call. Thanks to it, label searches on a null clip find nothing, and the property readers
    // return their defaults.
    static const std::vector<Text> none;
    return clip ? clip->definition()->frameLabelNames->items() : none;
}

// Returns the first label with this beginning, or null if there is none.
static Text labelStartingWith(const Ref<RaraClip>& clip, const Text& start)
{
    for (auto& label : labelsOf(clip))
        if (label.startsWith(start.view()))
            return label;
    return nullptr;
}

Ref<List<Text>> ClipUtils::findFrameLabels(Ref<RaraClip> clip) { return clip->labels(); }

Ref<List<Text>> ClipUtils::collectFrames(Ref<RaraClip> clip, Text prefix)
{
    auto found = make<List<Text>>();
    for (auto& label : labelsOf(clip))
        if (label.startsWith(prefix.view()))
            found->push(label);
    return found;
}

int ClipUtils::findFrameNumber(Ref<RaraClip> clip, Text label)
{
    // Checking first gives an error that names both the label and the clip's class.
    if (!clip->hasLabel(label))
        throw Error("Unknown Frame '" + label + "' in RaraClip " + clip->classOf().qualifiedName());
    return clip->getFrameNumber(label);
}

bool ClipUtils::hasLabel(Ref<RaraClip> clip, Text label) { return clip && clip->hasLabel(label); }

bool ClipUtils::hasLabelStartWith(Ref<RaraClip> mc, Text labelName)
{
    return !labelStartingWith(mc, labelName).isNull();
}

int ClipUtils::indexOf(Ref<RaraClip> clip, Text labelStart, int frameOffset)
{
    // Labels come in frame order, so the first match that isn't too early is also the nearest.
    // With "a1" at frame 3 and "a2" at frame 8, the start "a" and the offset 5 give 8. A label
    // exactly at `frameOffset` counts.
    for (auto& label : labelsOf(clip))
        if (label.startsWith(labelStart.view()))
            if (int frame = clip->getFrameNumber(label); frame >= frameOffset)
                return frame;
    return -1;
}

template <class Test> static Ref<RaraClip> nearestClip(Ref<DisplayObject> object, Test test)
{
    // Climbs from the object through its parents until a clip passes the test. The type must be
    // compared before the static_cast, which checks nothing itself. A null object gives null.
    for (; object; object = object->parent())
        if (object->typeInt() == RaraClip::TYPE_INT)
            if (auto* clip = static_cast<RaraClip*>(object.get()); test(*clip))
                return clip;
    return nullptr;
}

Ref<RaraClip> ClipUtils::findParentWithClientProperty(Ref<DisplayObject> displayObject, Text key)
{
    return nearestClip(displayObject, [&](auto& clip) { return clip.containsClientProperty(key); });
}

Ref<RaraClip> ClipUtils::findParentWithFrameLabel(Ref<DisplayObject> displayObject, Text label)
{
    return nearestClip(displayObject, [&](auto& clip) { return clip.hasLabel(label); });
}

Ref<RaraClip> ClipUtils::clipAround(Ref<ITextField> textField)
{
    // The parent is read by its reflected name from the object behind the interface. A field
    // without that property gives null, as does a parent of another type.
    auto* field = textField.object();
    return field->hasReflectedProperty("parent") ? field->getReflectedProperty("parent").as<RaraClip>() : nullptr;
}

// ---- Properties in labels ----

// Returns the beginning of a label that sets the property.
static Text labelStartOf(const Text& propertyName)
{
    // On the Web, "{Platform}OffsetX" becomes "WebOffsetX=". The "=" belongs to the search text so
    // that the name "scale" doesn't match a label such as "scaleX=2".
    Text name = propertyName.trim();
    if (name.contains("{Platform}"))
        name = name.replace("{Platform}", GameProperties::getPlatform()->getDesignClientType()->name());
    return name + "=";
}

Text ClipUtils::readLabelPropertyString(Ref<RaraClip> mc, Text propertyName, Text defaultValue)
{
    Text start = labelStartOf(propertyName);
    Text label = labelStartingWith(mc, start);
    // For "@KMB= 2" and the name "@KMB", the start has 5 characters and the result is "2". A label
    // with nothing after the "=" gives "", not the default.
    return label.isNull() ? defaultValue : label.substring(start.length()).trim();
}

Ref<List<Text>> ClipUtils::readLabelPropertyStrings(Ref<RaraClip> mc, Text propertyName, Ref<List<Text>>)
{
    // The result is never null: a missing label gives an empty list. Empty pieces are dropped, so
    // "a,,b" gives "a" and "b".
    auto texts = make<List<Text>>();
    for (Text text : CollectionUtils::tokenize(readLabelPropertyString(mc, propertyName, ""), ","))
        if (text)
            texts->push(text);
    return texts;
}

double ClipUtils::readLabelPropertyNumber(Ref<RaraClip> mc, Text labelNamePrefix, double defaultValue)
{
    // A missing label and a text that isn't a number both end as NaN and give the default.
    // readLabelPropertyInt() differs: it uses the default only for a missing label.
    double number = leadingNumber(readLabelPropertyString(mc, labelNamePrefix).orEmpty());
    return std::isnan(number) ? defaultValue : number;
}

int ClipUtils::readLabelPropertyInt(Ref<RaraClip> mc, Text labelNamePrefix, int defaultValue)
{
    Text text = readLabelPropertyString(mc, labelNamePrefix);
    return text.isNull() ? defaultValue : toInt32(leadingInteger(text.view()));
}

int ClipUtils::readLabelPropertyColor(Ref<RaraClip> mc, Text labelNamePrefix, int defaultValue)
{
    Text text = readLabelPropertyString(mc, labelNamePrefix);
    if (text.isNull())
        return defaultValue;
    // leadingInteger() reads hexadecimal digits after "0x", so "#FF8000" is rewritten as
    // "0xFF8000" and gives 16744448.
    if (text.startsWith("#"))
        text = "0x" + text.substring(1);
    return toInt32(leadingInteger(text.view()));
}

bool ClipUtils::readLabelPropertyBoolean(Ref<RaraClip> mc, Text labelNamePrefix, bool defaultValue)
{
    Text text = readLabelPropertyString(mc, labelNamePrefix);
    // Once the label exists, only the exact text "true" counts. "True" or "1" gives false, even if
    // the default is true.
    return text.isNull() ? defaultValue : text == "true";
}

bool ClipUtils::containsLabelProperty(Ref<RaraClip> clip, Text key)
{
    // This looks at labels only. A property that exists just as a client property isn't found,
    // although the getProperty functions would return it.
    return hasLabelStartWith(clip, "$" + labelStartOf(key));
}

// Returns the client property if the clip has it. Otherwise, reads the value from a label.
template <class T>
static T propertyOf(const Ref<RaraClip>& clip, const Text& key, T otherwise, T (*read)(Ref<RaraClip>, Text, T))
{
    // A client property wins over a label, so code can override what the label says.
    if (clip && clip->containsClientProperty(key))
        return clip->getClientProperty(key).to<T>();
    // A null clip also gets here; the readers find no labels for it and return `otherwise`.
    return read(clip, "$" + key.trim(), otherwise);
}

bool ClipUtils::getPropertyBoolean(Ref<RaraClip> clip, Text key, bool defaultValue)
{
    return propertyOf(clip, key, defaultValue, readLabelPropertyBoolean);
}
int ClipUtils::getPropertyInt(Ref<RaraClip> clip, Text key, int defaultValue)
{
    return propertyOf(clip, key, defaultValue, readLabelPropertyInt);
}
Text ClipUtils::getPropertyString(Ref<RaraClip> clip, Text key, Text defaultValue)
{
    return propertyOf(clip, key, defaultValue, readLabelPropertyString);
}
double ClipUtils::getPropertyNumber(Ref<RaraClip> clip, Text key, double defaultValue)
{
    return propertyOf(clip, key, defaultValue, readLabelPropertyNumber);
}

double ClipUtils::parseScaleByFrame(Ref<RaraClip> clip)
{
    Text name = GameProperties::getPlatform()->isCanvasOrWindows() ? "$WebScale" : "$MobileScale";
    // A label for this one program comes first. With "$WebScale_abc=2" and "$WebScale=1.5", the
    // program "abc" gets 2 and the others get 1.5. The default -1 marks a missing label.
    double ofEdition =
        readLabelPropertyNumber(clip, name + "_" + CommonApplicationInformation::applicationProgramName.toLower(), -1);
    // A program's own scale of 0 or less is passed over like a missing one. Without either label
    // the scale is 1.
    return ofEdition > 0 ? ofEdition : readLabelPropertyNumber(clip, name, 1);
}

void ClipUtils::setScaleByFrame(Ref<RaraClip> clip)
{
    // The scale replaces the old one, so calling this again changes nothing.
    double scale = parseScaleByFrame(clip);
    clip->setScaleX(scale);
    clip->setScaleY(scale);
}

Point ClipUtils::parseOffsetLocation(Ref<RaraClip> clip)
{
    // Each axis has its own label and counts as 0 without it, so one label is enough to move a
    // clip in one direction.
    return {
        readLabelPropertyNumber(clip, "${Platform}OffsetX", 0), readLabelPropertyNumber(clip, "${Platform}OffsetY", 0)};
}

void ClipUtils::addOffsetLocation(Ref<RaraClip> clip)
{
    // The offset is added to the current position on every call: with an offset of 10, x goes from
    // 100 to 110, then to 120. Call this once for each placement.
    Point offset = parseOffsetLocation(clip);
    GuiUtils::setLocationXY(clip, clip->x() + offset.x, clip->y() + offset.y);
}
