#pragma once

#include "runtime/Runtime.h"

class Canvas;
class Container;
class Dimension;
class DisplayObject;
class ITask;
class ITextField;
class MaskMethod;
class RaraClip;
class SmartButton;
class Texture;
class Tween;

// Functions for the display tree that all screens use. Positions and sizes are in the coordinates of the object's
// parent.
class GuiUtils : public Object {
    CLASS()
public:
    // ---- Clips by linkage name ----
    static Ref<RaraClip> createClip(Text fqdn);
    // Creates the clip that a loaded package contains under this full name (its linkage name). Returns null if that
    // isn't possible.
    static Ref<RaraClip> createClipIfExists(Text fqdn);
    // Creates the clip named `fqdn`, or if that doesn't exist, the one named `fqdn` + `suffix`.
    static Ref<RaraClip> createClipWithFallback(Text fqdn, Text suffix);
    static Ref<RaraClip> empty() { return createClip("com.orvanta.TheEmptyClip"); }

    // ---- Children and their order ----
    static void removeAll(Ref<Container> container);
    static void removeAllAndFromParent(Ref<Container> container);
    static void disposeSprite(Ref<Container> sprite) { removeAllAndFromParent(sprite); }
    static void removeAllAndSet(Ref<Container> parent, Ref<DisplayObject> child);
    // Removes the object from its parent. Does nothing if the object is null or has no parent.
    static void removeFromParent(Ref<DisplayObject> displayObject);
    static void addChildAtLocation(Ref<Container> parent, Ref<DisplayObject> child, Point location);
    static void addChildAbove(Ref<DisplayObject> objectBelow, Ref<DisplayObject> newObject);
    static void addChildBelow(Ref<DisplayObject> objectAbove, Ref<DisplayObject> child);
    // Puts the child on top of the parent's children, at the place where the placeholder has its origin.
    static void addChildByPlaceHolder(Ref<Container> parent, Ref<DisplayObject> child, Ref<DisplayObject> placeHolder);
    static void moveToBack(Ref<DisplayObject> displayObject);
    static void moveToFront(Ref<DisplayObject> displayObject);
    // Returns the object's index among the children of its parent, or -1 if the object is null or has no parent.
    static int getIndexInParent(Ref<DisplayObject> displayObject);
    // Moves the object on top of the new layer. It stays at the same place on the screen.
    static void moveLayer(Ref<DisplayObject> displayObject, Ref<Container> newLayer);
    // Replaces the old content with the new clip, at the same place. Labels of the new clip can specify an offset for
    // this platform.
    static void replaceContentSmartly(Ref<DisplayObject> oldContent, Ref<RaraClip> newContent);
    // Puts the child into a new container whose origin is the child's middle, so that the child can grow and turn
    // around it. The caller has to add the container to the screen.
    static Ref<Container> createCenterHoldingParent(
        Ref<DisplayObject> child, Ref<Dimension> childDimension = nullptr, bool scaleResultToZero = false);

    // ---- Positions and sizes ----
    static void setLocation(Ref<DisplayObject> displayObject, Point location);
    static void setLocationXY(Ref<DisplayObject> displayObject, double x, double y);
    static Point location(Ref<DisplayObject> displayObject);
    static Ref<Dimension> size(Ref<DisplayObject> displayObject);
    // Returns a text such as "(x=3, y=0.5)", for logs.
    static Text pointToText(Point point);
    // Returns x, y, width and height of the object. Its content may extend to the left of x and above y.
    static Rectangle bounds(Ref<DisplayObject> displayObject);
    static Rectangle rectangle(Ref<RaraClip> clip);
    // Returns the component's position and size in the coordinates of the given container. Ignores rotation.
    static Rectangle boundsOnContainer(Ref<DisplayObject> component, Ref<DisplayObject> container);
    // Converts a point from the coordinates of `source` to those of `target`.
    static Point convertPoint(Ref<DisplayObject> source, Ref<DisplayObject> target, Point pointOnSource = {});
    // Returns the object's scale multiplied with those of the containers around it, up to but not including
    // `relativeToParent`.
    static double getRealScaleX(Ref<DisplayObject> displayObject, Ref<DisplayObject> relativeToParent = nullptr);
    static double getRealScaleY(Ref<DisplayObject> displayObject, Ref<DisplayObject> relativeToParent = nullptr);
    static bool isAtScale1(Ref<DisplayObject> displayObject, double precision = 0.02);
    static double deg2rad(double degrees);
    static double rad2deg(double radians);
    static double computeDistance(double x1, double y1, double x2, double y2);
    // Returns how many milliseconds are left of a period that lasts `maxTime`. `startTime` is the value of
    // Clock::milliseconds() when it began.
    static int getTimeLeftUntil(int startTime, int maxTime);

