/*
 * Lets the player edit a text through a native field on a separate stage, while the clip itself
 * draws only a coloured rectangle. After install(), arriving on the stage creates a native field
 * filled from _text, and leaving the stage removes it. _text carries the content from one native
 * field to the next, so onChangeEvent() updates it while the player types. The native field isn't
 * a child of this one, so syncNativeTextField() copies the position, scale and rotation to it, and
 * showOrHide() checks in each frame whether it may be seen.
 */
#include "starpak/ui/InputTextField.h"

#include "Platform.h"
#include "common/gui/GuiUtils.h"
#include "common/gui/StageHelper.h"
#include "common/gui/StageUtils.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/ColorKeys.h"
#include "platform/display/Window.h"
#include "platform/log/Log.h"
#include "starpak/definition/RaraPak.h"
#include "starpak/ui/OutlineTextField.h"

static constinit Log logger(InputTextField::record);

InputTextField::InputTextField(Ref<DynamicTextDefinition> definition, Ref<RaraPak> pak, Text localizationKey)
    : _definition(definition), _text(definition->getInitialText(localizationKey))
{
    // Null becomes an empty text, as in setText(), so that later comparisons and the native field
    // start from a real text.
    if (_text.isNull())
        _text = "";
    OutlineTextField::checkFont(definition->fontDefinition, pak, definition->definitionId());
    addChild(_backgroundCanvas);
    setBackgroundColor(ColorKeys::white);
    notifyAspect<"InputTextField.InputTextField">(this, definition, pak);
}

void InputTextField::setBackgroundColor(int color)
{
    // A true result means that a hook has taken over the call, so the method's own work is
    // skipped. The same check opens many of the methods below.
    if (notifyAspect<"InputTextField.backgroundColor">(this, color))
        return;
    _background = color;
    _backgroundCanvas->clear();
    _backgroundCanvas->drawRectangle(0, 0, _definition->bounds.width, _definition->bounds.height, color);
}

// ---- The text ----

Text InputTextField::text() const
{
    if (auto replaced = notifyAspect<"InputTextField.text", Text>(this))
        return *replaced;
    // The native field has the latest input. Its text is also stored in _text, which is mutable
    // for this reason.
    if (_nativeTextField)
        _text = _nativeTextField->text();
    return _text;
}

void InputTextField::setText(Text text)
{
    if (notifyAspect<"InputTextField.text">(this, text))
        return;
    if (text.isNull())
        text = "";
    // An equal text neither touches the native field nor dispatches the signal.
    if (text == _text)
        return;
    _text = text;
    if (_nativeTextField)
        _nativeTextField->setText(text);
    // The signal exists only after someone has asked for it with changed().
    if (_changed)
        _changed->dispatch();
}

void InputTextField::clearText()
{
    if (notifyAspect<"InputTextField.clearText">(this))
        return;
    // Setting another text first makes sure that the native field is cleared too.
    setText("clear-me");
    // If _text is already empty, this call alone would return at the comparison in setText().
    // Listeners of changed() can hear both steps, first "clear-me" and then the empty text.
    setText("");
}

void InputTextField::onChangeEvent()
{
    if (notifyAspect<"InputTextField.onChangeEvent">(this))
        return;
    _text = _nativeTextField->text();
}

Ref<Signal<>> InputTextField::changed()
{
    if (auto replaced = notifyAspect<"InputTextField.changed", Ref<Signal<>>>(this))
        return *replaced;
    if (!_changed)
        _changed = make<Signal<>>();
    return _changed;
}

// ---- The native field ----

void InputTextField::install()
{
    if (notifyAspect<"InputTextField.install">(this))
        return;
    // A field that is already on the stage would wait in vain for the event, so the handler is
    // called directly. It gets null because it only passes the event on to the hook.
    if (stage())
        onAddedToStage(nullptr);
    else
        addEventListener("addedToStage", {this, &InputTextField::onAddedToStage});
}

