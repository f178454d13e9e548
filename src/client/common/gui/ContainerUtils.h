#pragma once

#include "common/utils/HashMap.h"
#include "runtime/Optional.h"

class Container;
class Dimension;
class DisplayObject;
class ITextField;
class RaraClip;
class SmartButton;
class TextField;

// Finds the parts of a screen by the names that artists gave them, and sets their texts:
//
//     ContainerUtils::updateSmartTextFieldNumber(view->fishRaraClip("prizePanel"), "coins", prize);
//
// Functions that return one part look for exactly this name, first among all children of the container, then inside
// each child. Functions that return all parts also accept a path ("panel.icon") and the beginning of a name ("icon_*").
// A clip can refer to a part inside it: then its client property "$_Fish_Tunnel_$" is the path to that part, which is
// returned instead of the clip.
//
// If nothing is found, the result is null or an empty list. A part of another type than expected raises an error.
class ContainerUtils : public Object {
    CLASS()
public:
    // ---- Finding one part ----
    static Ref<DisplayObject> fishSingleComponent(Ref<Container> container, Text name);
    // Returns the part of the container with this name, or null if there is none. `failIfMissing` has no effect.
    static Ref<DisplayObject> fish(Ref<Container> container, Text name, bool failIfMissing = false);
    static Ref<RaraClip> fishClip(Ref<Container> container, Text name);
    // Returns the button with this name. `onClickedOnce` is only called for its next click.
    static Ref<SmartButton> fishSmartButton(
        Ref<Container> container, Text name, Function<void()> onClickedOnce = nullptr);
    // Returns a text in an outline font in a new TextFieldWrapper, and any other object as it is.
    static Ref<Object> fishSmartTextField(Ref<Container> container, Text name);

    // ---- All parts with this name, beginning or path, each once ----
    static Ref<List<Ref<DisplayObject>>> fishComponent(Ref<Container> container, Text name);
    static Ref<List<Ref<RaraClip>>> fishRaraClips(Ref<Container> container, Text name);
    static Ref<List<Ref<SmartButton>>> fishSmartButtons(Ref<Container> container, Text name);
    static Ref<Array> fishSmartTextFields(Ref<Container> container, Text name);
    // Returns the clips whose names are the prefix and a number, such as "star0" and "star1", up to the first number
    // that is missing.
    static Ref<List<Ref<RaraClip>>> fishClipsByIndex(Ref<Container> container, Text prefix, int firstIndex = 0);

    // ---- Placeholders: these functions hide them, and return their position in their parent ----
    static std::optional<Rectangle> fishRectangle(Ref<Container> container, Text name = "rectangleHolder",
        bool hideComponent = true, std::optional<Rectangle> defaultRectangle = {});
    static std::optional<Point> fishLocation(Ref<Container> container, Text name = "locationHolder",
        bool hideComponent = true, std::optional<Point> defaultPoint = {});
    static std::optional<Rectangle> fishAndHideBounds(Ref<Container> container, Text boundsName = "bounds");
    static Ref<Dimension> fishAndHideDimension(Ref<Container> container, Text boundsName = "bounds");

    static void hideObject(Ref<Container> container, Text name);
    static void setVisible(Ref<Container> container, Text name, bool visible);

    // Returns the value of the client property `key`. Artists attach these properties to clips. Searches the clip
    // first, then the clips inside it.
    static Value fishProperty(Ref<RaraClip> clip, Text key, Value defaultValue = nullptr);

    // ---- Finding a part by its path; "@root" is the topmost container, "stage" the virtual stage ----
    static Ref<Container> fishLoose(Ref<Container> container, Ref<List<Text>> path);
    static Ref<Container> fishLoosePath(Ref<Container> container, Text path);
    // Returns the child itself, or if its client property "$_Fish_Tunnel_$" is the path of another part of the screen,
    // that part. Returns null if that part doesn't exist.
    static Ref<DisplayObject> replaceWithFishTunnelIfFound(Ref<DisplayObject> child);

    // ---- Searching upwards ----
    static Ref<Container> fishUp(Ref<DisplayObject> displayObject, Text name);
    // Returns the topmost container, or null if the object has no parent.
    static Ref<Container> findRoot(Ref<DisplayObject> displayObject);
    // Returns the root of the screen that contains the object: the nearest clip around it, or the object itself, that
    // has "@Root" as a label or a client property. findParentWithFrameLabel() searches for any label.
    static Ref<DisplayObject> findRootTaggedParent(Ref<DisplayObject> displayObject);
    static Ref<DisplayObject> findParentWithFrameLabel(Ref<DisplayObject> displayObject, Text label);

    static void removeAll(Ref<Container> container);

    // ---- Texts. If the field is missing, these do nothing; those that return the field return null ----
    // Sets the text of a field in an outline font. Throws an error if there is no such field, unlike
    // updateSmartTextField().
    static Ref<TextField> setText(Ref<Container> container, Text name, Text text);
    static Ref<ITextField> updateSmartTextField(Ref<Container> container, Text name, Text text);
    // Shows the number in the text field with this name, in the format that the art specifies for the field.
    static Ref<ITextField> updateSmartTextFieldNumber(Ref<Container> container, Text name, double number);
    // Replaces each "{}" in the current text of the text field with the next value.
    static void updateSmartTextFieldWithPlaceHolders(Ref<Container> container, Text name, Rest values = {});
    static Text replacePlaceHolders(Ref<Array> values, Text text);
    // Replaces "{x}" in the text that the field had at first with the value. If there is no "{x}", the value becomes
    // the whole text.
    static Ref<ITextField> updateSmartTextFieldWithSingleParam(Ref<Container> container, Text name, Value value);
    static Ref<ITextField> updateTextFieldValue(Ref<ITextField> field, Value value);
    // Replaces placeholders in the text that the field had at first with the values of the dictionary: "{coins}" with
    // the full number, and "{coins:kmb}" with its short form, such as "5M". Values can contain placeholders too.
    static void updateSmartTextFieldWithVelocityParams(Ref<Container> container, Text name, Ref<MapBase> dictionary);
    static void updateTextFieldWithVelocityParams(Ref<ITextField> field, Ref<MapBase> dictionary);
    static void updateTextFieldWithVelocityParamsImpl(
        Ref<ITextField> field, Ref<MapBase> dictionary, bool useInitialText);

    // The container in which all screens are placed. Null until StageHelper::init() sets it.
    static inline Ref<Container> virtualStage;
    // Statistics for developers: how often each search function was called, and how many containers it searched. The
    // keys are the names with a leading "_".
    PROPERTY static Ref<HashMap> methodCalls();
};
