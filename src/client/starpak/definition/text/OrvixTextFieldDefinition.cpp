/*
 * Turns the letter areas of a bitmap font into textures. initModel() comes first, since it sets
 * the package and completes the list of areas; ensureInitialized() then cuts the letters out of
 * the sheet on first use. dispose() drops the letters but keeps the areas, so that they can be cut
 * again, whereas destroy() clears both.
 */
#include "starpak/definition/text/OrvixTextFieldDefinition.h"

#include "platform/log/Log.h"
#include "starpak/definition/RaraPak.h"
#include "starpak/definition/text/RaraPakLanguage.h"

static constinit Log logger(OrvixTextFieldDefinition::record);

Ref<Cropper> Cropper::cloneTo(int code, Text name) const
{
    auto clone = make<Cropper>();
    clone->code = code;
    clone->bounds = bounds;
    clone->name = name;
    return clone;
}

void OrvixTextFieldDefinition::initModel(Ref<RaraPak> pak)
{
    _pak = pak;
    _localizedStrings = pak->localizedStrings();
    if (CHECK_DOT_AND_COMMAS)
        checkDotAndCommas();
}

void OrvixTextFieldDefinition::checkDotAndCommas()
{
    Ref<Cropper> comma, dot, space;
    for (auto cropper : croppers) {
        if (cropper->code == COMMA)
            comma = cropper;
        if (cropper->code == DOT)
            dot = cropper;
        if (cropper->code == SPACE)
            space = cropper;
    }
    if (bool(comma) != bool(dot))
        logger.error(".\n.\n#Missing Dot Or Comma in {0} definition:{1}\n.\n.", pak()->name(), definitionId());
    // The comma is preferred to the dot as the source. The derived space isn't added to croppers,
    // because ensureInitialized() gives it an empty texture of its own.
    if (auto source = comma ? comma : dot; source && !space) {
        space = source->cloneTo(SPACE, "generated_space;source=" + source->name);
        _derivedSpace = space;
    }
    if (space)
        croppers->push(space->cloneTo(NBSP, "generated_nbsp;source=" + space->name));
}

void OrvixTextFieldDefinition::ensureInitialized()
{
    if (_initialized)
        return;
    auto sheet = pak()->getTexture(bitmapId);
    if (!sheet)
        throw Error(
            Text("The letters of the font ") + definitionId() + " are not on the GPU, in pak: " + pak()->name());
    letterHeight = multilineAtlas && !croppers->isEmpty() ? croppers->first()->bounds.height : sheet->height();
    // The first letter cut for a code stays, and later areas with the same code are skipped.
    for (auto cropper : croppers)
        if (cropper->code != CHAR_CODE_COIN && !_chars->has(cropper->code))
            cut(sheet, *cropper);
    // The space is as wide as a comma, but doesn't show anything.
    if (_derivedSpace)
        _chars->set(SPACE,
            make<OrvixTextFieldChar>(
                SPACE, Texture::region(sheet, {}), 1, 0, letterHeight, _derivedSpace->bounds.width, 0));
    _initialized = true;
}

void OrvixTextFieldDefinition::cut(Ref<Texture> sheet, const Cropper& letter)
{
    Rectangle area = letter.bounds;
    // On a sheet 100 pixels wide, x = -3 and width = 10 give before = 3 and an area from 0 to 7.
    // With x = 95, the right edge is 105, so after = 5 and 5 pixels remain.
    double before = std::max(-area.x, 0.0);
    area.x += before;
    area.width -= before;
    double after = std::max(area.right() - sheet->width(), 0.0);
    area.width -= after;
    // An area wholly outside the sheet, such as x = 110 and width = 10, ends up with a width of
    // -10 and gets no letter.
    if (!(area.width > 0))
        return;
    if (!multilineAtlas) {
        area.y = 0;
        area.height = sheet->height();
    }
    _chars->set(letter.code,
        make<OrvixTextFieldChar>(letter.code, Texture::region(sheet, area), 1, area.width, area.height, before, after));
}

void OrvixTextFieldDefinition::dispose()
{
    // A new map is made, so that a holder of the old one from charsDictionary() keeps its letters.
    _chars = make<Map<int, Ref<OrvixTextFieldChar>>>();
    _initialized = false;
}

Text OrvixTextFieldDefinition::getInitialText(Text localizationKey) const
{
    Text text = _localizedStrings ? RaraPakLanguage::getText(_localizedStrings, localizationKey) : Text();
    return text.isNull() ? "" : text;
}

void OrvixTextFieldDefinition::destroy()
{
    dispose();
    setLinkageName(nullptr);
    croppers->clear();
    _localizedStrings = nullptr;
    _pak = {};
}
