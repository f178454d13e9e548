#pragma once

#include "platform/display/Container.h"
#include "platform/display/Fonts.h"
#include "platform/display/Texture.h"

class TextLayout;

// The font, the colour and the alignment of a text.
struct TextFormat {
    Text font;
    double size = 12;
    int color = 0;
    Text horizontal = "left"; // "left", "center" or "right".
    Text vertical = "top"; // "top", "center" or "bottom".
};

// How a text is fitted into its box.
struct TextOptions {
    bool wordWrap = true;
    // If true, the text is made smaller until it fits into the box.
    bool autoScale = false;
    // The room that artists leave around the box for glows. It has no effect, because text is never cut off here.
    double padding = 0;
};

// A glow behind the letters, or a shadow if the distance isn't 0.
class TextEffect : public Object {
    CLASS()
public:
    double blur = 4;
    double distance = 0;
    double angle = 0.7853981633974483; // In radians, clockwise from the right.
    double strength = 1;
    int color = 0;
    double alpha = 1;
};

// Provides the effects with which a text field is drawn, such as glows.
class TextCompositor : public Object {
    CLASS()
public:
    virtual Ref<List<Ref<TextEffect>>> effects() { return nullptr; }
};

// Shows a text. The text is drawn into a texture when it is first shown, and again when the text or its size on the
// screen changes. Width and height are those of the box in which the text is placed. Text that doesn't fit is still
// shown.
class TextField : public Container {
    CLASS()
public:
    UNLISTED TextField(double width, double height, Text text = "", TextFormat format = {}, TextOptions options = {});
    ~TextField() override;

    // The text that is shown. It is never null.
    PROPERTY virtual Text text() const { return _text; }
    PROPERTY virtual void setText(Text text);
    PROPERTY int color() const { return _format.color; }
    PROPERTY virtual void setColor(int color);
    PROPERTY double fontSize() const { return _format.size; }
    PROPERTY virtual void setFontSize(double size);
    PROPERTY Text fontName() const { return _format.font; }
    PROPERTY virtual void setFontName(Text name);
    PROPERTY bool autoScale() const { return _options.autoScale; }
    PROPERTY virtual void setAutoScale(bool autoScale);
    PROPERTY bool wordWrap() const { return _options.wordWrap; }
    PROPERTY virtual void setWordWrap(bool wrap);
    PROPERTY Ref<TextCompositor> compositor() const { return _compositor; }
    PROPERTY virtual void setCompositor(Ref<TextCompositor> compositor);
    void setWidth(double width) override;
    void setHeight(double height) override;

    // The area of the text's lines, in the field's own coordinates. Always up to date, even right after a change.
    PROPERTY Rectangle textBounds() const;

    // Dispatched whenever the text has really changed. The listeners are kept when the field is disposed of.
    PROPERTY_AS(changed) Ref<Signal<>> textChanged() const { return _textChanged; }

    // Both functions cause the text to be drawn again when it is next shown. releaseTexture() also frees the memory of
    // the current drawing at once.
    void redraw();
    void releaseTexture();
    // Frees the texture and removes the event listeners, but not those of `textChanged`. The field can still be shown
    // afterwards.
    void dispose() override;
    UNLISTED const TextLayout& layout() const;

    UNLISTED void render(Painter& painter) override;

protected:
    Rectangle contentBounds() const override { return {0, 0, _boxWidth, _boxHeight}; }

private:
    // Changes a part of the text's format, such as its colour. If the new value is different, the text is laid out and
    // drawn again.
    template <class T> void change(T& part, T value);
    void draw(double scale);

    Text _text;
    TextFormat _format;
    TextOptions _options;
    double _boxWidth, _boxHeight;
    Ref<TextCompositor> _compositor;
    Ref<Signal<>> _textChanged = make<Signal<>>();
    // The lines and glyphs of the text. Created when they are first needed after a change.
    UNSEEN mutable std::unique_ptr<const TextLayout> _layout;

    // The texture into which the text was drawn; null if there is nothing to show.
    Ref<Texture> _texture;
    // Where the upper left corner of the texture is in this field, in pixels of the texture.
    Point _corner;
    // The scale at which the text was drawn, in pixels per unit of length; 0 if it has to be drawn again.
    double _drawnScale = 0;
    Matrix _shownBy;
};