    // ---- Rectangles, masks, textures ----
    static Ref<Canvas> createCanvas(double x, double y, double width, double height, int color = 0x00ff00);
    // Creates an invisible rectangle that can be touched. It can also be used as a mask.
    static Ref<Canvas> createTouchArea(Rectangle area);
    // Hides everything of the object but this rectangle, which is relative to the object's position. `method` has no
    // effect.
    static void setMaskByMode(Ref<DisplayObject> displayObject, Rectangle maskRect, Ref<MaskMethod> method = nullptr);
    // Shows the middle part of the texture in the container named `name`, and returns that container, or null if it
    // doesn't exist.
    static Ref<Container> addScaledTexture(Ref<Container> parent, Text name, Ref<Texture> texture);

    // ---- Visibility, and functions for the steps of tasks ----
    static void setVisible(Ref<DisplayObject> displayObject, bool visible);
    static void hideObject(Ref<DisplayObject> displayObject) { setVisible(displayObject, false); }
    static void showObject(Ref<DisplayObject> displayObject) { setVisible(displayObject, true); }
    static Function<void()> hideObjectFunction(Ref<DisplayObject> displayObject);
    static Function<void()> showObjectFunction(Ref<DisplayObject> displayObject);
    // Returns a function that shows or hides the clip when it is called, or does nothing if the clip is null. The
    // functions below return such functions for other changes.
    static Function<void()> setVisibleFunction(Ref<RaraClip> clip, bool visible);
    static Function<void()> removeFromParentFunction(Ref<DisplayObject> displayObject);
    static Function<void()> updateTextFieldFunction(Ref<ITextField> textField, Value value);
    static Function<void()> setResponsiveFunction(Ref<SmartButton> button, bool responsive);
    // Returns a task that waits for the next click on the button with this name. If the button doesn't exist when the
    // task begins, it ends at once.
    static Ref<ITask> fishButtonAndWait(Ref<RaraClip> container, Text instanceName);

    // ---- Texts and numbers ----
    // Counts the number in the text field up to `targetValue`. If `sourceValue` is NaN, it starts from the number in
    // the field.
    static Ref<Tween> tickUpNumber(Ref<ITextField> textField, double durationSeconds, double sourceValue,
        double targetValue, Function<void()> onComplete = nullptr, double startDelaySeconds = 0, Text prefix = "",
        Text postfix = "");
    // Sets the text's colour to the one that the art specifies for the player's own name, or for the names of others.
    static void setAppUserTextFieldColor(Ref<ITextField> textField, bool isAppUser);
    static uint32_t findTextFieldColorByName(Ref<ITextField> textField, Text lowercaseName, Text uppercaseName);
    // Returns the colour that a text such as "#FF8000" stands for.
    static uint32_t colorStringToInt(Text color);
    // Returns all digits of the text as one number, or NaN if there are none.
    static double guessNumber(Text text);
    // Returns "1st", "2nd", "3rd", "4th" and so on.
    static Text getOrdinalString(int number);

    // ---- The object that manages a clip, kept on the clip ----
    static void putViewManager(Ref<RaraClip> view, Value manager);
    static void removeViewManager(Ref<RaraClip> view);
    static Value getViewManager(Ref<RaraClip> view);
};
