#pragma once

#include "platform/display/Image.h"
#include "platform/display/TextField.h"
#include "platform/display/Touch.h"

// A field that the player writes in; it lies on the native layer (Window.h). Its events: "change" when the player
// has changed the text, "focusIn", "focusOut", "keyDown", "keyUp", "click".
class InputField : public Container {
    CLASS()
public:
    InputField();
    ~InputField() override;

    PROPERTY Text text() const { return _text; }
    // Null is "". Tells no "change"; the caret goes to the end.
    PROPERTY void setText(Text text);
    UNLISTED void setFormat(TextFormat format);
    PROPERTY bool multiline() const { return _multiline; }
    PROPERTY void setMultiline(bool multiline);
    // Only where there can be several lines.
    PROPERTY bool wordWrap() const { return _wordWrap; }
    PROPERTY void setWordWrap(bool wrap);
    // Whether the player can mark text, and so copy it.
    PROPERTY bool selectable() const { return _selectable; }
    PROPERTY void setSelectable(bool selectable);
    // "default" or "number".
    PROPERTY Text softKeyboard() const { return _softKeyboard; }
    PROPERTY void setSoftKeyboard(Text kind) { _softKeyboard = std::move(kind); }
    void setWidth(double width) override;
    void setHeight(double height) override;

    // Positions are those of Text. The caret stands at the end.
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
    // As the player does: what is marked, or goes from the caret to there, gives way to the text.
    void write(Text text);
    void removeTo(int position);
    Text marked() const;

    const TextLayout& layout() const { return _shown->layout(); }
    // A new text or box: what is shown is set again.
    void reset();
    void scrollToCaret();
    void showCaret();
    void blink();

    Text _text = "";
    TextFormat _format;
    bool _multiline = false, _wordWrap = false, _selectable = true;
    Text _softKeyboard = "default";
    double _boxWidth = 100, _boxHeight = 100;
    // Marked is what lies between them.
    int _anchor = 0, _caret = 0;

    // The text moves below the window, which cuts it to the box.
    Ref<Canvas> _window = make<Canvas>();
    Ref<TextField> _shown;
    bool _hasFocus = false, _isCaretOn = false;
    unsigned _blinking = 0;
};
