/*
 * Packs the three parts of a version into one number, with three decimal digits for each later
 * part.
 */
#include "common/utils/VersionNumberUtils.h"

int VersionNumberUtils::toNumeric(Text version)
{
    auto parts = version.isNull() ? std::vector<Text>() : version.split(".");
    bool isValid = parts.size() == 3;
    double numeric = 0;
    for (auto& part : parts) {
        auto digits = part.view().substr(0, part.view().find_first_not_of("0123456789"));
        isValid = isValid && !digits.empty();
        // "11.0.30" gives 11, 11000, 11000030. The order is right only while later parts stay
        // below 1000.
        numeric = numeric * 1000 + wholeNumber(digits);
    }
    if (!isValid)
        throw Error("Version must be in format x.y.z, for input: " + version);
    return toInt32(numeric);
}
