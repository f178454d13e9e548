/*
 * Writes the payouts of mixed symbols into their clips, at the bet that applies when init begins.
 * For each name, initPaytableSymbol finds the clips and the table entry, and setFactor writes one
 * label. The clip passes between the two in the field symbol, so setFactor must be called only
 * while that is set.
 */
#include "v00/ui/slot/paytable/PayTableViewMixedSymbolsHelper.h"

#include "common/gui/ContainerUtils.h"
#include "common/utils/AspectHooks.h"
#include "data/paytable/PayTable.h"
#include "platform/display/Container.h"
#include "platform/display/DisplayObject.h"
#include "pm/KeyedCollection.h"
#include "v00/ui/slot/SlotMachinePm.h"
#include "v00/ui/slot/paytable/PayTableView.h"

PayTableViewMixedSymbolsHelper::PayTableViewMixedSymbolsHelper(Ref<List<Text>> mixedSymbols, Ref<Container> popup)
{
    if (notifyAspect<"PayTableViewMixedSymbolsHelper.PayTableViewMixedSymbolsHelper">(this, mixedSymbols, popup))
        return;
    _slotPm = SlotMachinePm::instance;
    _mixedSymbols = mixedSymbols;
    symbols = PayTableView::entries();
    _popup = popup;
}

void PayTableViewMixedSymbolsHelper::init()
{
    // The names stay null if a hook replaced the constructor, and then there is nothing to do.
    if (notifyAspect<"PayTableViewMixedSymbolsHelper.init">(this) || !_mixedSymbols)
        return;
    currentTotalBet = PayTableView::totalBet();
    for (Text name : _mixedSymbols)
        initPaytableSymbol(name);
}

void PayTableViewMixedSymbolsHelper::initPaytableSymbol(Text name)
{
    if (notifyAspect<"PayTableViewMixedSymbolsHelper.initPaytableSymbol">(this, name))
        return;
    // Searches only for the beginning of the name, because a "." in it would be taken for a path.
    for (auto view : ContainerUtils::fishComponent(_popup, "symbol_m_*")) {
        symbol = as<Container>(view);
        // The pattern matches the clips of all mixed symbols, so the full name decides. The loop
        // goes on after a match, because several clips may show the same symbol.
        if (!symbol || view->name() != "symbol_m_" + name)
            continue;
        auto entry = getPaytableSymbolForName(name);
        if (!entry)
            return;
        // Labels for more than 6 appearances aren't written here.
        for (int appearances = 1; appearances <= 6; ++appearances)
            setFactor(PayTableView::payoutLabelName(appearances), entry->getPayFactorForAppearances(appearances));
    }
}

void PayTableViewMixedSymbolsHelper::setFactor(Text labelName, double factor)
{
    if (!notifyAspect<"PayTableViewMixedSymbolsHelper.setFactor">(this, labelName, factor))
        ContainerUtils::updateSmartTextField(symbol, labelName, PayTableView::payoutText(factor, currentTotalBet));
}

Ref<PayTableSymbol> PayTableViewMixedSymbolsHelper::getPaytableSymbolForName(Text name)
{
    if (auto replaced =
            notifyAspect<"PayTableViewMixedSymbolsHelper.getPaytableSymbolForName", Ref<PayTableSymbol>>(this, name))
        return *replaced;
    return firstWith(symbols, &PayTableSymbol::symbolName, name);
}