void InputTextField::onAddedToStage(Ref<Event> event)
{
    if (notifyAspect<"InputTextField.onAddedToStage">(this, event))
        return;
    // The two stage listeners replace each other, here and in onRemovedFromStage(), so that the
    // field can come and go repeatedly.
    removeEventListener("addedToStage", {this, &InputTextField::onAddedToStage});
    addEventListener("removedFromStage", {this, &InputTextField::onRemovedFromStage});
    // Takes away a native field from an earlier call, so that two of them never lie above each
    // other.
    disposeNativeTextField();

    auto field = make<InputField>();
    field->setMultiline(_multiline);
    field->setWordWrap(_wordWrap);
    auto format =
        OutlineTextField::formatOf(_definition->fontDefinition, _definition->fontSize, _definition->textColor);
    // The alignment comes from the definition and replaces the one in the format.
    format.horizontal = _definition->align;
    field->setFormat(format);
    field->setWidth(_definition->bounds.width);
    field->setHeight(_definition->bounds.height);
    // The text is set before the listener is added. onChangeEvent() reads _nativeTextField, which
    // is still null or the previous field at this point.
    field->setText(_text);
    field->addEventListener("change", {this, &InputTextField::onChangeEvent});
    field->setSoftKeyboard(_softKeyboardType);
    // This has to happen before syncNativeTextField(), which does nothing without a native field.
    _nativeTextField = field;
    StageUtils::nativeStageHolder()->stage()->addChild(field);
    syncNativeTextField();
    if (auto resized = StageHelper::postResize())
        resized->add(this, &InputTextField::syncNativeTextField);
    addEventListener("enterFrame", {this, &InputTextField::showOrHide});
}

void InputTextField::onRemovedFromStage(Ref<Event> event)
{
    if (notifyAspect<"InputTextField.onRemovedFromStage">(this, event))
        return;
    removeEventListener("removedFromStage", {this, &InputTextField::onRemovedFromStage});
    addEventListener("addedToStage", {this, &InputTextField::onAddedToStage});
    disposeNativeTextField();
}

void InputTextField::disposeNativeTextField()
{
    if (!notifyAspect<"InputTextField.disposeNativeTextField">(this))
        removeFromStage();
}

void InputTextField::removeFromStage()
{
    if (notifyAspect<"InputTextField.removeFromStage">(this))
        return;
    if (!_nativeTextField)
        return;
    // Undoes what onAddedToStage() and requestFocus() have registered. The pointer
    // _nativeTextField is kept, so text() can still read the removed field until the next one
    // replaces it.
    _nativeTextField->removeEventListener("change", {this, &InputTextField::onChangeEvent});
    _nativeTextField->removeEventListener("focusIn", {this, &InputTextField::hackKeyboardForGalaxy});
    _nativeTextField->removeFromParent();
    if (auto resized = StageHelper::postResize())
        resized->remove(this, &InputTextField::syncNativeTextField);
    removeEventListener("enterFrame", {this, &InputTextField::showOrHide});
}

void InputTextField::syncNativeTextField()
{
    if (notifyAspect<"InputTextField.syncNativeTextField">(this))
        return;
    if (!_nativeTextField)
        return;
    // The field's own origin, converted to global coordinates, becomes the position of the native
    // field.
    Point place = localToGlobal({0, 0});
    _nativeTextField->setX(place.x);
    _nativeTextField->setY(place.y);
    _nativeTextField->setScaleX(GuiUtils::getRealScaleX(this));
    _nativeTextField->setScaleY(GuiUtils::getRealScaleY(this));
    // On phones, the whole stage is rotated in rooms with another orientation.
    double rotation = 0;
    // The rotations of the field and all its parents are added up. If only the room is rotated,
    // the native field gets exactly the room's rotation.
    for (auto object = Ref<DisplayObject>(this); object; object = object->parent())
        rotation += object->rotation();
    _nativeTextField->setRotation(rotation);
}

