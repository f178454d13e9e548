/*
 * Implements an editable text box as a TextField that is moved behind a fixed mask. Events arrive
 * in hear(), which passes touches and keys on; these end in moveTo() for the caret or write() for
 * the text. All of them share `_text`, `_anchor` and `_caret`, where equal positions mean that
 * nothing is marked. A change of the text must reach `_shown` before scrollToCaret(), because
 * positions are measured in the layout of `_shown`. render() paints the marks and the caret from
 * the same state.
 */
#include "platform/display/InputField.h"

#include "platform/application/Application.h"
#include "platform/clock/Timers.h"
#include "platform/display/TextLayout.h"
#include "platform/display/Window.h"

// The distance between the box and the text.
static constexpr double kBorder = 2;
static constexpr int kMarkedColor = 0x3d8bff;

InputField::InputField()
{
    setTouchGroup(true);
    addChild(_window);
    reset();
    // The listener has no owner, because the field would hold a reference to itself.
    Listener hearing = [](Ref<Event> event) { as<InputField>(event->currentTarget())->hear(event); };
    for (const char* type : {"touch", "focusIn", "focusOut", "removedFromStage"})
        addEventListener(type, hearing);
    // Listen with the lowest priority: all other listeners may prevent the input first.
    for (const char* type : {"keyDown", "textInput"})
        addEventListener(type, hearing, false, INT_MIN);
}

InputField::~InputField() = default;

void InputField::hear(const Ref<Event>& event)
{
    if (event->isDefaultPrevented())
        return;
    if (auto touches = as<TouchEvent>(event))
        onTouch(*touches);
    else if (auto key = as<KeyEvent>(event))
        onKey(*key);
    else if (auto input = as<TextInputEvent>(event))
        write(input->text);
    else if (event->type() != "removedFromStage")
        onFocus(event->type() == "focusIn");
    else if (_hasFocus) {
        // The field hears this event itself, so onFocus(false) clears `_hasFocus` and stops the
        // blinking before the window's focus is released.
        dispatchEventWith("focusOut");
        Window::the().setFocus(nullptr);
    }
}

void InputField::reset()
{
    // The constructor calls this before there is a displayed text.
    if (_shown)
        removeChild(_shown);
    _shown = make<TextField>(_boxWidth - 2 * kBorder, _boxHeight - 2 * kBorder, _text, _format,
        TextOptions{.wordWrap = _multiline && _wordWrap});
    // Each new TextField needs the mask again. Both are children of this field, so Painter doesn't
    // count the mask as one from another container, which would keep the field from being copied
    // between frames.
    _shown->setMask(_window);
    addChild(_shown);
    // The canvas outlives each reset, so without this an earlier, larger rectangle would still be
    // part of the mask.
    _window->clear();
    _window->drawRectangle(0, 0, _boxWidth, _boxHeight);
    scrollToCaret();
}

void InputField::scrollToCaret()
{
    double width = _boxWidth - 2 * kBorder, height = _boxHeight - 2 * kBorder;
    Rectangle text = layout().bounds();
    // Without the focus, the field shows the beginning of its text.
    int position = _hasFocus ? _caret : 0;
    double top = layout().lineOf(position).top;
    // Scroll as little as needed to show the caret, and never beyond the text.
    auto scrolled = [](double now, double from, double to, double room, double begin, double end) {
        // With a room of 96, a caret at 150 and a text that ends at 201, a scroll of 0 becomes 55,
        // so the caret's right side at 151 just fits. If a line is higher than the room, the inner
        // minimum makes both limits `from`, and its top is shown.
        now = std::clamp(now, std::min(to - room, from), from);
        // A text smaller than the room gets equal limits here, so it returns to its beginning.
        return std::clamp(now, std::min(begin, 0.0), std::max(end - room, std::min(begin, 0.0)));
    };
    double caret = layout().xOf(position);
    // The present scroll is read back from the position of the text. The extra 1 leaves room for a
    // caret behind the last character.
    double left = scrolled(kBorder - _shown->x(), caret, caret + 1, width, text.x, text.right() + 1);
    double above = scrolled(kBorder - _shown->y(), top, top + layout().lineHeight(), height, text.y, text.bottom());
    _shown->setX(kBorder - left);
    _shown->setY(kBorder - above);
    // The marks and the caret are painted in render(), so the field must be drawn again even if
    // the text hasn't moved.
    changed();
}

