#pragma once

#include "common/gui/Destroyable.h"
#include "platform/display/Container.h"
#include "platform/display/Image.h"
#include "starpak/definition/text/ExternalOrvixTextFieldDefinition.h"
#include "starpak/definition/text/LocalizedStrings.h"
#include "starpak/ui/ITextField.h"
#include "starpak/ui/TemplateStringHelper.h"

// One line of text in a bitmap font. After a change, the letters are laid out when the field is next drawn or measured.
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
    // The text that the field starts with. If it contains the marker "{!}", later texts are inserted there.
    PROPERTY const Text& initialText() const { return _template.initialText; }
    PROPERTY void setInitialText(Text text);
    void localizationChanged() override;

    // The letters are multiplied with this colour. It can be set as a number, or as a text that ColorKeys can read.
    PROPERTY uint32_t color() const { return _color; }
    PROPERTY void setColor(Value color);
    void resetColor() { setColor(-1); }
    PROPERTY uint32_t initialColor() const { return NO_COLOR; }

    // Whether a text that is wider than the field's box is scaled down.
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
    // Changes the font. The field keeps its box, letter spacing and alignment.
    PROPERTY void setDefinition(Ref<OrvixTextFieldDefinition> definition);
    double computeTextWidth();

    // The definition that the field was created from, if its font belongs to another package.
    Ref<ExternalOrvixTextFieldDefinition> externalOrvixTextFieldDefinition;
    bool hasExternalFontId() const;
    // The object that counts up the number in the field. It stores itself here.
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
    // Shows the text as it is, without inserting it into the template.
    void show(Text text);
    // Adds the letters of the text to the batch that draws them. Returns the width of the text.
    double addLetters();
    Ref<OrvixTextFieldChar> letterFor(char16_t unit) const;

    Ref<OrvixTextFieldDefinition> _definition;
    Text _text = "";
    // The letters of the font, as they were when the text was laid out. The font has new ones after its picture was
    // loaded again.
    Ref<Map<int, Ref<OrvixTextFieldChar>>> _font;
    Ref<MeshBatch> _letters;
    // The image with which each letter is added to the batch.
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