// Whether the field or something that contains it is hidden, or a newer popup or its dimmer covers the middle of the
// field.
bool InputTextField::isHidden()
{
    // One invisible parent is enough to hide the field, even if its own visible() is true.
    for (auto object = Ref<DisplayObject>(this); object; object = object->parent())
        if (!object->visible())
            return true;
    auto screens = StageHelper::virtualStage();
    // Climbs from an object to the direct child of the virtual stage that contains it, and returns
    // the index of that child. A higher index lies further in front.
    auto placeOfScreen = [&](Ref<DisplayObject> object) {
        while (object && object->parent() != screens)
            object = object->parent();
        return screens->getChildIndex(object);
    };
    Point middle{_definition->bounds.width / 2, _definition->bounds.height / 2};
    // If the field is in child 2 and a dimmer in child 3 is hit, 3 > 2 hides the field. A hit
    // within the field's own panel gives 2 > 2, and the field stays.
    return placeOfScreen(stage()->hitTest(localToGlobal(middle))) > placeOfScreen(this);
}

// The native field doesn't belong to the panel, and would otherwise appear above all popups.
void InputTextField::showOrHide()
{
    bool isShown = !isHidden();
    // The touchable flag also records whether the native field is shown now, so the rest runs only
    // when that changes.
    if (isShown == _nativeTextField->touchable())
        return;
    _nativeTextField->setTouchable(isShown);
    // The bool becomes an opacity of 1 or 0. The native field stays on its stage, so its text and
    // listeners are kept.
    _nativeTextField->setAlpha(isShown);
    // A hidden field must not keep the focus, or the player would go on typing into it.
    if (!isShown && Window::the().focus() == _nativeTextField)
        Window::the().setFocus(nullptr);
}

Ref<InputField> InputTextField::nativeTextField() const
{
    return notifyAspect<"InputTextField.nativeTextField", Ref<InputField>>(this).value_or(_nativeTextField);
}

void InputTextField::requestFocus()
{
    if (notifyAspect<"InputTextField.requestFocus">(this))
        return;
    // A native field that was removed is still stored here, so its stage has to be checked as
    // well.
    if (!_nativeTextField || !_nativeTextField->stage())
        return;
    // The listener has to be there before the focus is set, because hackKeyboardForGalaxy() reacts
    // to that focus.
    _nativeTextField->addEventListener("focusIn", {this, &InputTextField::hackKeyboardForGalaxy});
    Window::the().setFocus(_nativeTextField);
    _nativeTextField->requestSoftKeyboard();
}

void InputTextField::hackKeyboardForGalaxy()
{
    if (notifyAspect<"InputTextField.hackKeyboardForGalaxy">(this))
        return;
    bool isAndroid = Platform::current && Platform::current->isAndroid();
    // The flag is static, so the workaround runs once for all fields together, not once for each.
    if (!isAndroid || AndroidKeyboardBugWorkaroundApplied)
        return;
    logger.debug("performing hackKeyboardForGalaxy on Android");
    // Set before the focus moves. Returning the focus below can dispatch "focusIn" again, and this
    // method would otherwise start over.
    AndroidKeyboardBugWorkaroundApplied = true;
    auto other = make<InputField>();
    // The temporary field is added beside the native one, takes the focus for a moment and is
    // removed before the focus returns.
    _nativeTextField->parent()->addChild(other);
    Window::the().setFocus(other);
    other->removeFromParent();
    Window::the().setFocus(_nativeTextField);
}

// ---- How it is written in ----

bool InputTextField::multiline() const
{
    return notifyAspect<"InputTextField.multiline", bool>(this).value_or(_multiline);
}

void InputTextField::setMultiline(bool multiline)
{
    // Only stores the value. onAddedToStage() passes it to the next native field, as it does with
    // wordWrap.
    if (!notifyAspect<"InputTextField.multiline">(this, multiline))
        _multiline = multiline;
}

bool InputTextField::wordWrap() const
{
    return notifyAspect<"InputTextField.wordWrap", bool>(this).value_or(_wordWrap);
}

void InputTextField::setWordWrap(bool wordWrap)
{
    if (!notifyAspect<"InputTextField.wordWrap">(this, wordWrap))
        _wordWrap = wordWrap;
}

void InputTextField::setSoftKeyboardType(Text type)
{
    _softKeyboardType = type;
    // Unlike multiline and wordWrap, this setting also reaches a native field that already exists.
    if (_nativeTextField)
        _nativeTextField->setSoftKeyboard(type);
}

void InputTextField::destroy()
{
    if (!notifyAspect<"InputTextField.destroy">(this))
        disposeNativeTextField();
}
