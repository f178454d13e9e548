#pragma once

#include "common/utils/FunctionOrSignal.h"

class ClipPlayTask;
class Container;
class DisplayObject;
class ITask;
class ITextField;
class RaraClip;
class TaskRace;

// Plays clips from label to label, and reads what artists set in labels: "@KMB=2" is the property "@KMB".
//
//     ClipUtils::gotoAndPlay(popup, "#Close", {this, &Popup::onClosed});
class ClipUtils : public Object {
    CLASS()
public:
    // ---- Playing ----
    // Plays from the label and tells when the clip raises "complete". It tells at once, before it returns, when
    // there is no clip or it lacks the label. Whoever cancels the task stops the clip, and hears nothing.
    static Ref<ClipPlayTask> gotoAndPlay(Ref<RaraClip> clip, Text label, FunctionOrSignal functionOrSignal = nullptr);
    static Ref<ClipPlayTask> gotoAndPlayUntilEvent(
        Ref<RaraClip> clip, Text label, Text eventType, FunctionOrSignal functionOrSignal = nullptr);
    // Tells of the next event of that type only.
    static void registerOnce(
        Ref<RaraClip> clip, Text eventType, FunctionOrSignal functionOrSignal, Rest extraArguments = {});
    static Ref<ClipPlayTask> gotoAndPlayAndDispose(Ref<RaraClip> clip, Text label);
    static Ref<ClipPlayTask> gotoAndPlayAndHide(Ref<RaraClip> clip, Text label);
    static Ref<ITask> createShowPlayAndHideTask(Ref<RaraClip> clip, Text label);

    // Answer whether the clip has the label. Without it they stay where they are, and tell at once.
    static bool gotoAndStopIfExists(Ref<RaraClip> clip, Text label);
    static bool gotoAndPlayIfExists(Ref<RaraClip> clip, Text label, FunctionOrSignal functionOrSignal = nullptr);
    // Where it is, when it lacks the label.
    static void configure(Ref<RaraClip> clip, Text frameLabel, bool stopped);
    static void stopClipRecursively(Ref<Container> container);
    // The clip of that name below the given one; null when there is none.
    static Ref<RaraClip> fishAndPlay(Ref<RaraClip> clip, Text instanceName, Text label);
    static Ref<RaraClip> fishAndStop(Ref<RaraClip> clip, Text instanceName, Text label);

    // ---- Showing and hiding by the labels "#Show", "#Hide", "#Shown" and "#Hidden" ----
    static Ref<ITask> getVisibilityTask(Ref<RaraClip> clip, bool visible, bool animate);
    // The default task when that was what it was asked for last, whether or not that task ever ran.
    static Ref<ITask> getVisibilityTaskIfNeeded(
        Ref<RaraClip> clip, bool visible, bool animate, Ref<ITask> defaultTask = nullptr);
    static void gotoVisible(Ref<RaraClip> clip, bool visible, bool animate);
    // All side by side.
    static Ref<TaskRace> createVisibilityTask(Ref<List<Ref<RaraClip>>> clips, bool visible, bool animate);

    // ---- Labels ----
    static Ref<List<Text>> findFrameLabels(Ref<RaraClip> clip);
    // Those that begin so.
    static Ref<List<Text>> collectFrames(Ref<RaraClip> clip, Text prefix);
    // An error when the clip lacks it.
    static int findFrameNumber(Ref<RaraClip> clip, Text label);
    static bool hasLabel(Ref<RaraClip> clip, Text label);
    static bool hasLabelStartWith(Ref<RaraClip> mc, Text labelName);
    // The frame of the first label that begins so, from the offset on; -1 when there is none.
    static int indexOf(Ref<RaraClip> clip, Text labelStart, int frameOffset = 0);
    // The nearest clip of that kind, beginning with the object itself.
    static Ref<RaraClip> findParentWithClientProperty(Ref<DisplayObject> displayObject, Text key);
    static Ref<RaraClip> findParentWithFrameLabel(Ref<DisplayObject> displayObject, Text label);
    // Null when the field stands in no clip.
    static Ref<RaraClip> clipAround(Ref<ITextField> textField);

    // ---- Properties in labels. "{Platform}" in a name is "Web" or "Mobile" ----
    static Text readLabelPropertyString(Ref<RaraClip> mc, Text propertyName, Text defaultValue = nullptr);
    // "a, b" is two texts. The default is not used.
    static Ref<List<Text>> readLabelPropertyStrings(
        Ref<RaraClip> mc, Text propertyName, Ref<List<Text>> defaultValue = nullptr);
    static double readLabelPropertyNumber(Ref<RaraClip> mc, Text labelNamePrefix, double defaultValue = NaN);
    static double parseLabelPropertyNumber(Ref<RaraClip> mc, Text labelNamePrefix, double defaultValue = NaN)
    {
        return readLabelPropertyNumber(mc, labelNamePrefix, defaultValue);
    }
    // 0 for a text that begins with no number.
    static int readLabelPropertyInt(Ref<RaraClip> mc, Text labelNamePrefix, int defaultValue = 0);
    // "#FF8000"; -1 is white.
    static int readLabelPropertyColor(Ref<RaraClip> mc, Text labelNamePrefix, int defaultValue = 0);
    static bool readLabelPropertyBoolean(Ref<RaraClip> mc, Text labelNamePrefix, bool defaultValue = false);

    // The client property of that name, else the label property with "$" before it.
    static bool containsLabelProperty(Ref<RaraClip> clip, Text key);
    static bool getPropertyBoolean(Ref<RaraClip> clip, Text key, bool defaultValue = false);
    static int getPropertyInt(Ref<RaraClip> clip, Text key, int defaultValue = 0);
    static Text getPropertyString(Ref<RaraClip> clip, Text key, Text defaultValue = nullptr);
    static double getPropertyNumber(Ref<RaraClip> clip, Text key, double defaultValue = NaN);

    // What the labels say for this platform: "$WebScale", "$MobileOffsetX" and the like.
    static double parseScaleByFrame(Ref<RaraClip> clip);
    static void setScaleByFrame(Ref<RaraClip> clip);
    static Point parseOffsetLocation(Ref<RaraClip> clip);
    static void addOffsetLocation(Ref<RaraClip> clip);
};
