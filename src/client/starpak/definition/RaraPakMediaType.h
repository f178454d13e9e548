#pragma once

#include "runtime/Enum.h"

// The kinds of items in a package, such as clips, pictures and texts.
class RaraPakMediaType : public Enum {
    CLASS()
public:
    static Constant<RaraPakMediaType> RaraClip, ImageSprite, AnimatedBitmap, BitmapData, VectorShapeBitmap,
        StaticTextField, DynamicTextField, Font, OrvixTextField, SimpleButton, Sound, TextureAtlas, Rectangle,
        BinaryData, SvmClass, SoundPackage, SoundDefinition2, LocalizedStrings, ExternalRaraClip,
        ExternalOrvixTextField, MarqueeElement, EmbeddedRaraPak, ImageClip, SwitchingImage;

    PROPERTY int code() const { return ordinal(); }
};
