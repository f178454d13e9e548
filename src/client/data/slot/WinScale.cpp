/*
 * Sorts wins into sizes by comparing the ratio of win to total bet with a table of limits, indexed
 * by the order of the constants. The table is shared: initToDefault and setRatio change it for all
 * later calls of compute.
 */
#include "data/slot/WinScale.h"

#include "platform/log/Log.h"

static constinit Log logger(WinScale::record);

static constexpr const char* kPostfixes[] = {"none", "low", "medium", "medium_plus", "big", "mega", "super", "epic"};
static constexpr std::array<double, 8> kBuiltInRatios = {0, 2, 5, 10, 20, 50, 2147483646, 2147483647};
static constinit std::array<double, 8> ratios = kBuiltInRatios;

Ref<WinScale> WinScale::compute(double winAmount, double totalBet)
{
    double ratio = winAmount / totalBet;
    // 0 / 0 gives NaN, which would fail each comparison in the loop and end up as Epic.
    if (std::isnan(ratio) || ratio == None->ratio())
        return None;
    for (int order = Low->order(); order < Epic->order(); ++order)
        if (ratio < ratios[size_t(order)])
            return constantAt<WinScale>(order);
    return Epic;
}

void WinScale::initToDefault(Ref<WinScales> scales)
{
    if (!scales) {
        logger.error("The room has no win scales, so the default ones are used");
        ratios = kBuiltInRatios;
        return;
    }
    ratios = {0, scales->winScaleLow, scales->winScaleMedium, scales->winScaleMediumPlus, scales->winScaleBig,
        scales->winScaleMega, scales->winScaleSuper, scales->winScaleEpic};
}

Text WinScale::propertyPostfix() const { return kPostfixes[order()]; }
double WinScale::ratio() const { return ratios[size_t(order())]; }
void WinScale::setRatio(double ratio) { ratios[size_t(order())] = ratio; }

Ref<List<Ref<WinScale>>> WinScale::getAll() { return constantsOf<WinScale>(); }
