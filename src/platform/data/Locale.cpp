#include "platform/data/Locale.h"

#include <charconv>
#include <clocale>
#include <langinfo.h>
#include <locale.h>

// Returns the locale from the settings of the device, or null if that isn't installed.
static locale_t deviceLocale()
{
    static locale_t locale = newlocale(LC_ALL_MASK, "", nullptr);
    return locale;
}

NumberSigns NumberSigns::of(const lconv& conventions)
{
    Text separator = conventions.thousands_sep, decimalMark = conventions.decimal_point;
    // Ignore the "C" locale, which nobody has chosen. It has a point and no groups.
    if (separator.isEmpty() && decimalMark == ".")
        return {};
    NumberSigns signs;
    signs.decimalMark = decimalMark;
    // Portugal's locale has no separator, but the game's amounts are too long to be read without one.
    signs.grouping = separator.isEmpty() ? "\u00a0" : separator;
    std::vector<int> groups;
    for (const char* size = conventions.grouping; *size > 0 && *size < CHAR_MAX; ++size)
        groups.push_back(*size);
    if (!groups.empty())
        signs.groups = groups;
    return signs;
}

static NumberSigns signsOf(locale_t locale)
{
    if (!locale)
        return {};
    locale_t before = uselocale(locale);
    NumberSigns signs = NumberSigns::of(*localeconv());
    uselocale(before);
    return signs;
}

const NumberSigns& NumberSigns::ofDevice()
{
    static const auto& signs = *new NumberSigns(signsOf(deviceLocale()));
    return signs;
}

int compareByLocale(const Text& a, const Text& b)
{
    auto sign = [](int order) { return order < 0 ? -1 : order > 0; };
    std::string first(a.orEmpty()), second(b.orEmpty());
    // The "C" locale sorts all capital letters before the small ones.
    static const bool hasOrder = deviceLocale() && strcoll_l("a", "B", deviceLocale()) < 0;
    if (hasOrder)
        return sign(strcoll_l(first.c_str(), second.c_str(), deviceLocale()));
    int order = Text(first).toLower().view().compare(Text(second).toLower().view());
    return sign(order ? order : first.compare(second));
}

// Returns the number with a fixed number of decimals, without separators for thousands.
static std::string rounded(double number, int decimals)
{
    double scale = std::pow(10, decimals);
    // Larger numbers have no fraction that could be rounded.
    if (number < 1e15 / scale)
        number = std::round(number * scale) / scale;
    char buffer[400];
    return {buffer, std::to_chars(buffer, buffer + sizeof buffer, number, std::chars_format::fixed, decimals).ptr};
}

static std::string grouped(std::string digits, const NumberSigns& signs)
{
    size_t at = digits.size();
    for (size_t group = 0; !signs.groups.empty(); ++group) {
        auto size = size_t(signs.groups[std::min(group, signs.groups.size() - 1)]);
        if (size == 0 || at <= size)
            break;
        at -= size;
        digits.insert(at, signs.grouping.view());
    }
    return digits;
}

Text NumberFormatter::format(double number) const
{
    if (!std::isfinite(number))
        return Text::of(number);
    std::string digits = rounded(std::abs(number), std::clamp(decimals, 0, 20));
    bool isZero = digits.find_first_not_of("0.") == std::string::npos;
    size_t point = std::min(digits.find('.'), digits.size());
    std::string whole = digits.substr(0, point);
    std::string fraction = point < digits.size() ? digits.substr(point + 1) : "";
    if (!trailingZeros)
        fraction.erase(fraction.find_last_not_of('0') + 1);
    if (whole == "0" && !leadingZero && !fraction.empty())
        whole = "";

    std::string result = number < 0 && !isZero ? signs.minus.str() : "";
    result += grouped(whole, signs);
    if (!fraction.empty())
        result += signs.decimalMark.str() + fraction;
    return result;
}
