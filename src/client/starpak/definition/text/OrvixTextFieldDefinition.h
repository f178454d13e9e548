#pragma once

#include "starpak/definition/ExportedDefinition.h"
#include "starpak/definition/text/Align.h"
#include "starpak/definition/text/OrvixTextFieldChar.h"

class LocalizedStrings;
class RaraPak;

// Where a letter stands on the sheet of a bitmap font.
class Cropper : public Object, public virtual IRaraPakSerializationObject {
    CLASS()
public:
    // Of the character.
    int code = 0;
    // In pixels of the sheet. What lies beyond its edges is room beside the letter.
    Rectangle bounds;
    Text name = "";

    Ref<Cropper> cloneTo(int code, Text name) const;

    Ref<RaraPakTagId> getPakTagId() override;
    void readFromStream(Ref<RaraPakInputStream> stream) override;
};

// A text whose letters are cut out of a picture, and that font itself.
class OrvixTextFieldDefinition : public ExportedDefinition {
    CLASS()
public:
    static constexpr int CHAR_CODE_COIN = 64, CHAR_CODE_0 = 48, COMMA = 44, DOT = 46, SPACE = 32, NBSP = 160;
    // Of version 8.0.1.
    static constexpr double VERSION_8_0_1 = 8000001;
    static inline bool CHECK_DOT_AND_COMMAS = true;

    Rectangle bounds;
    int bitmapId = 0;
    // In pixels, after every letter.
    int charSpacing = 0;
    Ref<Align> hAlign = Align::Left;
    Ref<Align> vAlign = Align::Top;
    Ref<Align> coinPosition = Align::Left;
    int coinOffsetX = 0, coinOffsetY = 0;
    Ref<List<Ref<Cropper>>> croppers = make<List<Ref<Cropper>>>();
    // The sheet has several lines of letters.
    bool multilineAtlas = false;

    void initModel(Ref<RaraPak> pak);
    PROPERTY Ref<RaraPak> pak() const { return _pak.get(); }

    // Cuts the letters out of the sheet, which has to be on the GPU.
    void ensureInitialized();
    // Forgets them; the next field that takes the font has them cut again.
    void dispose();
    // By the codes of the characters.
    PROPERTY Ref<Map<int, Ref<OrvixTextFieldChar>>> charsDictionary() const { return _chars; }
    double letterHeight = 0;

    // The translation of the key, or "".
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
    // As wide as a comma, for a font without a space.
    Ref<Cropper> _derivedSpace;
    bool _initialized = false;
};
