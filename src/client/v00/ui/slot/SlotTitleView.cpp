/*
 * Looks up the two title clips in the main clip and switches them together; once removeTitles has
 * set its flag, later requests to show them leave them hidden.
 */
#include "v00/ui/slot/SlotTitleView.h"

#include "starpak/ui/RaraClip.h"

void SlotTitleView::processClip(Ref<RaraClip> mainClip)
{
    _mainGame = mainClip->fishRaraClip("_slotTitleMainGame");
    _freeSpins = mainClip->fishRaraClip("_slotTitleFreeSpins");
}

void SlotTitleView::setVisibility(bool visible)
{
    for (auto& title : {_mainGame, _freeSpins})
        if (title)
            title->setVisible(visible && !neverShowTitles);
}

void SlotTitleView::removeTitles()
{
    neverShowTitles = true;
    setVisibility(false);
}

void SlotTitleView::destroy() { _mainGame = _freeSpins = nullptr; }
