#include "starpak/utils/RaraPakUtils.h"

#include "platform/display/DisplayObject.h"

Text RaraPakUtils::toGpuBlendMode(int code)
{
    switch (code) {
    case 3: return "multiply";
    case 4: return "screen";
    case 8: return "add";
    case 12: return "erase";
    case 13:
        if (!BlendMode::isKnown("overlay"))
            BlendMode::add("overlay", "destinationColor", "destinationAlpha");
        return "overlay";
    default: return "auto";
    }
}

Text RaraPakUtils::joinPaths(Text pakName, Text externalPakName)
{
    if (externalPakName.isNull() || !externalPakName.startsWith("./"))
        return externalPakName;
    std::string_view folder = pakName.view();
    size_t slash = folder.rfind('/');
    folder = slash == std::string_view::npos ? "" : folder.substr(0, slash + 1);
    return Text(folder) + Text(externalPakName.view().substr(2));
}
