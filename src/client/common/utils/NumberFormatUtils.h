#pragma once

#include "platform/data/Locale.h"

class ITextField;
class RaraClip;

// Formats numbers for players, with the separators of their country: 1,234,567 in full, 1.235M in short.
class NumberFormatUtils : public Object {
    CLASS()
public:
    // The formatter for whole numbers. There is one for the short form of numbers and one for a fixed number of
    // decimals, too; set their decimals before each use.
    PROPERTY static Ref<NumberFormatter> defaultNumberFormatter();
    PROPERTY static Ref<NumberFormatter> shortNumberFormatter();
    PROPERTY static Ref<NumberFormatter> pointPrecisionNumberFormatter();

    static Text formatNumber(double number) { return defaultNumberFormatter()->format(number); }
    // Returns the number in short form, such as "1.235M". If `fixedPrecision` isn't set, it has up to 3 decimals.
    // Negative numbers, and those with fewer thousands than `showThousandsInitialLowestNumber`, are written in full.
    static Text shortenAndFormatNumber(
        double number, int fixedPrecision = -1, double showThousandsInitialLowestNumber = 10);
    static int getPrecision(double number);

    static Text formatNumberWithPointPrecision(double number, int precision, bool withRounding = false);
    // Returns the number with at most this many decimals. The others are cut off, not rounded.
    static double roundNumberByPrecision(double number, int precision);
    // Returns a text such as "$4.99".
    static Text formatPrice(double price, Text currency, bool alwaysShowDecimal = true);
    // Writes a factor as a percentage, such as "125" for 1.25. formatFactorToPercentAddition() writes only the
    // increase, "25".
    static Text formatFactorToPercent(double factor) { return formatNumber(factor * 100); }
    static Text formatFactorToPercentAddition(double factor) { return formatNumber(factor * 100 - 100); }

    // ---- In the format that the art specifies: "None" is in full, "KMB" in short, "KMB2" has two decimals ----
    static Text formatNumberByType(int targetScore, Text numberFormat);
    static Text formatByProperty(double value, Ref<RaraClip> raraClip, Text childName = nullptr);
    static Text formatNumberByTextField(Ref<ITextField> textField, double value);
    // Shows the number in the text field. If there is a template, such as "{} coins", the field shows it with the
    // number in place of every "{}".
    static void updateFormattedNumber(Ref<ITextField> textField, double value, Text templateStringForValue = nullptr);

private:
    static inline Ref<NumberFormatter> _whole, _short, _fixed;
};
