#include "pm/MobileVersionHelper.h"

double MobileVersionHelper::versionToNumberVersion(Text version, bool withRevision)
{
    auto parts = version.split(".");
    parts.resize(3, "0");
    return wholeNumber(parts[0].view()) * 1000000 + wholeNumber(parts[1].view()) * 1000
        + (withRevision ? wholeNumber(parts[2].view()) : 0);
}
