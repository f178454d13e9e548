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

// Finds the parts of screens by the names that artists gave them, and fills their texts:
//
//     ContainerUtils::updateSmartTextFieldNumber(view->fishRaraClip("prizePanel"), "coins", prize);
//
// A clip finds its parts itself, with RaraClip::fish() and the functions beside it. Those of the same names here are
// for other containers, and for scripts.
//
// A search for one part takes the name as it is, and looks at all children of a container before it goes below the
// first of them. A search for all parts also knows paths ("panel.icon") and beginnings ("icon_*"). A clip can stand
// for a part inside of it: its client property "$_Fish_Tunnel_$" is the path there.
//
// What is missing is null, or an empty list. What is of another kind than asked for is an error.
class ContainerUtils : public Object {
    CLASS()
public:
    // ---- One part ----
    static Ref<DisplayObject> fishSingleComponent(Ref<Container> container, Text name);
    // The last argument changes nothing: whoever sets it uses the result at once.
    static Ref<DisplayObject> fish(Ref<Container> container, Text name, bool failIfMissing = false);
    static Ref<RaraClip> fishClip(Ref<Container> container, Text name);
    // The button is told of the next click only.
    static Ref<SmartButton> fishSmartButton(
        Ref<Container> container, Text name, Function<void()> onClickedOnce = nullptr);
    // A text in an outline font comes in a new TextFieldWrapper, anything else as it is.
    static Ref<Object> fishSmartTextField(Ref<Container> container, Text name);

    // ---- All parts of a name, beginning or path, each once ----
    static Ref<List<Ref<DisplayObject>>> fishComponent(Ref<Container> container, Text name);
    static Ref<List<Ref<RaraClip>>> fishRaraClips(Ref<Container> container, Text name);
    static Ref<List<Ref<SmartButton>>> fishSmartButtons(Ref<Container> container, Text name);
    static Ref<Array> fishSmartTextFields(Ref<Container> container, Text name);
    // prefix0, prefix1 ... up to the first that is missing.
    static Ref<List<Ref<RaraClip>>> fishClipsByIndex(Ref<Container> container, Text prefix, int firstIndex = 0);

    // ---- Parts that only mark a place: they are hidden, and their place in their parent is the result ----
    static std::optional<Rectangle> fishRectangle(Ref<Container> container, Text name = "rectangleHolder",
        bool hideComponent = true, std::optional<Rectangle> defaultRectangle = {});
    static std::optional<Point> fishLocation(Ref<Container> container, Text name = "locationHolder",
        bool hideComponent = true, std::optional<Point> defaultPoint = {});
    static std::optional<Rectangle> fishAndHideBounds(Ref<Container> container, Text boundsName = "bounds");
    static Ref<Dimension> fishAndHideDimension(Ref<Container> container, Text boundsName = "bounds");

    static void hideObject(Ref<Container> container, Text name);
    static void setVisible(Ref<Container> container, Text name, bool visible);

    // The client property of the clip, or of the first clip below it that has one. Only clips are looked through.
    static Value fishProperty(Ref<RaraClip> clip, Text key, Value defaultValue = nullptr);

    // ---- Along a path; "@root" is the topmost container, "stage" the virtual stage ----
    static Ref<Container> fishLoose(Ref<Container> container, Ref<List<Text>> path);
    static Ref<Container> fishLoosePath(Ref<Container> container, Text path);
    // What the child stands for: itself, unless it is a clip with a tunnel. Null for one that leads nowhere.
    static Ref<DisplayObject> replaceWithFishTunnelIfFound(Ref<DisplayObject> child);

    // ---- Upwards ----
    static Ref<Container> fishUp(Ref<DisplayObject> displayObject, Text name);
    // Null for what stands in nothing.
    static Ref<Container> findRoot(Ref<DisplayObject> displayObject);
    // These begin with the object itself. The root of a screen has "@Root" as a label or a client property.
    static Ref<DisplayObject> findRootTaggedParent(Ref<DisplayObject> displayObject);
    static Ref<DisplayObject> findParentWithFrameLabel(Ref<DisplayObject> displayObject, Text label);

    static void removeAll(Ref<Container> container);

    // ---- Texts. A missing field is passed over, and null where a field is the result ----
    // An error when it is missing or not in an outline font.
    static Ref<TextField> setText(Ref<Container> container, Text name, Text text);
    static Ref<ITextField> updateSmartTextField(Ref<Container> container, Text name, Text text);
    // As the art wants numbers to be written there.
    static Ref<ITextField> updateSmartTextFieldNumber(Ref<Container> container, Text name, double number);
    // Each value takes the place of the first "{}" that is left in the present text.
    static void updateSmartTextFieldWithPlaceHolders(Ref<Container> container, Text name, Rest values = {});
    static Text replacePlaceHolders(Ref<Array> values, Text text);
    // The value takes the place of "{x}" in the text that the field began with, or is the whole text.
    static Ref<ITextField> updateSmartTextFieldWithSingleParam(Ref<Container> container, Text name, Value value);
    static Ref<ITextField> updateTextFieldValue(Ref<ITextField> field, Value value);
    // Fills "{name}" and "{name:kmb}" in the text that the field began with, then in what the values brought in.
    static void updateSmartTextFieldWithVelocityParams(Ref<Container> container, Text name, Ref<MapBase> dictionary);
    static void updateTextFieldWithVelocityParams(Ref<ITextField> field, Ref<MapBase> dictionary);
    static void updateTextFieldWithVelocityParamsImpl(
        Ref<ITextField> field, Ref<MapBase> dictionary, bool useInitialText);

    // StageHelper puts it here. Null before that.
    static inline Ref<Container> virtualStage;
    // How often the searches ran and went into containers, by "_" and their names.
    PROPERTY static Ref<HashMap> methodCalls();
};
