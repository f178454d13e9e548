#include "starpak/definition/text/GpuFonts.h"

// The registered name for each font name and alias. The second map contains how far the letters are moved.
static std::unordered_map<Text, Text>& names()
{
    static auto& all = *new std::unordered_map<Text, Text>;
    return all;
}
static std::unordered_map<Text, double>& offsets()
{
    static auto& all = *new std::unordered_map<Text, double>;
    return all;
}

void GpuFonts::putFont(Text fontName, Ref<List<Text>> aliases, double magicOffset)
{
    names()[fontName] = fontName;
    if (aliases)
        for (Text alias : aliases)
            names()[alias] = fontName;
    offsets()[fontName] = magicOffset;
}

bool GpuFonts::isFontRegistered(Text fontName) { return names().contains(fontName); }

Text GpuFonts::getFontName(Text fontName)
{
    auto at = names().find(fontName);
    return at == names().end() ? fontName : at->second;
}

double GpuFonts::getMagicOffset(Text fontName)
{
    auto at = offsets().find(fontName);
    return at == offsets().end() ? 0 : at->second;
}
