#pragma once

#include "common/gui/Destroyable.h"
#include "platform/display/Container.h"
#include "platform/display/Image.h"
#include "starpak/definition/text/ExternalOrvixTextFieldDefinition.h"
#include "starpak/definition/text/LocalizedStrings.h"
#include "starpak/ui/ITextField.h"
#include "starpak/ui/TemplateStringHelper.h"

// One line of text in a bitmap font. Its letters are laid out when they are next drawn or measured, and only after
// a change.
class OrvixTextField :
    public Container,
    public virtual ITextField,
    public virtual Destroyable,
    public virtual ILocalizedDisplayObject,
    public virtual ITemplateText {
    CLASS()
public:
    OrvixTextField(Ref<OrvixTextFieldDefinition> definition, Text localizationKey);

    PROPERTY const Text& name() const override { return Container::name(); }
    PROPERTY Text text() const override { return _text; }
    PROPERTY void setText(Text text) override;
    PROPERTY Ref<Signal<>> changed() override;
    void setTemplateText(Text templateText) override;
    // The text it begins with. One with a marker is shown with it until the first text comes.
    PROPERTY const Text& initialText() const { return _template.initialText; }
    PROPERTY void setInitialText(Text text);
    void localizationChanged() override;

    // Multiplied with the letters; a number, or a text as ColorKeys reads it.
    PROPERTY uint32_t color() const { return _color; }
    PROPERTY void setColor(Value color);
    void resetColor() { setColor(-1); }
    PROPERTY uint32_t initialColor() const { return NO_COLOR; }

    // Shrinks a text that is wider than the box.
    PROPERTY bool autoScale() const { return _autoScale; }
    PROPERTY void setAutoScale(bool autoScale);
    PROPERTY Ref<Align> hAlign() const { return _hAlign; }
    PROPERTY void setHAlign(Ref<Align> align) { change(_hAlign, align); }
    PROPERTY Ref<Align> vAlign() const { return _vAlign; }
    PROPERTY void setVAlign(Ref<Align> align) { change(_vAlign, align); }
    PROPERTY void setHAlignString(Text align) { setHAlign(Align::fromString(align)); }
    PROPERTY void setVAlignString(Text align) { setVAlign(Align::fromString(align)); }
    PROPERTY void setBounds(Rectangle bounds) { change(_bounds, bounds); }
    PROPERTY double charSpacing() const { return _charSpacing; }
    PROPERTY void setCharSpacing(double spacing) { change(_charSpacing, spacing); }
    PROPERTY Ref<OrvixTextFieldDefinition> definition() const { return _definition; }
    // Box, spacing and alignment stay as they are.
    PROPERTY void setDefinition(Ref<OrvixTextFieldDefinition> definition);
    double computeTextWidth();

    // What the field was made from, when its font is another package's.
    Ref<ExternalOrvixTextFieldDefinition> externalOrvixTextFieldDefinition;
    bool hasExternalFontId() const;
    // Whoever counts the number in the field up keeps itself here.
    Value tickupHelper;

    void destroy() override;
    UNLISTED void render(Painter& painter) override;

protected:
    Rectangle boundsIn(const Matrix& matrix) const override;

private:
    static constexpr uint32_t NO_COLOR = 0xffffffff;

    template <class T> void change(T& field, T value)
    {
        field = std::move(value);
        redraw();
    }
    void redraw();
    void layOutIfNeeded();
    void layOut();
    // The run's width without the last spacing.
    double addLetters();
    Ref<OrvixTextFieldChar> letterFor(char16_t unit) const;

    Ref<OrvixTextFieldDefinition> _definition;
    Text _text = "";
    // The font's letters as they were laid out; it gets new ones when its picture has been away.
    Ref<Map<int, Ref<OrvixTextFieldChar>>> _font;
    Ref<MeshBatch> _letters;
    // Stamps each letter into the batch.
    Ref<Image> _letter;
    uint32_t _color = NO_COLOR;
    bool _redraw = true;
    Rectangle _bounds;
    double _charSpacing;
    Ref<Align> _hAlign, _vAlign;
    Text _localizationKey;
    bool _autoScale = true;
    Ref<Signal<>> _changed;
    FieldTemplate _template{nullptr, ""};
};