void InputField::render(Painter& painter)
{
    // Round the edges to whole pixels of the screen, so that they are sharp.
    const Matrix& matrix = painter.matrix();
    // At a scale of 1.5, a coordinate of 3 lies at 4.5 on the screen, is rounded to 5 and comes
    // back as 3.33.
    auto sharp = [&, back = matrix.inverted()](Point point) {
        Point onScreen = matrix.map(point);
        return back.map(Point{std::round(onScreen.x), std::round(onScreen.y)});
    };
    auto fill = [&](const TextLayout::Line& line, double from, double to, int color, double alpha) {
        Point begin = sharp({from + _shown->x(), line.top + _shown->y()});
        Point end = sharp({to + _shown->x(), line.top + layout().lineHeight() + _shown->y()});
        Rectangle area{begin.x, begin.y, end.x - begin.x, end.y - begin.y};
        // The mask applies only to `_shown`, so the marks and the caret have to be cut to the box
        // here.
        if (area = area.intersected(contentBounds()); !area.isEmpty())
            painter.drawRectangle(area, color, alpha);
    };
    int begin = selectionBeginIndex(), end = selectionEndIndex();
    for (auto& line : layout().lines()) {
        // A line that ends just where the selection begins is kept, because its line break may be
        // selected: with `line.end` and `begin` at 3 and `end` at 4, the mark reaches 4 units
        // beyond the line.
        if (begin >= end || line.end < begin || line.begin >= end)
            continue;
        double from = layout().xOf(std::max(begin, line.begin));
        // Show a selected line break by extending the selection a little.
        double to = end > line.end ? line.x + line.width + 4 : layout().xOf(end);
        fill(line, std::min(from, to), std::max(from, to), kMarkedColor, _hasFocus ? 0.5 : 0.25);
    }
    // The marks above are painted first and so lie behind the text, while the caret below is
    // painted over it.
    Container::render(painter);
    if (_hasFocus && _isCaretOn) {
        double scale = std::hypot(matrix.a, matrix.b);
        // The width is chosen in whole pixels of the screen and converted back: size 24 at scale 2
        // gives 3 pixels, or 1.5 units.
        double width = std::max(1.0, std::floor(_format.size * scale / 16)) / scale;
        double x = layout().xOf(_caret);
        fill(layout().lineOf(_caret), x, x + width, _format.color, 1);
    }
}

void InputField::showCaret()
{
    _isCaretOn = true;
    // Starting the interval again keeps the caret visible for a full period after each move. The
    // old timer must be cleared first, because its number is overwritten.
    Timers::the().clear(_blinking);
    _blinking = Timers::the().setInterval({this, &InputField::blink}, 530);
    changed();
}

void InputField::blink()
{
    _isCaretOn = !_isCaretOn;
    changed();
}

void InputField::setText(Text text)
{
    if (text.isNull())
        text = "";
    // Setting the same text again leaves the caret and the selection where they are.
    if (_text == text)
        return;
    _text = std::move(text);
    _anchor = _caret = _text.length();
    _shown->setText(_text);
    scrollToCaret();
}

void InputField::setFormat(TextFormat format)
{
    _format = std::move(format);
    reset();
}
void InputField::setMultiline(bool multiline)
{
    _multiline = multiline;
    reset();
}
// The flag is also kept while the field has a single line, where reset() ignores it, and applies
// once `multiline` is true.
void InputField::setWordWrap(bool wrap)
{
    _wordWrap = wrap;
    reset();
}
void InputField::setSelectable(bool selectable)
{
    _selectable = selectable;
    if (!selectable)
        moveTo(_caret, false);
}
void InputField::setWidth(double width)
{
    // The box is measured before scaling: a width of 200 at a scale of 2 gives a box of 100. A
    // scale of 0 can't be divided by, so the width is then taken as it is.
    _boxWidth = scaleX() ? width / std::abs(scaleX()) : width;
    reset();
}
void InputField::setHeight(double height)
{
    _boxHeight = scaleY() ? height / std::abs(scaleY()) : height;
    reset();
}

void InputField::setSelection(int begin, int end)
{
    // `begin` may be greater than `end`: (5, 2) marks the text from 2 to 5 with the caret at 2.
    _anchor = std::clamp(begin, 0, _text.length());
    _caret = std::clamp(end, 0, _text.length());
    scrollToCaret();
}

void InputField::requestSoftKeyboard()
{
    if (!_hasFocus)
        return;
    Point corner = localToGlobal({0, 0}), opposite = localToGlobal({_boxWidth, _boxHeight});
    Window::the().showKeyboard(_softKeyboard, {corner.x, corner.y, opposite.x - corner.x, opposite.y - corner.y});
}

void InputField::onFocus(bool hasFocus)
{
    // This must be set before scrollToCaret(), which goes to the caret with the focus and to the
    // beginning of the text without it.
    _hasFocus = hasFocus;
    scrollToCaret();
    if (hasFocus) {
        showCaret();
        requestSoftKeyboard();
    } else {
        Timers::the().clear(_blinking);
        Window::the().showKeyboard("");
    }
}

