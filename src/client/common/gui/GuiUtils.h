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

// The toolbox of every screen for the display tree. Places and sizes are in the coordinates of the object's parent.
class GuiUtils : public Object {
    CLASS()
public:
    // ---- Clips by linkage name ----
    static Ref<RaraClip> createClip(Text fqdn);
    // Null when it can't be made.
    static Ref<RaraClip> createClipIfExists(Text fqdn);
    // The clip of that name, else the one with the suffix behind it.
    static Ref<RaraClip> createClipWithFallback(Text fqdn, Text suffix);
    static Ref<RaraClip> empty() { return createClip("com.orvanta.TheEmptyClip"); }

    // ---- Children and their order ----
    static void removeAll(Ref<Container> container);
    static void removeAllAndFromParent(Ref<Container> container);
    static void disposeSprite(Ref<Container> sprite) { removeAllAndFromParent(sprite); }
    static void removeAllAndSet(Ref<Container> parent, Ref<DisplayObject> child);
    // Nothing for null, and what has no parent.
    static void removeFromParent(Ref<DisplayObject> displayObject);
    static void addChildAtLocation(Ref<Container> parent, Ref<DisplayObject> child, Point location);
    static void addChildAbove(Ref<DisplayObject> objectBelow, Ref<DisplayObject> newObject);
    static void addChildBelow(Ref<DisplayObject> objectAbove, Ref<DisplayObject> child);
    // On top of the parent, where the placeholder has its origin.
    static void addChildByPlaceHolder(Ref<Container> parent, Ref<DisplayObject> child, Ref<DisplayObject> placeHolder);
    static void moveToBack(Ref<DisplayObject> displayObject);
    static void moveToFront(Ref<DisplayObject> displayObject);
    // -1 for null, and what has no parent.
    static int getIndexInParent(Ref<DisplayObject> displayObject);
    // On top of the new layer, at the same place on the screen.
    static void moveLayer(Ref<DisplayObject> displayObject, Ref<Container> newLayer);
    // Puts the clip where the old content was, moved by the offsets that its labels give for this platform.
    static void replaceContentSmartly(Ref<DisplayObject> oldContent, Ref<RaraClip> newContent);
    // A container whose origin is the middle of the child, so that the child can grow and turn around it. The caller
    // adds it.
    static Ref<Container> createCenterHoldingParent(
        Ref<DisplayObject> child, Ref<Dimension> childDimension = nullptr, bool scaleResultToZero = false);

    // ---- Places and sizes ----
    static void setLocation(Ref<DisplayObject> displayObject, Point location);
    static void setLocationXY(Ref<DisplayObject> displayObject, double x, double y);
    static Point location(Ref<DisplayObject> displayObject);
    static Ref<Dimension> size(Ref<DisplayObject> displayObject);
    // "(x=3, y=0.5)", for logs.
    static Text pointToText(Point point);
    // Of its place, not of its content: x, y, width and height.
    static Rectangle bounds(Ref<DisplayObject> displayObject);
    static Rectangle rectangle(Ref<RaraClip> clip);
    // The same in another container. Rotation is left out.
    static Rectangle boundsOnContainer(Ref<DisplayObject> component, Ref<DisplayObject> container);
    // A point of one object in the coordinates of another.
    static Point convertPoint(Ref<DisplayObject> source, Ref<DisplayObject> target, Point pointOnSource = {});
    // With the scales of all that it stands in, up to that parent and without it.
    static double getRealScaleX(Ref<DisplayObject> displayObject, Ref<DisplayObject> relativeToParent = nullptr);
    static double getRealScaleY(Ref<DisplayObject> displayObject, Ref<DisplayObject> relativeToParent = nullptr);
    static bool isAtScale1(Ref<DisplayObject> displayObject, double precision = 0.02);
    static double deg2rad(double degrees);
    static double rad2deg(double radians);
    static double computeDistance(double x1, double y1, double x2, double y2);
    // Milliseconds; the start is one of Clock::milliseconds().
    static int getTimeLeftUntil(int startTime, int maxTime);

    // ---- Rectangles, masks, textures ----
    static Ref<Canvas> createCanvas(double x, double y, double width, double height, int color = 0x00ff00);
    // Nobody sees it, but touches reach it. Also fit for a mask.
    static Ref<Canvas> createTouchArea(Rectangle area);
    // Shows of the object only that rectangle, counted from its place. All methods do the same.
    static void setMaskByMode(Ref<DisplayObject> displayObject, Rectangle maskRect, Ref<MaskMethod> method = nullptr);
    // Fills the holder of that name with the middle of the texture. Null when there is no holder.
    static Ref<Container> addScaledTexture(Ref<Container> parent, Text name, Ref<Texture> texture);

    // ---- Visibility, and functions for the steps of tasks ----
    static void setVisible(Ref<DisplayObject> displayObject, bool visible);
    static void hideObject(Ref<DisplayObject> displayObject) { setVisible(displayObject, false); }
    static void showObject(Ref<DisplayObject> displayObject) { setVisible(displayObject, true); }
    static Function<void()> hideObjectFunction(Ref<DisplayObject> displayObject);
    static Function<void()> showObjectFunction(Ref<DisplayObject> displayObject);
    // These do nothing for null.
    static Function<void()> setVisibleFunction(Ref<RaraClip> clip, bool visible);
    static Function<void()> removeFromParentFunction(Ref<DisplayObject> displayObject);
    static Function<void()> updateTextFieldFunction(Ref<ITextField> textField, Value value);
    static Function<void()> setResponsiveFunction(Ref<SmartButton> button, bool responsive);
    // Ends with the next click on the button, or at once when there is none by then.
    static Ref<ITask> fishButtonAndWait(Ref<RaraClip> container, Text instanceName);

    // ---- Texts and numbers ----
    // Counts up in the field. The time and the delay are in seconds; a source of NaN is the number shown now.
    static Ref<Tween> tickUpNumber(Ref<ITextField> textField, double durationSeconds, double sourceValue,
        double targetValue, Function<void()> onComplete = nullptr, double startDelaySeconds = 0, Text prefix = "",
        Text postfix = "");
    // The colours in which the art shows the player's own name, and those of others.
    static void setAppUserTextFieldColor(Ref<ITextField> textField, bool isAppUser);
    static uint32_t findTextFieldColorByName(Ref<ITextField> textField, Text lowercaseName, Text uppercaseName);
    // "#FF8000"
    static uint32_t colorStringToInt(Text color);
    // All digits of the text as one number; NaN without any.
    static double guessNumber(Text text);
    // 1st, 2nd, 3rd, 4th
    static Text getOrdinalString(int number);

    // ---- The object that manages a clip, kept on the clip ----
    static void putViewManager(Ref<RaraClip> view, Value manager);
    static void removeViewManager(Ref<RaraClip> view);
    static Value getViewManager(Ref<RaraClip> view);
};
