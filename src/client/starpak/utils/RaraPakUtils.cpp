/*
 * Translates stored blend codes, swaps a picture in a clip for a texture mask, and resolves the
 * names by which packages refer to each other.
 */
#include "starpak/utils/RaraPakUtils.h"

#include "starpak/definition/starclip/PlacedDefinitions.h"
#include "starpak/ui/Images.h"
#include "starpak/ui/RaraClip.h"

Text RaraPakUtils::toGpuBlendMode(int code)
{
    switch (code) {
    case 3: return "multiply";
    case 4: return "screen";
    case 8: return "add";
    case 12: return "erase";
    case 13:
        // The check keeps later calls from adding the mode a second time.
        if (!BlendMode::isKnown("overlay"))
            BlendMode::add("overlay", "destinationColor", "destinationAlpha");
        return "overlay";
    default: return "auto";
    }
}

void RaraPakUtils::replaceVectorShape(Ref<RaraClip> clip)
{
    const char* wish = "ReplaceVectorShapeWithTextureMask";
    if (!clip->containsClientProperty(wish))
        return;
    // The property is removed before the checks, so a clip that doesn't hold exactly one image
    // isn't examined again.
    clip->removeClientProperty(wish);
    auto image = clip->numChildren() == 1 ? as<Image>(clip->getChildAt(0)) : nullptr;
    if (!image)
        return;
    auto mask = make<TextureMask>(image->texture());
    mask->setX(image->x());
    mask->setY(image->y());
    clip->addChild(mask);
    clip->removeChild(image);
}

Text RaraPakUtils::joinPaths(Text pakName, Text externalPakName)
{
    if (externalPakName.isNull())
        return nullptr;
    // From "a/main", the path "./icons" leads to "a/icons": the part up to the last slash is kept
    // and "./" is cut off. Other names are looked up among the registered ones.
    if (!externalPakName.startsWith("./"))
        return EmbeddedRaraPakDefinition::registeredName(pakName, externalPakName);
    // Adds the folder of the package, if it has one.
    return pakName.substring(0, pakName.lastIndexOf("/") + 1) + externalPakName.substring(2);
}
