#pragma once

#include "platform/display/Texture.h"
#include "platform/display/Container.h"

// Outline fonts, by family name. Bold and italic ones are fonts of their own.
class Fonts {
public:
    struct Font {
        Text name, style, type;
    };
    // Registers every font of the file and tells which. The bytes stay in use.
    static std::vector<Font> add(Ref<Bytes> file);
    static bool has(const Text& name);
    // For texts whose font is not registered, and for characters that a font does not have.
    static Text standard();
};

// How a text is set.
struct TextFormat {
    Text font;
    double size = 12;
    int color = 0;
    Text horizontal = "left";  // "left", "center" or "right".
    Text vertical = "top";     // "top", "center" or "bottom".
};

struct TextOptions {
    bool wordWrap = true;
    // Shrinks the text until it fits the box.
    bool autoScale = false;
    double padding = 0;
};

// A text drawn once into a texture, and again when it has changed. Width and height are the box it is set in.
class TextField : public Container {
    CLASS()
public:
    UNLISTED TextField(double width, double height, Text text = "", TextFormat format = {}, TextOptions options = {});

    PROPERTY Text text() const { return _text; }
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
    void setWidth(double width) override;
    void setHeight(double height) override;

    // Of the set text in its own coordinates; right at once after any change.
    PROPERTY Rectangle textBounds() const;

    // Glows and shadows, drawn below the letters.
    struct Effect {
        double blur = 0, distance = 0, angle = 0, strength = 1;
        int color = 0;
        double alpha = 1;
    };
    UNLISTED void setEffects(std::vector<Effect> effects);

    // Once for each real change of the text.
    Ref<Signal<>> textChanged = make<Signal<>>();

    // Draws now; frees the texture until it is drawn again.
    void redraw();
    void releaseTexture();

    UNLISTED void render(Painter& painter) override;

protected:
    Rectangle contentBounds() const override;

private:
    Text _text;
    TextFormat _format;
    TextOptions _options;
    std::vector<Effect> _effects;
    double _boxWidth, _boxHeight;
};

// A field that the player writes in; it lies on the native layer (Window.h). Its events: "change", "focusIn",
// "focusOut", "keyDown", "keyUp", "click".
class InputField : public Container {
    CLASS()
public:
    PROPERTY Text text() const { return _text; }
    PROPERTY void setText(Text text);
    UNLISTED void setFormat(TextFormat format);
    PROPERTY bool multiline() const { return _multiline; }
    PROPERTY void setMultiline(bool multiline);
    PROPERTY bool wordWrap() const { return _wordWrap; }
    PROPERTY void setWordWrap(bool wrap);
    PROPERTY bool selectable() const { return _selectable; }
    PROPERTY void setSelectable(bool selectable);
    // "default" or "number".
    PROPERTY Text softKeyboard() const { return _softKeyboard; }
    PROPERTY void setSoftKeyboard(Text kind) { _softKeyboard = std::move(kind); }
    void setWidth(double width) override;
    void setHeight(double height) override;
    void setSelection(int from, int to);
    void requestSoftKeyboard();

    UNLISTED void render(Painter& painter) override;

private:
    Text _text = "";
    TextFormat _format;
    bool _multiline = false, _wordWrap = false, _selectable = true;
    Text _softKeyboard = "default";
};
