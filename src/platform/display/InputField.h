#pragma once

#include "platform/display/Image.h"
#include "platform/display/TextField.h"
#include "platform/display/Touch.h"

// A field in which the player can write. It must be added to the native layer, the part of the window that covers the
// game (see Window.h). Its events are "change" when the player has changed the text, "focusIn", "focusOut", "keyDown",
// "keyUp" and "click".
class InputField : public Container {
    CLASS()
public:
    InputField();
    ~InputField() override;

    PROPERTY Text text() const { return _text; }
    // Replaces the text, and moves the caret to its end. Null becomes "". Doesn't dispatch "change".
    PROPERTY void setText(Text text);
    UNLISTED void setFormat(TextFormat format);
    PROPERTY bool multiline() const { return _multiline; }
    PROPERTY void setMultiline(bool multiline);
    // Whether long lines are broken at the field's edge. Only has an effect if `multiline` is true.
    PROPERTY bool wordWrap() const { return _wordWrap; }
    PROPERTY void setWordWrap(bool wrap);
    // If true, the player can select text and copy it.
    PROPERTY bool selectable() const { return _selectable; }
    PROPERTY void setSelectable(bool selectable);
    // The kind of keyboard that a phone shows: "default" or "number".
    PROPERTY Text softKeyboard() const { return _softKeyboard; }
    PROPERTY void setSoftKeyboard(Text kind) { _softKeyboard = std::move(kind); }
    void setWidth(double width) override;
    void setHeight(double height) override;

    // Selects the text between two positions, and places the caret at `end`. Positions count the characters as Text
    // does.
    void setSelection(int begin, int end);
    PROPERTY int selectionBeginIndex() const { return std::min(_anchor, _caret); }
    PROPERTY int selectionEndIndex() const { return std::max(_anchor, _caret); }
    // Shows the system's keyboard if the field has the focus.
    void requestSoftKeyboard();

    UNLISTED void render(Painter& painter) override;

protected:
    Rectangle contentBounds() const override { return {0, 0, _boxWidth, _boxHeight}; }

private:
    void hear(const Ref<Event>& event);
    void onTouch(TouchEvent& event);
    void onKey(const KeyEvent& key);
    void onFocus(bool hasFocus);

    void moveTo(int position, bool marks);
    // Replaces the selected text, as when the player types, and dispatches "change".
    void write(Text text);
    // Deletes the selected text, or if there is none, the text between the caret and this position.
    void removeTo(int position);
    Text marked() const;

    const TextLayout& layout() const { return _shown->layout(); }
    // Creates the displayed text again, after a change of the format or the size.
    void reset();
    void scrollToCaret();
    void showCaret();
    void blink();

    Text _text = "";
    TextFormat _format;
    bool _multiline = false, _wordWrap = false, _selectable = true;
    Text _softKeyboard = "default";
    double _boxWidth = 100, _boxHeight = 100;
    // The selected text is between these two positions.
    int _anchor = 0, _caret = 0;

    // The visible area of the field. If the text is longer, it is moved so that the area shows the part with the caret.
    Ref<Canvas> _window = make<Canvas>();
    Ref<TextField> _shown;
    bool _hasFocus = false, _isCaretOn = false;
    unsigned _blinking = 0;
};
