/*
 * Answers questions about one spin from two sources: the grid of symbol names and the list of
 * features. `resultReels` has no default, so fromJSONObject or another caller must set it before
 * the grid functions run. The grid holds only names, and getSymbolId resolves them through the
 * registry in SymbolId, so the symbols must be registered by then. Feature lookups scan
 * `spinResultFeatures` in list order through firstOf, while most payout functions start from
 * payoutsAsSent. Only the sorted payouts are cached, and appendPayout drops that cache.
 */
#include "data/slot/SpinResult.h"

#include "common/utils/AspectHooks.h"
#include "common/utils/HashSet.h"
#include "data/slot/SpinResultFeatures.h"
#include "data/slot/SymbolId.h"
#include "data/slot/WinScale.h"

// Returns the first feature of this class that passes the test.
template <class T, class Test> static Ref<T> firstOf(const Ref<SpinResult::Features>& features, Test test)
{
    // An entry of another class gives null in `found`, so the test only runs on real objects of
    // class T.
    for (auto& feature : features->items())
        if (auto found = as<T>(feature); found && test(*found))
            return found;
    return nullptr;
}

Ref<OrvixRPCObject> SpinResult::fromJSONObject(Ref<JSONObject> jsonObject)
{
    // `resultReels` isn't marked RECEIVED, so it is parsed by hand here, and the base class reads
    // the marked fields afterwards. A result without the key is rejected before any member
    // changes.
    static const Text key = "resultReels";
    auto reels = jsonObject->getArray(key);
    if (!reels)
        throw Error("The spin result contains no resultReels");
    resultReels = JSONUtils::parseVectorOfStringVectors(reels);
    return BaseOrvixRPCObject::fromJSONObject(jsonObject);
}

// ---- The grid ----

Ref<SymbolId> SpinResult::getSymbolId(int reel, int line) { return SymbolId::getByName(getSymbolAt(reel, line)); }

Ref<SymbolId> SpinResult::getSymbolIdAtLocation(Ref<SymbolLocation> location)
{
    return getSymbolId(location->reel, location->line);
}

Ref<List<Ref<SymbolId>>> SpinResult::getReelSymbols(int reel)
{
    auto symbols = make<List<Ref<SymbolId>>>();
    // getLineCount measures the first reel, so the requested reel must have at least as many
    // lines. scanResult uses each reel's own length instead.
    for (int line = 0; line < getLineCount(); ++line)
        symbols->push(getSymbolId(reel, line));
    return symbols;
}

Ref<List<Ref<List<Text>>>> SpinResult::toStringVector() const
{
    auto copy = make<List<Ref<List<Text>>>>();
    // Each inner list is copied too. Copying only the outer list would let a caller's change reach
    // `resultReels`.
    for (auto reel : resultReels)
        copy->push(reel->copy());
    return copy;
}

void SpinResult::setSymbolAt(int reel, int line, Ref<SymbolId> symbolId)
{
    (*(*resultReels)[reel])[line] = symbolId->symbolName;
}

bool SpinResult::containsSymbolId(Text symbolName) const
{
    return std::ranges::any_of(resultReels->items(), [&](auto& reel) { return reel->contains(symbolName); });
}

Ref<SymbolLocation> SpinResult::getSymbolLocationsOnReel(int reel, Ref<SymbolId> symbolId) const
{
    int line = (*resultReels)[reel]->indexOf(symbolId->symbolName);
    return line < 0 ? nullptr : make<SymbolLocation>(reel, line);
}

bool SpinResult::hasOnlyOneSymbol() const
{
    // Every cell is compared with the first line of the first reel, so the grid needs at least
    // that one cell.
    Text first = getSymbolAt(0, 0);
    for (auto reel : resultReels)
        for (auto name : reel)
            if (name != first)
                return false;
    return true;
}

void SpinResult::scanResult(Function<void(Ref<SymbolId>, int, int)> visit)
{
    for (int reel = 0; reel < getReelCount(); ++reel)
        for (int line = 0; line < (*resultReels)[reel]->size(); ++line)
            visit(getSymbolId(reel, line), reel, line);
}

// ---- The features ----

Ref<SpinResultFeature> SpinResult::getSpinResultFeature(Ref<Class> featureClass) const
{
    // The test uses the class and not getType, so it can also tell apart features that share the
    // type General, such as bonus games and extra multipliers.
    return firstOf<SpinResultFeature>(
        spinResultFeatures, [&](auto& feature) { return feature.classOf().isA(*featureClass); });
}

bool SpinResult::hasResultSpinFeature(Ref<Class> featureClass) const
{
    return bool(getSpinResultFeature(featureClass));
}

Ref<SpinResultFeature> SpinResult::getSpinResultFeatureByType(Ref<SpinResultFeatureType> type) const
{
    // Classes that don't override getType report General, so a search for General can return
    // features of quite different classes.
    return firstOf<SpinResultFeature>(spinResultFeatures, [&](auto& feature) { return feature.getType() == type; });
}

Ref<SpinResult::Features> SpinResult::getSpinResultFeaturesByType(Ref<SpinResultFeatureType> type) const
{
    // Works on a copy, because erasing from `spinResultFeatures` itself would remove the features
    // from the result.
    auto found = spinResultFeatures->copy();
    std::erase_if(found->items(), [&](auto& feature) { return !feature || feature->getType() != type; });
    return found->isEmpty() ? nullptr : found;
}

