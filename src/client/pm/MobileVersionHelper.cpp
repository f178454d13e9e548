/*
 * Packs three version parts into one number, which orders versions correctly while minor and
 * revision stay below 1000.
 */
#include "pm/MobileVersionHelper.h"

double MobileVersionHelper::versionToNumberVersion(Text version, bool withRevision)
{
    std::string_view rest = version.orEmpty();
    auto takePart = [&] {
        auto part = rest.substr(0, rest.find('.'));
        // The last part has no dot after it, so min() keeps the removal within the string.
        rest.remove_prefix(std::min(part.size() + 1, rest.size()));
        return double(toInt32(wholeNumber(part)));
    };
    double major = takePart();
    double minor = takePart();
    return major * 1000000 + minor * 1000 + (withRevision ? toInt32(wholeNumber(rest)) : 0);
}

bool MobileVersionHelper::isVersionGreater(Text firstVersion, Text secondVersion)
{
    return versionToNumberVersion(firstVersion) > versionToNumberVersion(secondVersion);
}
