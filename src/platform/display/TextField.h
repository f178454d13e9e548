#pragma once

#include "platform/display/Container.h"
#include "platform/display/Fonts.h"
#include "platform/display/Texture.h"

class TextLayout;

// How a text is set.
struct TextFormat {
    Text font;
    double size = 12;
    int color = 0;
    Text horizontal = "left"; // "left", "center" or "right".
    Text vertical = "top"; // "top", "center" or "bottom".
};

struct TextOptions {
    bool wordWrap = true;
    // Shrinks the text until it fits the box.
    bool autoScale = false;
    // Room that art leaves around the box for glows. Nothing is ever cut off here, so it changes nothing.
    double padding = 0;
};

// A glow, or with a distance a shadow, below the letters.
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

// What a field asks before it draws its text.
class TextCompositor : public Object {
    CLASS()
public:
    virtual Ref<List<Ref<TextEffect>>> effects() { return nullptr; }
};

// A text, drawn into a texture when it is first shown, and again when it or its size on the screen has changed.
// Width and height are the box it is set in; what does not fit stands out of it.
class TextField : public Container {
    CLASS()
public:
    UNLISTED TextField(double width, double height, Text text = "", TextFormat format = {}, TextOptions options = {});
    ~TextField() override;

    // Never null.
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

    // Around the set lines, in its own coordinates; right at once after any change.
    PROPERTY Rectangle textBounds() const;

    // Once for each real change of the text. Its listeners stay when the field is disposed of.
    PROPERTY_AS(changed) Ref<Signal<>> textChanged() const { return _textChanged; }

    // Draws the text anew when it is shown next; frees its texture until then.
    void redraw();
    void releaseTexture();
    // It can be shown again afterwards.
    void dispose() override;
    UNLISTED const TextLayout& layout() const;

    UNLISTED void render(Painter& painter) override;

protected:
    Rectangle contentBounds() const override { return {0, 0, _boxWidth, _boxHeight}; }

private:
    // Sets a part of the format and, if that changes it, the text anew.
    template <class T> void change(T& part, T value);
    void draw(double scale);

    Text _text;
    TextFormat _format;
    TextOptions _options;
    double _boxWidth, _boxHeight;
    Ref<TextCompositor> _compositor;
    Ref<Signal<>> _textChanged = make<Signal<>>();
    // Made when it is first asked for after a change.
    UNSEEN mutable std::unique_ptr<const TextLayout> _layout;

    // Null when there is nothing to see.
    Ref<Texture> _texture;
    // Its upper left corner, in its pixels.
    Point _corner;
    // Pixels for each unit; 0 when the text is still to be drawn.
    double _drawnScale = 0;
    Matrix _shownBy;
};
