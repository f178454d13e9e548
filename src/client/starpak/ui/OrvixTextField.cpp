/*
 * Draws a line of text from the letter pictures of a bitmap font. Texts pass through the template
 * into show(), and changes of text or looks only mark the field for a new layout. Drawing or
 * measuring then calls layOutIfNeeded(), which fills one batch with all letters and scales and
 * aligns that batch as a whole. Until the font's picture is loaded, the mark stays set and the
 * layout is tried again the next time.
 */
#include "starpak/ui/OrvixTextField.h"

#include "common/utils/AspectHooks.h"
#include "common/utils/ColorKeys.h"
#include "common/utils/NumberFormatUtils.h"
#include "starpak/definition/RaraPak.h"
#include "starpak/definition/text/RaraPakLanguage.h"

OrvixTextField::OrvixTextField(Ref<OrvixTextFieldDefinition> definition, Text localizationKey)
    : _bounds(definition->bounds), _charSpacing(definition->charSpacing), _hAlign(definition->hAlign),
      _vAlign(definition->vAlign), _localizationKey(std::move(localizationKey))
{
    setDefinition(definition);
    rememberLanguage(this);
}

// ---- The text ----

void OrvixTextField::setText(Text text) { show(_template.fill(text)); }

// Bypasses the template, for callers whose text is already complete.
void OrvixTextField::show(Text text)
{
    if (text == _text)
        return;
    // The text is stored before the signal is dispatched, so listeners already read the new one.
    change(_text, text);
    if (_changed)
        _changed->dispatch();
}

void OrvixTextField::setTemplateText(Text templateText)
{
    if (notifyAspect<"OrvixTextField.setTemplateText">(this, templateText))
        return;
    // A null result leaves the shown text as it is.
    if (Text text = _template.replace(templateText, _text); !text.isNull())
        setText(text);
}

void OrvixTextField::setInitialText(Text text)
{
    _template = {TemplateStringHelper::create(text), text};
    // setText() would insert the text into the template that was just made from it.
    show(text.isNull() ? "" : text);
}

void OrvixTextField::localizationChanged()
{
    rememberLanguage(this);
    // Each language can have its own font.
    if (auto font = hasExternalFontId() ? externalOrvixTextFieldDefinition->getDefinition() : nullptr)
        setDefinition(font);
    // The font is changed before this check, so a field without a key still gets the font of the
    // new language.
    if (_localizationKey.isNull())
        return;
    // The strings come from the package of the external definition if there is one, not from the
    // package that holds the font.
    auto pak = externalOrvixTextFieldDefinition ? externalOrvixTextFieldDefinition->pak() : _definition->pak();
    auto strings = pak ? pak->localizedStrings() : nullptr;
    Text translation = strings ? RaraPakLanguage::getText(strings, _localizationKey) : Text();
    // Without a translation, the previous text stays.
    if (!translation.isNull())
        show(_template.translate(translation));
}

Ref<Signal<>> OrvixTextField::changed()
{
    if (!_changed)
        _changed = make<Signal<>>();
    return _changed;
}

// ---- Its looks ----

void OrvixTextField::setColor(Value color)
{
    // The number -1 becomes 0xffffffff, which is NO_COLOR, and is then stored as white. This is
    // how resetColor() works.
    uint32_t value = color.isText() ? ColorKeys::parseColor(color.toText()) : toUint32(color.toNumber());
    change(_color, value == NO_COLOR ? uint32_t(ColorKeys::white) : value);
}

void OrvixTextField::setAutoScale(bool autoScale)
{
    if (autoScale != _autoScale)
        change(_autoScale, autoScale);
}

void OrvixTextField::setDefinition(Ref<OrvixTextFieldDefinition> definition)
{
    definition->ensureInitialized();
    change(_definition, definition);
}

bool OrvixTextField::hasExternalFontId() const
{
    return externalOrvixTextFieldDefinition && !externalOrvixTextFieldDefinition->externalId.isNull();
}

void OrvixTextField::destroy()
{
    // Both objects are created by the first layout, so they are null in a field that was never
    // laid out.
    if (_letters)
        _letters->dispose();
    if (_letter)
        _letter->dispose();
}

