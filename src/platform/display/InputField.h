#pragma once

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
    // Null is "". Tells no "change".
    PROPERTY void setText(Text text);
    UNLISTED void setFormat(TextFormat format);
    PROPERTY bool multiline() const { return _multiline; }
    PROPERTY void setMultiline(bool multiline);
    PROPERTY bool wordWrap() const { return _wordWrap; }
    PROPERTY void setWordWrap(bool wrap);
    // Whether the player can select, and so copy.
    PROPERTY bool selectable() const { return _selectable; }
    PROPERTY void setSelectable(bool selectable);
    // "default" or "number".
    PROPERTY Text softKeyboard() const { return _softKeyboard; }
    PROPERTY void setSoftKeyboard(Text kind);
    void setWidth(double width) override;
    void setHeight(double height) override;

    // Positions as in Text; the caret stands at the end.
    void setSelection(int begin, int end);
    PROPERTY int selectionBeginIndex() const { return std::min(_anchor, _caret); }
    PROPERTY int selectionEndIndex() const { return std::max(_anchor, _caret); }
    // The system's keyboard, where there is one on the screen.
    void requestSoftKeyboard();

    UNLISTED void render(Painter& painter) override;

protected:
    Rectangle contentBounds() const override;

private:
    Text _text = "";
    TextFormat _format;
    bool _multiline = false, _wordWrap = false, _selectable = true;
    Text _softKeyboard = "default";
    double _boxWidth = 100, _boxHeight = 100;
    int _anchor = 0, _caret = 0;
};
