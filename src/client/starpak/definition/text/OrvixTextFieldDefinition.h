#pragma once

#include "starpak/definition/ExportedDefinition.h"
#include "starpak/definition/text/Align.h"
#include "starpak/definition/text/OrvixTextFieldChar.h"

class LocalizedStrings;
class RaraPak;

// The area of a letter in the picture of a bitmap font.
class Cropper : public Object, public virtual IRaraPakSerializationObject {
    CLASS()
public:
    // The code of the character.
    int code = 0;
    // The area of the letter, in pixels. If it exceeds the picture, the rest becomes empty space beside the letter.
    Rectangle bounds;
    Text name = "";

    Ref<Cropper> cloneTo(int code, Text name) const;

    Ref<RaraPakTagId> getPakTagId() override;
    void readFromStream(Ref<RaraPakInputStream> stream) override;
};

// A text in a bitmap font, and the font itself. The letters are cut out of a picture.
class OrvixTextFieldDefinition : public ExportedDefinition {
    CLASS()
public:
    static constexpr int CHAR_CODE_COIN = 64, CHAR_CODE_0 = 48, COMMA = 44, DOT = 46, SPACE = 32, NBSP = 160;
    // Version 8.0.1 of the package format, as a number.
    static constexpr double VERSION_8_0_1 = 8000001;
    static inline bool CHECK_DOT_AND_COMMAS = true;

    Rectangle bounds;
    int bitmapId = 0;
    // The space after each letter, in pixels.
    int charSpacing = 0;
    Ref<Align> hAlign = Align::Left;
    Ref<Align> vAlign = Align::Top;
    Ref<Align> coinPosition = Align::Left;
    int coinOffsetX = 0, coinOffsetY = 0;
    Ref<List<Ref<Cropper>>> croppers = make<List<Ref<Cropper>>>();
    // Whether the picture contains several lines of letters.
    bool multilineAtlas = false;

    void initModel(Ref<RaraPak> pak);
    PROPERTY Ref<RaraPak> pak() const { return _pak.get(); }

    // Cuts the letters of the font out of its picture, which must be on the GPU. Does nothing if that has been done.
    void ensureInitialized();
    // Removes the letters. They are cut out again when a text field needs them.
    void dispose();
    // The letters by their character code.
    PROPERTY Ref<Map<int, Ref<OrvixTextFieldChar>>> charsDictionary() const { return _chars; }
    double letterHeight = 0;

    // Returns the translation for this key, or an empty text if there is none.
    Text getInitialText(Text localizationKey) const;

    PROPERTY Ref<RaraPakMediaType> mediaType() const override;
    Ref<RaraPakTagId> getPakTagId() override;
    void readFromStream(Ref<RaraPakInputStream> stream) override;
    void destroy() override;

private:
    void checkDotAndCommas();
    void cut(Ref<Texture> sheet, const Cropper& letter);

    Weak<RaraPak> _pak;
    Ref<LocalizedStrings> _localizedStrings;
    Ref<Map<int, Ref<OrvixTextFieldChar>>> _chars = make<Map<int, Ref<OrvixTextFieldChar>>>();
    // A space as wide as a comma, for fonts that have no space.
    Ref<Cropper> _derivedSpace;
    bool _initialized = false;
};