void InputField::onTouch(TouchEvent& event)
{
    auto touch = event.getTouch(this);
    if (!touch || touch->isCancelled())
        return;
    bool begins = touch->phase() == TouchPhase::Began;
    if (begins)
        Window::the().setFocus(this);
    // The first touch sets both ends of the selection, and later moves drag only the caret. The
    // location is taken relative to `_shown`, so the scroll is already included.
    if (begins || touch->phase() == TouchPhase::Moved)
        moveTo(layout().positionAt(touch->getLocation(_shown)), !begins);
}

void InputField::moveTo(int position, bool marks)
{
    _caret = position;
    // Unless the move marks text, the anchor follows the caret and the selection is empty.
    if (!marks || !_selectable)
        _anchor = _caret;
    scrollToCaret();
    if (_hasFocus)
        showCaret();
}

Text InputField::marked() const { return _text.substring(_anchor, _caret); }

void InputField::write(Text text)
{
    std::u16string kept;
    // "\r\n" is replaced first so that it doesn't count as two breaks. In a single line,
    // "a\r\nb\tc" becomes "a b c"; other control characters are dropped.
    for (char16_t unit : text.replaceAll("\r\n", "\n").replaceAll("\r", "\n").utf16())
        if (unit >= ' ' || (unit == '\n' && _multiline))
            kept += unit;
        else if (unit == '\n' || unit == '\t')
            kept += ' ';
    // An empty text still goes on if something is marked: this is how text is deleted.
    if (kept.empty() && _anchor == _caret)
        return;

    int begin = selectionBeginIndex();
    // If 1 to 3 is marked in "hello", writing "X" gives "hXlo" with the caret at 2.
    _text = _text.substring(0, begin) + Text::ofUtf16(kept) + _text.substring(selectionEndIndex());
    _anchor = _caret = begin + int(kept.size());
    _shown->setText(_text);
    moveTo(_caret, false);
    // This comes last, so listeners find the new text and caret in place.
    dispatchEventWith("change");
}

void InputField::removeTo(int position)
{
    // Marks the range for a moment so that write() deletes it. If the position is the caret
    // itself, write() returns without a "change".
    if (_anchor == _caret)
        _anchor = position;
    write("");
}

void InputField::onKey(const KeyEvent& key)
{
    const TextLayout& set = layout();
    auto& line = set.lineOf(_caret);
    auto inNextLine = [&](double way) {
        // Aims at the middle of the neighbouring line: with a top of 40 and a height of 20, up
        // gives 30 and down gives 70. Beyond the first or last line, the caret goes to the
        // beginning or end of the text.
        double y = line.top + set.lineHeight() * (0.5 + way);
        Rectangle all = set.bounds();
        return y < all.y ? 0 : y > all.bottom() ? _text.length() : set.positionAt({set.xOf(_caret), y});
    };
    // Left and Right without Shift then go to the edge of the selection instead of one step: with
    // 2 to 5 marked, to 2 or to 5.
    bool leavesMarked = _anchor != _caret && !key.shiftKey;
    // In a wrapped text, the end of a line is also the beginning of the next one.
    bool isBroken = line.end < _text.length() && set.lineOf(line.end).begin == line.end;

    switch (key.keyCode) {
    case KeyEvent::Left: return moveTo(leavesMarked ? selectionBeginIndex() : set.before(_caret), key.shiftKey);
    case KeyEvent::Right: return moveTo(leavesMarked ? selectionEndIndex() : set.after(_caret), key.shiftKey);
    case KeyEvent::Up: return moveTo(inNextLine(-1), key.shiftKey);
    case KeyEvent::Down: return moveTo(inNextLine(1), key.shiftKey);
    case KeyEvent::Home: return moveTo(key.ctrlKey ? 0 : line.begin, key.shiftKey);
    // At a wrapped end, `line.end` already belongs to the next line, so the caret stops one
    // position before it.
    case KeyEvent::End:
        return moveTo(key.ctrlKey ? _text.length() : isBroken ? set.before(line.end) : line.end, key.shiftKey);
    case KeyEvent::Backspace: return removeTo(set.before(_caret));
    case KeyEvent::Delete: return removeTo(set.after(_caret));
    case KeyEvent::Enter: return _multiline ? write("\n") : void();
    }
    // On Windows, AltGr is reported as Ctrl with Alt and types characters on many keyboards, so it
    // must not trigger these shortcuts.
    if (!key.ctrlKey || key.altKey)
        return;
    if (key.keyCode == 'A' && _selectable)
        setSelection(0, _text.length());
    // When cutting, the copy has to come before write(""), which removes the text that marked()
    // reads.
    if ((key.keyCode == 'C' || key.keyCode == 'X') && _anchor != _caret)
        Application::the().setClipboard(marked());
    if (key.keyCode == 'X' && _anchor != _caret)
        write("");
    if (key.keyCode == 'V')
        write(Application::the().clipboard());
}
