/*
 * Offers stateless helpers for the display tree: creating clips, ordering and placing children,
 * converting coordinates, masking, and reading colours and numbers from texts. The larger helpers
 * are built from the small ones, so a change to setLocation(), convertPoint() or
 * addChildAtLocation() reaches many of them. Conversions between containers pass through global
 * coordinates. Some functions accept null and do nothing, while others use their argument
 * directly, so check this before passing an object that may be missing.
 */
#include "common/gui/GuiUtils.h"

#include "common/geom/Dimension.h"
#include "common/gui/ContainerUtils.h"
#include "common/gui/MaskMethod.h"
#include "common/gui/SmartButton.h"
#include "common/gui/TextFieldWrapper.h"
#include "common/tasks/MethodTask.h"
#include "common/utils/ClipUtils.h"
#include "common/utils/DestroyUtils.h"
#include "common/utils/NumberFormatUtils.h"
#include "platform/clock/Clock.h"
#include "platform/display/Image.h"
#include "platform/tween/Tween.h"
#include "starpak/RaraPakLibrary.h"
#include "starpak/ui/RaraClip.h"

#include <numbers>

// ---- Clips by linkage name ----

Ref<RaraClip> GuiUtils::createClip(Text fqdn) { return RaraPakLibrary::createRaraClip(fqdn); }

Ref<RaraClip> GuiUtils::createClipIfExists(Text fqdn)
{
    // Each std::exception ends up as null, so a caller can't tell a missing clip from one that
    // failed while it was being created.
    try {
        return createClip(fqdn);
    } catch (const std::exception&) {
        return nullptr;
    }
}

Ref<RaraClip> GuiUtils::createClipWithFallback(Text fqdn, Text suffix)
{
    // For "Shop" and the suffix "_v2", this tries "Shop" and then "Shop_v2". It throws only if
    // both fail, so the result is never null.
    auto clip = createClipIfExists(fqdn);
    if (!clip)
        clip = createClipIfExists(fqdn + suffix);
    if (!clip)
        throw Error("Could not found '" + fqdn + "' even with suffix: '" + suffix + "'");
    return clip;
}

// ---- Children and their order ----

void GuiUtils::removeAll(Ref<Container> container)
{
    // The first child is removed until none is left, since the others move down by one each time.
    // A null container is accepted.
    while (container && container->numChildren() > 0)
        container->removeChildAt(0);
}

void GuiUtils::removeAllAndFromParent(Ref<Container> container) { DestroyUtils::removeAllAndFromParent(container); }

void GuiUtils::removeAllAndSet(Ref<Container> parent, Ref<DisplayObject> child)
{
    removeAll(parent);
    parent->addChild(child);
}

void GuiUtils::removeFromParent(Ref<DisplayObject> displayObject)
{
    if (displayObject)
        displayObject->removeFromParent();
}

void GuiUtils::addChildAtLocation(Ref<Container> parent, Ref<DisplayObject> child, Point location)
{
    setLocation(child, location);
    parent->addChild(child);
}

void GuiUtils::addChildAbove(Ref<DisplayObject> objectBelow, Ref<DisplayObject> newObject)
{
    auto parent = objectBelow->parent();
    parent->addChildAt(newObject, parent->getChildIndex(objectBelow) + 1);
}

void GuiUtils::addChildBelow(Ref<DisplayObject> objectAbove, Ref<DisplayObject> child)
{
    auto parent = objectAbove->parent();
    // The child takes the index of `objectAbove`, which moves up by one.
    parent->addChildAt(child, parent->getChildIndex(objectAbove));
}

void GuiUtils::addChildByPlaceHolder(Ref<Container> parent, Ref<DisplayObject> child, Ref<DisplayObject> placeHolder)
{
    addChildAtLocation(parent, child, convertPoint(placeHolder, parent));
}

void GuiUtils::moveToBack(Ref<DisplayObject> displayObject)
{
    if (auto parent = displayObject ? displayObject->parent() : nullptr)
        parent->addChildAt(displayObject, 0);
}