Ref<GenericSpinResultFeature> SpinResult::getGenericSpinResultFeature(Text name)
{
    // A hook can supply the feature instead. Its answer is returned at once, and the list isn't
    // searched.
    if (auto replaced =
            notifyAspect<"SpinResult.getGenericSpinResultFeature", Ref<GenericSpinResultFeature>>(this, name))
        return *replaced;
    return firstOf<GenericSpinResultFeature>(spinResultFeatures, [&](auto& feature) { return feature.name == name; });
}

Ref<GenericSpinResultFeature> SpinResult::getGenericSpinResultFeatureStartsWith(Text prefix)
{
    if (auto replaced = notifyAspect<"SpinResult.getGenericSpinResultFeatureStartsWith", Ref<GenericSpinResultFeature>>(
            this, prefix))
        return *replaced;
    // A feature without a name counts as having an empty one, so it matches only an empty prefix.
    return firstOf<GenericSpinResultFeature>(
        spinResultFeatures, [&](auto& feature) { return feature.name.orEmpty().starts_with(prefix.view()); });
}

// ---- The payouts ----

Ref<SpinResult::Payouts> SpinResult::payoutsAsSent() const
{
    auto payouts = make<Payouts>();
    for (auto& feature : spinResultFeatures->items())
        if (auto payout = as<PayoutSpinResultFeature>(feature))
            payouts->push(payout);
    return payouts;
}

Ref<SpinResult::Payouts> SpinResult::getPayoutSpinResultFeatures()
{
    // Sorts on the first call and reuses the order later. With wins of 5, 20 and 10, the list
    // becomes 20, 10, 5. Callers get a copy, so they can change their list without disturbing the
    // cached one.
    if (!_sortedPayouts) {
        _sortedPayouts = payoutsAsSent();
        _sortedPayouts->sort(higherFirstCompare);
    }
    return _sortedPayouts->copy();
}

void SpinResult::appendPayout(Ref<PayoutSpinResultFeature> payout)
{
    spinResultFeatures->push(payout);
    // Without this, a list sorted earlier would still be returned and the new payout would be
    // missing from it.
    _sortedPayouts = nullptr;
}

bool SpinResult::hasPayoutSpinResultFeatures() const
{
    return bool(getSpinResultFeatureByType(SpinResultFeatureType::Payout));
}

Ref<HashSet> SpinResult::getPayoutSymbols() const
{
    auto names = make<HashSet>();
    for (auto payout : payoutsAsSent())
        names->add(payout->payingSymbol);
    return names;
}

Ref<SymbolLocations> SpinResult::getPayoutWinningSymbols() const
{
    auto cells = make<SymbolLocations>();
    for (auto payout : payoutsAsSent())
        for (auto cell : payout->symbolLocations)
            if (!cell->isAmong(cells))
                cells->push(cell);
    return cells;
}

Ref<SpinResult::Payouts> SpinResult::getSpinResultFeaturesBySymbol(Ref<SymbolId> symbolId) const
{
    auto found = make<Payouts>();
    // getPayingSymbol looks the name up and throws if it is unknown, so one such payout fails the
    // whole call. Without a match the list is empty, not null as in getSpinResultFeaturesByType.
    for (auto payout : payoutsAsSent())
        if (payout->getPayingSymbol()->equals(symbolId))
            found->push(payout);
    return found;
}

bool SpinResult::containsFullReelWin() const
{
    // All reels must be covered by the same payout. On five reels, one win on reels 0 to 2 and
    // another on reels 3 and 4 don't count together.
    return bool(firstOf<PayoutSpinResultFeature>(spinResultFeatures, [this](auto& payout) {
        for (int reel = 0; reel < getReelCount(); ++reel)
            if (!payout.getSymbolLocationAtReel(reel))
                return false;
        return true;
    }));
}

double SpinResult::higherFirstCompare(Ref<PayoutSpinResultFeature> x, Ref<PayoutSpinResultFeature> y)
{
    // A positive result puts y first: for wins of 5 and 20 it is 20 - 5 = 15.
    return PayoutSpinResultFeature::compareDesc(x, y);
}

// ---- The win ----

bool SpinResult::hasAnyWin() const
{
    // Looks at the features and not at `winAmount`, so a spin that only grants free spins is a win
    // here although hasPayout returns false.
    return feature<PayoutSpinResultFeature>() || feature<BonusGameSpinResultFeature>()
        || feature<FreeSpinsSpinResultFeature>() || feature<FreeSpinsExtraSpinsSpinResultFeature>()
        || feature<FreeSpinsExtraMultiplierSpinResultFeature>();
}

Ref<WinScale> SpinResult::getWinScale() const { return WinScale::compute(winAmount, totalBet); }

Ref<WinScale> SpinResult::getWinScaleWithAmountSubtraction(double amount) const
{
    // Rates the rest of the win against the full bet: a win of 50 less 20 at a bet of 10 is rated
    // as 30 to 10. `winAmount` stays as it is.
    return WinScale::compute(winAmount - amount, totalBet);
}

void SpinResult::putLocalProperty(Text key, Value value)
{
    // The record is created by the first write. Until then getLocalProperty answers null for every
    // key.
    if (!_localProperties)
        _localProperties = make<Record>();
    _localProperties->set(key, value);
}

Value SpinResult::getLocalProperty(Text key) const
{
    return _localProperties ? _localProperties->get(key, nullptr) : Value(nullptr);
}
