/*
 * Draws a text into a texture and reuses it from frame to frame. The setters go through change(),
 * which discards the layout and marks the drawing as outdated; layout() and render() make them
 * anew when they are needed. render() compares the scale of the painter's matrix with
 * `_drawnScale` to decide whether the texture still fits.
 */
#include "platform/display/TextField.h"

#include "platform/display/TextPicture.h"

TextField::TextField(double width, double height, Text text, TextFormat format, TextOptions options)
    : _text(text.isNull() ? "" : std::move(text)), _format(std::move(format)), _options(options), _boxWidth(width),
      _boxHeight(height)
{
}

TextField::~TextField() = default;

template <class T> void TextField::change(T& part, T value)
{
    if (part == value)
        return;
    part = std::move(value);
    _layout = nullptr;
    redraw();
}

void TextField::setText(Text text)
{
    if (text.isNull())
        text = "";
    // change() doesn't tell whether the text differed, so this is checked here too, as the signal
    // must stay silent then. Null was replaced first, so setting null on an empty field changes
    // nothing.
    if (_text == text)
        return;
    change(_text, std::move(text));
    _textChanged->dispatch();
}

void TextField::setColor(int color) { change(_format.color, color); }
void TextField::setFontSize(double size) { change(_format.size, size); }
void TextField::setFontName(Text name) { change(_format.font, std::move(name)); }
void TextField::setAutoScale(bool autoScale) { change(_options.autoScale, autoScale); }
void TextField::setWordWrap(bool wrap) { change(_options.wordWrap, wrap); }
void TextField::setCompositor(Ref<TextCompositor> compositor) { change(_compositor, std::move(compositor)); }

// The box is measured before scaling: a width of 200 at a scale of 2 or -2 makes a box of 100. At
// a scale of 0, the width is taken as it is to avoid a division by zero.
void TextField::setWidth(double width) { change(_boxWidth, scaleX() ? width / std::abs(scaleX()) : width); }
void TextField::setHeight(double height) { change(_boxHeight, scaleY() ? height / std::abs(scaleY()) : height); }

const TextLayout& TextField::layout() const
{
    if (!_layout)
        _layout = std::make_unique<TextLayout>(_text, _format, _options, _boxWidth, _boxHeight);
    return *_layout;
}

Rectangle TextField::textBounds() const { return layout().bounds(); }

void TextField::redraw()
{
    // With 0, render() takes the text as standing still and the ratio becomes infinite, which
    // forces a new drawing.
    _drawnScale = 0;
    changed();
}

void TextField::releaseTexture()
{
    if (_texture)
        _texture->dispose();
    _texture = nullptr;
    redraw();
}

void TextField::dispose()
{
    releaseTexture();
    Container::dispose();
}

void TextField::draw(double scale)
{
    auto picture = TextPicture::draw(layout(), scale, _format.color, _compositor ? _compositor->effects() : nullptr);
    _texture = nullptr;
    // If the GPU refuses the picture, draw the rest of the frame without this text.
    if (picture.bitmap)
        turn([&] { _texture = Texture::fromBitmap(picture.bitmap, scale); });
    _corner = {double(picture.left), double(picture.top)};
    // Set even if there is no texture, so that an empty or refused picture isn't drawn again in
    // every frame.
    _drawnScale = scale;
}

void TextField::render(Painter& painter)
{
    const Matrix& matrix = painter.matrix();
    double scale = std::max(std::hypot(matrix.a, matrix.b), std::hypot(matrix.c, matrix.d));
    if (!(scale > 0.001 && scale < 1000))
        return;

    // While the text moves, a texture of roughly the right size is good enough. Once it stands still, it gets a texture
    // whose pixels match those of the screen.
    bool standsStill = _drawnScale == 0 || _shownBy == matrix;
    _shownBy = matrix;
    if (!standsStill)
        changed();
    // A text drawn at scale 1 is drawn again above 1.5 or below 0.25 while it moves, but already
    // at 1.01 once it stands still.
    double ratio = scale / _drawnScale;
    if (standsStill ? std::abs(ratio - 1) > 0.001 : ratio > 1.5 || ratio < 0.25)
        draw(scale);

    if (_texture) {
        Point corner{_corner.x / _drawnScale, _corner.y / _drawnScale};
        // Rounds the corner to a whole pixel of the screen, such as 10.4 to 10, and maps it back
        // into the field. A moving text would jump from pixel to pixel.
        if (standsStill) {
            Point onScreen = matrix.map(corner);
            corner = matrix.inverted().map(Point{std::round(onScreen.x), std::round(onScreen.y)});
        }
        painter.drawTexture(_texture, {corner.x, corner.y, _texture->width(), _texture->height()});
    }
    Container::render(painter);
}