void GuiUtils::moveToFront(Ref<DisplayObject> displayObject)
{
    if (auto parent = displayObject ? displayObject->parent() : nullptr)
        parent->addChild(displayObject);
}

int GuiUtils::getIndexInParent(Ref<DisplayObject> displayObject)
{
    auto parent = displayObject ? displayObject->parent() : nullptr;
    return parent ? parent->getChildIndex(displayObject) : -1;
}

void GuiUtils::moveLayer(Ref<DisplayObject> displayObject, Ref<Container> newLayer)
{
    // The location counts in the old parent's coordinates, so the conversion starts from that
    // parent, which must exist. It has to happen before the object is added to the new layer. Only
    // the place is kept: unlike DisplayObjectMover, this doesn't adjust the scale.
    addChildAtLocation(
        newLayer, displayObject, convertPoint(displayObject->parent(), newLayer, location(displayObject)));
}

void GuiUtils::replaceContentSmartly(Ref<DisplayObject> oldContent, Ref<RaraClip> newContent)
{
    // The order matters. The offset from the labels is added to the old content's location, so
    // that location must be set first. The old content must still have its parent when
    // addChildAbove() looks up its index, so it is removed last.
    setLocation(newContent, location(oldContent));
    ClipUtils::addOffsetLocation(newContent);
    addChildAbove(oldContent, newContent);
    removeFromParent(oldContent);
}

Ref<Container> GuiUtils::createCenterHoldingParent(
    Ref<DisplayObject> child, Ref<Dimension> childDimension, bool scaleResultToZero)
{
    // Size and place are read before the child is moved. A child of 100 x 40 at (10, 20) goes to
    // (-50, -20) inside the container, and the container to (60, 40), so the child's corner is
    // still at (10, 20). Pass `childDimension` if the measured size isn't the one to centre on.
    auto size = childDimension ? childDimension : GuiUtils::size(child);
    Point place = location(child);
    auto parent = make<Container>();
    addChildAtLocation(parent, child, {-size->width / 2, -size->height / 2});
    setLocationXY(parent, place.x + size->width / 2, place.y + size->height / 2);
    if (scaleResultToZero) {
        parent->setScaleX(0);
        parent->setScaleY(0);
    }
    return parent;
}

// ---- Positions and sizes ----

void GuiUtils::setLocation(Ref<DisplayObject> displayObject, Point location)
{
    setLocationXY(displayObject, location.x, location.y);
}

void GuiUtils::setLocationXY(Ref<DisplayObject> displayObject, double x, double y)
{
    displayObject->setX(x);
    displayObject->setY(y);
}

Point GuiUtils::location(Ref<DisplayObject> displayObject) { return {displayObject->x(), displayObject->y()}; }

Text GuiUtils::pointToText(Point point) { return Text("(x=") + point.x + ", y=" + point.y + ")"; }

Ref<Dimension> GuiUtils::size(Ref<DisplayObject> displayObject)
{
    return make<Dimension>(displayObject->width(), displayObject->height());
}

Rectangle GuiUtils::bounds(Ref<DisplayObject> displayObject)
{
    return {displayObject->x(), displayObject->y(), displayObject->width(), displayObject->height()};
}

Rectangle GuiUtils::rectangle(Ref<RaraClip> clip) { return bounds(clip); }

Rectangle GuiUtils::boundsOnContainer(Ref<DisplayObject> component, Ref<DisplayObject> container)
{
    auto parent = component->parent();
    Point place = convertPoint(parent, container, location(component));
    // Width and height already include the component's own scale, so only the scales from its
    // parent upwards count. A width of 100 under a real scale of 0.5 is 100 * 0.5 / 2 = 25 in a
    // container whose real scale is 2.
    return {place.x, place.y, component->width() * getRealScaleX(parent) / getRealScaleX(container),
        component->height() * getRealScaleY(parent) / getRealScaleY(container)};
}

Point GuiUtils::convertPoint(Ref<DisplayObject> source, Ref<DisplayObject> target, Point pointOnSource)
{
    // Because of the detour through global coordinates, neither object has to contain the other.
    return target->globalToLocal(source->localToGlobal(pointOnSource));
}

