#pragma once

#include "common/utils/FunctionOrSignal.h"

class ClipPlayTask;
class Container;
class DisplayObject;
class ITask;
class ITextField;
class RaraClip;
class TaskRace;

// Plays clips from label to label, and reads properties that artists write into labels: the label "@KMB=2" sets the
// property "@KMB" to 2.
//
//     ClipUtils::gotoAndPlay(popup, "#Close", {this, &Popup::onClosed});
class ClipUtils : public Object {
    CLASS()
public:
    // ---- Playing ----
    // Plays the clip from the label, and calls the function when the clip raises the event "complete". If there is no
    // clip, or it lacks the label, the function is called at once. Cancelling the returned task stops the clip; the
    // function isn't called then.
    static Ref<ClipPlayTask> gotoAndPlay(Ref<RaraClip> clip, Text label, FunctionOrSignal functionOrSignal = nullptr);
    static Ref<ClipPlayTask> gotoAndPlayUntilEvent(
        Ref<RaraClip> clip, Text label, Text eventType, FunctionOrSignal functionOrSignal = nullptr);
    // Calls the function once, when the clip next dispatches an event of this type.
    static void registerOnce(
        Ref<RaraClip> clip, Text eventType, FunctionOrSignal functionOrSignal, Rest extraArguments = {});
    static Ref<ClipPlayTask> gotoAndPlayAndDispose(Ref<RaraClip> clip, Text label);
    static Ref<ClipPlayTask> gotoAndPlayAndHide(Ref<RaraClip> clip, Text label);
    static Ref<ITask> createShowPlayAndHideTask(Ref<RaraClip> clip, Text label);

    // Stops the clip at the label, and returns true. If the clip lacks the label, returns false and changes nothing.
    // gotoAndPlayIfExists() plays the clip from the label instead, and calls the function at the end, or at once if the
    // clip lacks the label.
    static bool gotoAndStopIfExists(Ref<RaraClip> clip, Text label);
    static bool gotoAndPlayIfExists(Ref<RaraClip> clip, Text label, FunctionOrSignal functionOrSignal = nullptr);
    // Stops the clip at the label or plays it from there. If the clip lacks the label, it stops or plays at its current
    // frame.
    static void configure(Ref<RaraClip> clip, Text frameLabel, bool stopped);
    static void stopClipRecursively(Ref<Container> container);
    // Finds the clip with this name inside the given one, and plays it from the label. fishAndStop() stops it there.
    // Returns the clip that was found, or null if there is none.
    static Ref<RaraClip> fishAndPlay(Ref<RaraClip> clip, Text instanceName, Text label);
    static Ref<RaraClip> fishAndStop(Ref<RaraClip> clip, Text instanceName, Text label);

    // ---- Showing and hiding by the labels "#Show", "#Hide", "#Shown" and "#Hidden" ----
    static Ref<ITask> getVisibilityTask(Ref<RaraClip> clip, bool visible, bool animate);
    // Returns a task that shows or hides the clip. If the last call for this clip asked for the same, returns
    // `defaultTask` instead, even if the earlier task was never executed.
    static Ref<ITask> getVisibilityTaskIfNeeded(
        Ref<RaraClip> clip, bool visible, bool animate, Ref<ITask> defaultTask = nullptr);
    static void gotoVisible(Ref<RaraClip> clip, bool visible, bool animate);
    // Shows or hides all clips at the same time.
    static Ref<TaskRace> createVisibilityTask(Ref<List<Ref<RaraClip>>> clips, bool visible, bool animate);

    // ---- Labels ----
    static Ref<List<Text>> findFrameLabels(Ref<RaraClip> clip);
    // Returns the frame labels of the clip that begin with the prefix.
    static Ref<List<Text>> collectFrames(Ref<RaraClip> clip, Text prefix);
    // Returns the number of the frame that has this label. Throws an error if the clip lacks the label.
    static int findFrameNumber(Ref<RaraClip> clip, Text label);
    static bool hasLabel(Ref<RaraClip> clip, Text label);
    static bool hasLabelStartWith(Ref<RaraClip> mc, Text labelName);
    // Returns the frame of the first label that begins with `labelStart`, not counting frames before `frameOffset`.
    // Returns -1 if there is none.
    static int indexOf(Ref<RaraClip> clip, Text labelStart, int frameOffset = 0);
    // Returns the nearest clip that has this client property: the object itself, or one that contains it.
    // findParentWithFrameLabel() does the same for a frame label.
    static Ref<RaraClip> findParentWithClientProperty(Ref<DisplayObject> displayObject, Text key);
    static Ref<RaraClip> findParentWithFrameLabel(Ref<DisplayObject> displayObject, Text label);
    // Returns the clip that contains the field, or null if its parent isn't a clip.
    static Ref<RaraClip> clipAround(Ref<ITextField> textField);

    // ---- Properties in labels. "{Platform}" in a name stands for "Web" or "Mobile" ----
    static Text readLabelPropertyString(Ref<RaraClip> mc, Text propertyName, Text defaultValue = nullptr);
    // Returns the texts that a frame label of the clip contains after the property's name: "a" and "b" for "@names=a,
    // b", if the name is "@names". `defaultValue` is ignored.
    static Ref<List<Text>> readLabelPropertyStrings(
        Ref<RaraClip> mc, Text propertyName, Ref<List<Text>> defaultValue = nullptr);
    static double readLabelPropertyNumber(Ref<RaraClip> mc, Text labelNamePrefix, double defaultValue = NaN);
    static double parseLabelPropertyNumber(Ref<RaraClip> mc, Text labelNamePrefix, double defaultValue = NaN)
    {
        return readLabelPropertyNumber(mc, labelNamePrefix, defaultValue);
    }
    // Returns the whole number that a frame label of the clip contains after this name: 2 for "@KMB=2", if the name is
    // "@KMB". Returns the default if there is no such label, and 0 if its text doesn't begin with a number.
    static int readLabelPropertyInt(Ref<RaraClip> mc, Text labelNamePrefix, int defaultValue = 0);
    // Reads a colour, such as "#FF8000", from the frame label of the clip that begins with this name.
    static int readLabelPropertyColor(Ref<RaraClip> mc, Text labelNamePrefix, int defaultValue = 0);
    static bool readLabelPropertyBoolean(Ref<RaraClip> mc, Text labelNamePrefix, bool defaultValue = false);

    // Returns true if the clip has a frame label that sets this property, such as "$scale=2" for the key "scale".
    static bool containsLabelProperty(Ref<RaraClip> clip, Text key);
    // Returns the clip's client property with this name. If the clip lacks it, reads the value from a frame label, such
    // as "$scale=2" for the key "scale".
    static bool getPropertyBoolean(Ref<RaraClip> clip, Text key, bool defaultValue = false);
    static int getPropertyInt(Ref<RaraClip> clip, Text key, int defaultValue = 0);
    static Text getPropertyString(Ref<RaraClip> clip, Text key, Text defaultValue = nullptr);
    static double getPropertyNumber(Ref<RaraClip> clip, Text key, double defaultValue = NaN);

    // Frame labels can change the scale and the position of a clip for each platform: "$WebScale", "$MobileOffsetX" and
    // so on. These functions read or apply them.
    static double parseScaleByFrame(Ref<RaraClip> clip);
    static void setScaleByFrame(Ref<RaraClip> clip);
    static Point parseOffsetLocation(Ref<RaraClip> clip);
    static void addOffsetLocation(Ref<RaraClip> clip);
};
