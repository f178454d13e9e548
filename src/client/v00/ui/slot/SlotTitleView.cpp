#include "v00/ui/slot/SlotTitleView.h"

#include "common/gui/ContainerUtils.h"
#include "starpak/ui/RaraClip.h"

void SlotTitleView::processClip(Ref<RaraClip> mainClip)
{
    _mainGame = ContainerUtils::fishClip(mainClip, "_slotTitleMainGame");
    _freeSpins = ContainerUtils::fishClip(mainClip, "_slotTitleFreeSpins");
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