// Walks up from the object and multiplies the scales, for example 0.5 * 2 * 1.5 = 1.5. If `upTo`
// is null or isn't among the ancestors, the walk goes on to the root. A null object gives 1.
template <class Scale>
static double realScale(const Ref<DisplayObject>& of, const Ref<DisplayObject>& upTo, Scale scale)
{
    double product = 1;
    for (auto object = of; object && object != upTo; object = object->parent())
        product *= scale(*object);
    return product;
}

double GuiUtils::getRealScaleX(Ref<DisplayObject> displayObject, Ref<DisplayObject> relativeToParent)
{
    return realScale(displayObject, relativeToParent, [](auto& object) { return object.scaleX(); });
}

double GuiUtils::getRealScaleY(Ref<DisplayObject> displayObject, Ref<DisplayObject> relativeToParent)
{
    return realScale(displayObject, relativeToParent, [](auto& object) { return object.scaleY(); });
}

bool GuiUtils::isAtScale1(Ref<DisplayObject> displayObject, double precision)
{
    // Both axes must be close to 1. With the default precision, 0.99 and 1.01 pass, but 1.05 on
    // one axis is enough to fail.
    return std::abs(displayObject->scaleX() - 1) <= precision && std::abs(displayObject->scaleY() - 1) <= precision;
}

double GuiUtils::deg2rad(double degrees) { return degrees / 180 * std::numbers::pi; }
double GuiUtils::rad2deg(double radians) { return radians * 180 / std::numbers::pi; }
double GuiUtils::computeDistance(double x1, double y1, double x2, double y2) { return std::hypot(x2 - x1, y2 - y1); }

int GuiUtils::getTimeLeftUntil(int startTime, int maxTime)
{
    // Subtract as unsigned numbers, which is right even after the clock has overflowed.
    int passed = int(unsigned(Clock::the().milliseconds()) - unsigned(startTime));
    // If the period began at 2147483600 and the clock has wrapped around to -2147483596, 100 ms
    // have passed, which leaves 150 of 250. The result is 0 once the period is over, not negative.
    return passed >= maxTime ? 0 : maxTime - passed;
}

// ---- Rectangles, masks, textures ----

Ref<Canvas> GuiUtils::createCanvas(double x, double y, double width, double height, int color)
{
    auto canvas = make<Canvas>();
    canvas->drawRectangle(0, 0, width, height, color);
    setLocationXY(canvas, x, y);
    return canvas;
}

Ref<Canvas> GuiUtils::createTouchArea(Rectangle area)
{
    auto canvas = make<Canvas>();
    // Unlike in createCanvas(), the offset is part of the drawing and the canvas itself stays at
    // its origin. Its x() and y() therefore don't tell where the area begins.
    canvas->drawRectangle(area.x, area.y, area.width, area.height, 0, 0);
    return canvas;
}

void GuiUtils::setMaskByMode(Ref<DisplayObject> displayObject, Rectangle maskRect, Ref<MaskMethod>)
{
    // The mask becomes a sibling of the object, so the rectangle is shifted by the object's
    // location: for an object at (30, 40), a rectangle at (5, 5) is drawn at (35, 45). This is
    // worked out once, from the current location. The object must already have a parent.
    auto mask =
        createCanvas(displayObject->x() + maskRect.x, displayObject->y() + maskRect.y, maskRect.width, maskRect.height);
    displayObject->parent()->addChild(mask);
    displayObject->setMask(mask);
}