// ---- Layout ----

void OrvixTextField::redraw()
{
    _redraw = true;
    // The qualified name is needed because changed() in this class returns the signal.
    Container::changed();
}

double OrvixTextField::computeTextWidth() { return width(); }

Rectangle OrvixTextField::boundsIn(const Matrix& matrix) const
{
    // Measuring is const, but it has to lay out pending changes first, or it would return the size
    // of the old text.
    const_cast<OrvixTextField*>(this)->layOutIfNeeded();
    return Container::boundsIn(matrix);
}

void OrvixTextField::render(Painter& painter)
{
    layOutIfNeeded();
    Container::render(painter);
}

void OrvixTextField::layOutIfNeeded()
{
    // The dictionaries are compared by reference. A reloaded font has a new one, which forces a
    // layout even if the text is the same.
    if (!_redraw && _font == _definition->charsDictionary())
        return;
    // Without the font's picture, the field stays as it is.
    auto pak = _definition->pak();
    if (pak && pak->mediaState() == RaraPakMediaState::InRAM && pak->getTexture(_definition->bitmapId))
        layOut();
}

void OrvixTextField::layOut()
{
    _redraw = false;
    if (!_letters) {
        _letter = make<Image>();
        _letters = make<MeshBatch>();
        _letters->setTouchable(false);
        addChild(_letters);
    }
    // Without this, the old letters would be drawn along with the new ones.
    _letters->clear();
    _definition->ensureInitialized();
    _font = _definition->charsDictionary();

    double width = addLetters();
    double height = _definition->letterHeight;
    // A text 300 wide in a box of 200 is scaled by 2/3. A narrower text is never enlarged.
    double scale = _autoScale && width > _bounds.width ? _bounds.width / width : 1;
    double x = _bounds.x, y = _bounds.y;
    // For a text 100 wide in a box of 200, centring adds 50 to x and right alignment adds 100. A
    // text that was scaled down fills the box, so both add 0.
    if (_hAlign == Align::Center)
        x += (_bounds.width - width * scale) / 2;
    else if (_hAlign == Align::Right)
        x += _bounds.width - width * scale;
    // The letters are centred relative to their unscaled height, not to the box.
    if (_vAlign == Align::Center)
        y += (height - height * scale) / 2;
    else if (_vAlign == Align::Bottom)
        y += _bounds.height - height * scale;
    _letters->setTransformationMatrix({scale, 0, 0, scale, x, y});
}

double OrvixTextField::addLetters()
{
    double x = 0;
    for (char16_t unit : _text.utf16()) {
        auto letter = letterFor(unit);
        // A character that the font lacks leaves no gap.
        if (!letter)
            continue;
        x += letter->offsetXBefore;
        // This letter only moves x forward. No picture is added for it.
        if (letter->code != OrvixTextFieldDefinition::NBSP) {
            _letter->setTexture(letter->texture);
            // The same image serves all letters, so it has to take the size of each new texture.
            _letter->readjustSize();
            _letter->setTransformationMatrix({letter->scale, 0, 0, letter->scale, x, 0});
            _letter->setColor(int(_color & 0xffffff));
            _letters->addImage(_letter);
        }
        x += letter->width + letter->offsetXAfter + _charSpacing;
    }
    // Takes back the spacing after the last letter. Two letters with a width of 10, no offsets and
    // a spacing of 2 give 22, not 24.
    return x - _charSpacing;
}

Ref<OrvixTextFieldChar> OrvixTextField::letterFor(char16_t unit) const
{
    // The exact character comes first, so a font with its own grouping sign uses that.
    if (auto* letter = _font->find(unit))
        return *letter;
    Text character = Text::ofUnit(unit), upper = character.toUpper();
    // Bitmap fonts are made for commas and dots, but some languages separate thousands with other signs, such as a
    // narrow space.
    if (character == NumberFormatUtils::defaultNumberFormatter()->signs.grouping)
        return _font->get(OrvixTextFieldDefinition::NBSP);
    // Tries the other case: "a" looks for "A", and "A" looks for "a". This helps with fonts that
    // contain only one of them.
    return _font->get((character == upper ? character.toLower() : upper).unitAt(0));
}
