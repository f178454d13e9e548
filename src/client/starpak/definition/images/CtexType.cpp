/*
 * Finds the constants of both enums by their stored codes, and those of CtexType also by suffix,
 * which convertUrl() puts into the path of a package.
 */
#include "starpak/definition/images/CtexType.h"

Ref<CtexType> CtexType::fromCode(int code)
{
    auto type = constantAt<CtexType>(code);
    if (!type && code != -1)
        throw Error(Text("Unknown CtexType by code: ") + code);
    return type;
}

Ref<CtexType> CtexType::fromSuffix(Text suffix)
{
    for (auto type : constantsOf<CtexType>())
        if (type->fileSuffix() == suffix)
            return type;
    return nullptr;
}

Text CtexType::convertUrl(Text url) const
{
    constexpr std::string_view extension = ".starpak";
    // This check also keeps the length below from going negative: "lobby.starpak" has 13
    // characters, and 13 - 8 leaves the 5 of "lobby".
    if (!url.endsWith(extension))
        return nullptr;
    return Text(url.view().substr(0, url.view().size() - extension.size())) + "_" + fileSuffix() + extension.data();
}

Ref<TextureAtlasImageFormat> TextureAtlasImageFormat::fromCode(int code)
{
    auto format = constantAt<TextureAtlasImageFormat>(code);
    if (!format)
        throw Error(Text("Unknown TextureAtlasImageFormat code - ") + code);
    return format;
}