Ref<Container> GuiUtils::addScaledTexture(Ref<Container> parent, Text name, Ref<Texture> texture)
{
    auto holder = Value(ContainerUtils::fish(parent, name)).to<Ref<Container>>();
    if (!holder)
        return nullptr;
    // The smaller ratio makes the result fit into the holder. A 200 x 200 texture in a 100 x 50
    // holder gives min(0.5, 0.25) = 0.25, so the 50 x 50 pixels at (75, 75) are shown at that
    // size. A 50 x 50 texture in a 100 x 100 holder gives 2, and the whole texture is shown at 100
    // x 100. The holder is measured before its content is replaced, because the content can
    // determine its size.
    double scale = std::min(holder->width() / texture->width(), holder->height() / texture->height());
    double width = texture->width() * scale, height = texture->height() * scale;
    Rectangle middle{(texture->width() - width) / 2, (texture->height() - height) / 2, width, height};
    // If the texture is smaller than the holder, show all of it and enlarge it.
    Rectangle whole{0, 0, texture->width(), texture->height()};
    auto image = make<Image>(Texture::region(texture, middle.intersected(whole)));
    image->setWidth(width);
    image->setHeight(height);
    removeAllAndSet(holder, image);
    return holder;
}

// ---- Visibility, and functions for the steps of tasks ----

void GuiUtils::setVisible(Ref<DisplayObject> displayObject, bool visible)
{
    if (displayObject)
        displayObject->setVisible(visible);
}

static Function<void()> nothing()
{
    return [] {};
}

Function<void()> GuiUtils::hideObjectFunction(Ref<DisplayObject> displayObject)
{
    // The object is used without a check when the function runs, so it must not be null.
    // setVisibleFunction() sorts out null beforehand.
    return {displayObject, [object = displayObject] { object->setVisible(false); }};
}

Function<void()> GuiUtils::showObjectFunction(Ref<DisplayObject> displayObject)
{
    return {displayObject, [object = displayObject] { object->setVisible(true); }};
}

Function<void()> GuiUtils::setVisibleFunction(Ref<RaraClip> clip, bool visible)
{
    // Null is checked when the function is created, not when it is called. The empty function lets
    // a sequence of steps run on without a special case.
    if (!clip)
        return nothing();
    return visible ? showObjectFunction(clip) : hideObjectFunction(clip);
}

Function<void()> GuiUtils::removeFromParentFunction(Ref<DisplayObject> displayObject)
{
    return displayObject ? Function<void()>(displayObject, &DisplayObject::removeFromParent) : nothing();
}

Function<void()> GuiUtils::updateTextFieldFunction(Ref<ITextField> textField, Value value)
{
    if (!textField)
        return nothing();
    // The value is turned into text now, so the field later shows what the value was when this
    // function was created.
    return {textField, [field = textField, text = value.toText()] { field->setText(text); }};
}

Function<void()> GuiUtils::setResponsiveFunction(Ref<SmartButton> button, bool responsive)
{
    return SmartButton::toResponsive(button, responsive);
}

Ref<ITask> GuiUtils::fishButtonAndWait(Ref<RaraClip> container, Text instanceName)
{
    // The button is looked up when the task runs, not when it is created, so it may be added to
    // the container in the meantime. Dispatching `done` ends the task. Without the dispatch in the
    // else branch, a missing button would leave the task waiting forever.
    auto wait = [](Ref<Signal<>> done, Ref<RaraClip> container, Text instanceName) {
        if (auto button = container->fishSmartButton(instanceName))
            button->clicked()->addOnce(done, &Signal<>::dispatch);
        else
            done->dispatch();
    };
    return MethodTask::createAsync(wait, arrayOf(container, instanceName));
}

// ---- Texts and numbers ----

Ref<Tween> GuiUtils::tickUpNumber(Ref<ITextField> textField, double durationSeconds, double sourceValue,
    double targetValue, Function<void()> onComplete, double startDelaySeconds, Text prefix, Text postfix)
{
    if (std::isnan(sourceValue))
        sourceValue = leadingNumber(textField->text().orEmpty());
    // The field may not begin with a number, in which case the result is still NaN. Counting then
    // starts from 0, because a tween that starts from NaN would show NaN at each step.
    if (std::isnan(sourceValue))
        sourceValue = 0;
    // The tween changes a property of an object, so the current number lives in this record, which
    // the update function shares. Counting from 0 to 100 in 2 seconds without a delay, the field
    // shows 25 after half a second, between prefix and postfix.
    auto shown = make<Record>(std::initializer_list<Record::Entry>{{"value", sourceValue}});
    auto tween =
        Tween::to(shown, durationSeconds, {{"value", targetValue}}, {Easing::linear})->delay(startDelaySeconds);
    auto update = [=, field = textField] {
        field->setText(prefix + NumberFormatUtils::formatNumber(shown->get("value").toNumber()) + postfix);
    };
    tween->updated->add(textField, update);
    if (onComplete)
        tween->completed->add(onComplete);
    return tween;
}

