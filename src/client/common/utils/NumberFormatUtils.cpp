/*
 * Turns numbers into text with three shared formatters, each made on first use. Their decimals
 * stay as the last caller left them, so the methods here set them right before formatting. For
 * text fields, updateFormattedNumber() finds the surrounding clip, whose labels and properties can
 * scale the value and choose between the full and the short form.
 */
#include "common/utils/NumberFormatUtils.h"

#include "common/utils/ClipUtils.h"
#include "starpak/ui/ITextField.h"
#include "starpak/ui/RaraClip.h"

// `trailingZeros` only has an effect on the call that makes the formatter.
static Ref<NumberFormatter> madeOnce(Ref<NumberFormatter>& formatter, bool trailingZeros = false)
{
    if (!formatter) {
        formatter = make<NumberFormatter>(0);
        formatter->trailingZeros = trailingZeros;
    }
    return formatter;
}

Ref<NumberFormatter> NumberFormatUtils::defaultNumberFormatter() { return madeOnce(_whole); }
Ref<NumberFormatter> NumberFormatUtils::shortNumberFormatter() { return madeOnce(_short); }
Ref<NumberFormatter> NumberFormatUtils::pointPrecisionNumberFormatter() { return madeOnce(_fixed, true); }

Text NumberFormatUtils::shortenAndFormatNumber(
    double number, int fixedPrecision, double showThousandsInitialLowestNumber)
{
    if (!std::isfinite(number))
        return formatNumber(0);
    constexpr struct {
        double unit;
        const char* suffix;
    } sizes[] = {{1e9, "B"}, {1e6, "M"}, {1e3, "K"}};
    for (auto [unit, suffix] : sizes) {
        // Billions and millions need a whole part of at least 1, thousands one of at least 10 by
        // default. So 9,999 stays in full, while 12,345 becomes "12.345K".
        if (std::trunc(number / unit) < (unit == 1e3 ? showThousandsInitialLowestNumber : 1))
            continue;
        auto formatter = shortNumberFormatter();
        formatter->decimals = fixedPrecision >= 0 ? fixedPrecision : getPrecision(number / unit);
        return formatter->format(number / unit) + suffix;
    }
    return formatNumber(std::trunc(number));
}

int NumberFormatUtils::getPrecision(double number)
{
    int decimals = 0;
    // Counts the shifts until the number is whole: 1.25 becomes 12.5, then 125, which gives 2. The
    // limit of 3 also ends the loop for fractions that never become whole, such as a third.
    for (; number != std::trunc(number) && decimals < 3; ++decimals)
        number *= 10;
    return decimals;
}

Text NumberFormatUtils::formatNumberWithPointPrecision(double number, int precision, bool withRounding)
{
    auto formatter = pointPrecisionNumberFormatter();
    formatter->decimals = precision;
    return formatter->format(withRounding ? roundNumberByPrecision(number, precision) : number);
}

double NumberFormatUtils::roundNumberByPrecision(double number, int precision)
{
    double unit = std::pow(10, precision);
    // Cuts towards zero: 2.567 with a precision of 1 becomes 25.67, then 25, then 2.5.
    return std::trunc(number * unit) / unit;
}

Text NumberFormatUtils::formatPrice(double price, Text currency, bool alwaysShowDecimal)
{
    bool isWhole = price == std::trunc(price);
    // Only a whole price can lose its decimals: without alwaysShowDecimal, 5 gives "$5", but 4.99
    // stays "$4.99".
    return currency + formatNumberWithPointPrecision(price, alwaysShowDecimal || !isWhole ? 2 : 0);
}

// ---- Formats that the art defines ----

Text NumberFormatUtils::formatNumberByType(int targetScore, Text numberFormat)
{
    return numberFormat == "KMB" ? shortenAndFormatNumber(targetScore) : formatNumber(targetScore);
}

// Returns the format that the clip defines, by a label such as "@KMB=2" or by a property. `ofWhom` is a child's name,
// or empty for all children. Returns null if the clip defines none.
static Text typeSaidOf(const Ref<RaraClip>& clip, const Text& ofWhom)
{
    if (ClipUtils::hasLabelStartWith(clip, "@KMB" + ofWhom)) {
        // A label without a number gives -1, which leads to plain "KMB".
        int decimals = ClipUtils::readLabelPropertyInt(clip, "@KMB" + ofWhom, -1);
        return decimals < 0 ? Text("KMB") : Text("KMB") + decimals;
    }
    return clip->getClientProperty("numberFormatType" + ofWhom).to<Text>();
}

Text NumberFormatUtils::formatByProperty(double value, Ref<RaraClip> raraClip, Text childName)
{
    // Multiplies before adding: 50 with a multiplier of 2 and an addition of 10 shows 110.
    value = value * ClipUtils::readLabelPropertyNumber(raraClip, "@ValueMultipier", 1)
        + ClipUtils::readLabelPropertyNumber(raraClip, "@ValueAdd", 0);

    // A format for this child takes precedence over the one for the whole clip.
    Text type = childName ? typeSaidOf(raraClip, "_" + childName) : nullptr;
    if (type.isNull())
        type = typeSaidOf(raraClip, "");
    if (type.isNull() || type == "None")
        return formatNumber(value);
    // The digits after "KMB" are the decimals. Without them, -1 lets shortenAndFormatNumber()
    // choose.
    return shortenAndFormatNumber(value, type.length() <= 3 ? -1 : toInt32(leadingInteger(type.substring(3).view())));
}

Text NumberFormatUtils::formatNumberByTextField(Ref<ITextField> textField, double value)
{
    if (textField->text() == "_KMB")
        return shortenAndFormatNumber(value);
    auto clip = ClipUtils::clipAround(textField);
    return clip ? formatByProperty(value, clip, textField->name()) : formatNumber(value);
}

void NumberFormatUtils::updateFormattedNumber(Ref<ITextField> textField, double value, Text templateStringForValue)
{
    if (!textField)
        return;
    Text number = formatNumberByTextField(textField, value);
    textField->setText(templateStringForValue.isNull() ? number : templateStringForValue.replaceAll("{}", number));
}
