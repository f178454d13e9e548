/*
 * Looks once, when the room is fully initialized, for the numbered spin animations in the art, and
 * then hands out their indices in turn, unless a tester has fixed one of them.
 */
#include "v00/ui/roulette/RouletteSpinAnimationLinkages.h"

#include "common/utils/NumberUtils.h"
#include "starpak/RaraPakLibrary.h"
#include "ui/common/InputDialog.h"
#include "v00/ui/roulette/RouletteRoomSignals.h"

static constexpr int kMostSpinAnimations = 100;

void RouletteSpinAnimationLinkages::init()
{
    instance = this;
    _signals->roomFullyInitialized()->addOnce(this, &RouletteSpinAnimationLinkages::findAnimations);
}

void RouletteSpinAnimationLinkages::findAnimations()
{
    for (int index = 0; index < kMostSpinAnimations; ++index)
        if (RaraPakLibrary::hasLinkage(Text(ANIMATION_LINKAGE) + index))
            _indices.push_back(index);
}

int RouletteSpinAnimationLinkages::getNextLinkageIndex()
{
    // A fixed index that wasn't found in the art, such as the -1 for blank input, is ignored.
    if (std::ranges::count(_indices, _fixedIndex) > 0)
        return _fixedIndex;
    // Without any found animation the plain counter is returned. With _indices {0, 2, 5} and _next
    // at 4, the result is _indices[1], which is 2.
    return _indices.empty() ? int(_next++) : _indices[_next++ % _indices.size()];
}

void RouletteSpinAnimationLinkages::promptFixateHook()
{
    int last = _indices.empty() ? -1 : _indices.back();
    InputDialog::showDialog(Text("Specify fixed animation index (0-") + last + ", or blank to disable)",
        Text::of(_fixedIndex), {this, &RouletteSpinAnimationLinkages::fixate});
}

void RouletteSpinAnimationLinkages::fixate(Text index) { _fixedIndex = NumberUtils::parseInt(index.trim(), -1); }