void GuiUtils::setAppUserTextFieldColor(Ref<ITextField> textField, bool isAppUser)
{
    if (!textField)
        return;
    uint32_t color = isAppUser ? findTextFieldColorByName(textField, "appUserTextColor", "AppUserTextColor")
                               : findTextFieldColorByName(textField, "otherUserTextColor", "OtherUserTextColor");
    textField.object()->setReflectedProperty("color", color);
}

uint32_t GuiUtils::findTextFieldColorByName(Ref<ITextField> textField, Text lowercaseName, Text uppercaseName)
{
    auto clip = ClipUtils::clipAround(textField);
    if (!clip)
        throw TypeError("The text field " + textField->name() + " isn't inside a clip");
    const Text& name = textField->name();
    auto ofLabel = [&](const Text& property) { return ClipUtils::readLabelPropertyColor(clip, property, -1); };
    auto ofClient = [&](const Text& property) { return clip->getClientProperty(property, -1).toInt(); };

    // Goes from the most specific source to the most general and stops at the first hit. For a
    // field called "title" these are the label "@title_AppUserTextColor", the client property
    // "title_appUserTextColor", the label "@AppUserTextColor" and the client property
    // "titleappUserTextColor". Since -1 means that nothing was found, it can't serve as a colour
    // here.
    int color = ofLabel("@" + name + "_" + uppercaseName);
    if (color == -1)
        color = ofClient(name + "_" + lowercaseName);
    if (color == -1)
        color = ofLabel("@" + uppercaseName);
    if (color == -1)
        color = ofClient(name + lowercaseName);
    if (color != -1)
        return uint32_t(color);
    // Nothing was specified, so a wrapped field gets its initial colour, and other fields get
    // 0xffffffff.
    auto wrapper = as<TextFieldWrapper>(textField);
    return wrapper ? wrapper->initialColor() : 0xffffffff;
}

// The first character is dropped whatever it is, so the text must begin with "#". "#FF8000" is
// read as 0xFF8000, which is 16744448.
uint32_t GuiUtils::colorStringToInt(Text color) { return toUint32(wholeNumber(("0x" + color.substring(1)).view())); }

double GuiUtils::guessNumber(Text text)
{
    // Everything but digits is skipped, including signs, decimal points and the gaps between
    // numbers: "1,250" gives 1250, "-1.5" gives 15 and "12 of 30" gives 1230.
    std::string digits;
    for (char c : text.view())
        if (c >= '0' && c <= '9')
            digits += c;
    return leadingNumber(digits);
}

Text GuiUtils::getOrdinalString(int number)
{
    // The teens are checked first, because 11, 12 and 13 take "th" despite their last digit. So
    // 112 becomes "112th", while 122 becomes "122nd". The remainders of a negative number are
    // negative or 0, so it gets "th".
    int lastTwo = number % 100, last = number % 10;
    bool isTeen = lastTwo >= 11 && lastTwo <= 13;
    const char* ending = isTeen ? "th" : last == 1 ? "st" : last == 2 ? "nd" : last == 3 ? "rd" : "th";
    return NumberFormatUtils::formatNumber(number) + ending;
}

// ---- The object that manages a clip ----

constexpr const char* kViewManager = "__ViewManager__";

void GuiUtils::putViewManager(Ref<RaraClip> view, Value manager)
{
    if (view)
        view->putClientProperty(kViewManager, manager);
}

void GuiUtils::removeViewManager(Ref<RaraClip> view)
{
    if (view)
        view->removeClientProperty(kViewManager);
}

// The clip must not be null here, unlike in the two functions above.
Value GuiUtils::getViewManager(Ref<RaraClip> view) { return view->getClientProperty(kViewManager); }
