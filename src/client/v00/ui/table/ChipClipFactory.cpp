/*
 * Splits an amount into chip values and stacks a clip for each in a holder, drawing on a pool that
 * clear() refills. setDenominations() has to come first for a split into several chips.
 */
#include "v00/ui/table/ChipClipFactory.h"

#include "common/gui/ContainerUtils.h"
#include "common/gui/GuiUtils.h"
#include "common/utils/NumberFormatUtils.h"
#include "starpak/ui/RaraClip.h"

static constexpr size_t kHighestPile = 7;
static constexpr double kChipThickness = 5;

void ChipClipFactory::setDenominations(Ref<List<double>> amounts)
{
    _denominations = amounts ? amounts->items() : std::vector<double>();
    // Written as a negation so that NaN is dropped too, which would upset the sort.
    std::erase_if(_denominations, [](double amount) { return !(amount > 0); });
    std::ranges::sort(_denominations);
}

void ChipClipFactory::dress(Ref<RaraClip> chip, double worth) const
{
    // With 1, 5 and 25, a worth of 7 gets rank 1. Below 1 the rank is -1, which is clamped to 0.
    int rank = int(std::ranges::upper_bound(_denominations, worth) - _denominations.begin()) - 1;
    chip->gotoAndStopFrame(std::clamp(rank, 0, chip->totalFrames() - 1));
    ContainerUtils::updateSmartTextField(chip, "label", NumberFormatUtils::shortenAndFormatNumber(worth, -1, 1));
}

std::vector<double> ChipClipFactory::chipsOf(double amount) const
{
    std::vector<double> chips;
    // Takes the highest value first: with 5 and 25, 33 gives 25, 5 and then a chip of 3 for the
    // rest.
    for (auto worth = _denominations.rbegin(); worth != _denominations.rend(); ++worth)
        for (; amount >= *worth && chips.size() < kHighestPile; amount -= *worth)
            chips.push_back(*worth);
    if (amount >= 1 && chips.size() < kHighestPile)
        chips.push_back(amount);
    return chips;
}

void ChipClipFactory::pileUp(Ref<Container> holder, double amount)
{
    clear(holder);
    for (double worth : chipsOf(amount)) {
        auto chip = _pool.empty() ? GuiUtils::createClip(_linkageName) : _pool.back();
        if (!_pool.empty())
            _pool.pop_back();
        dress(chip, worth);
        // The children so far set the height: 0, -5, -10.
        chip->setY(-kChipThickness * holder->numChildren());
        holder->addChild(chip);
    }
}

void ChipClipFactory::clear(Ref<Container> holder)
{
    while (holder->numChildren() > 0)
        if (auto chip = as<RaraClip>(holder->removeChildAt(0)); chip && int(_pool.size()) < _poolSize)
            _pool.push_back(chip);
}
