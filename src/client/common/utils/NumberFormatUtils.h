#pragma once

#include "platform/data/Locale.h"

class ITextField;
class RaraClip;

// How players read amounts, in the signs of their own country: 1,234,567 in full, 1.235M in short.
class NumberFormatUtils : public Object {
    CLASS()
public:
    // Whole numbers; the short form; a fixed number of decimals. Whoever uses the latter two sets the decimals.
    PROPERTY static Ref<NumberFormatter> defaultNumberFormatter();
    PROPERTY static Ref<NumberFormatter> shortNumberFormatter();
    PROPERTY static Ref<NumberFormatter> pointPrecisionNumberFormatter();

    static Text formatNumber(double number) { return defaultNumberFormatter()->format(number); }
    // With "B", "M" or "K", and as many decimals as it needs, at most 3. Fewer thousands than the given number,
    // and all below 0, are written in full.
    static Text shortenAndFormatNumber(
        double number, int fixedPrecision = -1, double showThousandsInitialLowestNumber = 10);
    static int getPrecision(double number);

    static Text formatNumberWithPointPrecision(double number, int precision, bool withRounding = false);
    // Cut, not rounded.
    static double roundNumberByPrecision(double number, int precision);
    // "$4.99"
    static Text formatPrice(double price, Text currency, bool alwaysShowDecimal = true);
    // 1.25 as "125", and as the "25" that come on top.
    static Text formatFactorToPercent(double factor) { return formatNumber(factor * 100); }
    static Text formatFactorToPercentAddition(double factor) { return formatNumber(factor * 100 - 100); }

    // ---- As the art wants it: "None" is the full form, "KMB" the short one, "KMB2" that with two decimals ----
    static Text formatNumberByType(int targetScore, Text numberFormat);
    static Text formatByProperty(double value, Ref<RaraClip> raraClip, Text childName = nullptr);
    static Text formatNumberByTextField(Ref<ITextField> textField, double value);
    // The number takes the place of every "{}" in the template.
    static void updateFormattedNumber(Ref<ITextField> textField, double value, Text templateStringForValue = nullptr);

private:
    static inline Ref<NumberFormatter> _whole, _short, _fixed;
};
