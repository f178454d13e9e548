/*
 * Builds a page of bet-line pictures in the constructors alone: the page gives each "line" clip
 * its bet line, and the picture switches the cells on. The picture objects needn't be kept, since
 * the clips hold the result.
 */
#include "v00/ui/slot/paytable/PayTablePaylinesPageView.h"

#include "common/gui/ContainerUtils.h"
#include "common/utils/ClipUtils.h"
#include "data/slot/BetLine.h"
#include "starpak/definition/RaraPak.h"
#include "starpak/ui/RaraClip.h"
#include "v00/ui/slot/paytable/PayTableView.h"

PayTablePaylinesPageView::PayTablePaylinesPageView(
    Ref<List<Ref<BetLine>>> betLines, int linesOffset, Ref<RaraPak> library, Text linkage)
{
    // Leaves linesCount at 0, which tells PayTableView to stop adding pages.
    if (!library->containsLinkageItem(linkage))
        return;
    _component = library->createRaraClipInstance(linkage);
    for (auto clip : _component->fishClipsByIndex("line")) {
        // With an offset of 20, the third place gets index 22 and shows number 23.
        int index = linesOffset + _linesCount++;
        if (index < betLines->size())
            make<PayTablePaylineView>(clip, (*betLines)[index], index + 1);
        else
            clip->setVisible(false);
    }
}

PayTablePaylineView::PayTablePaylineView(Ref<RaraClip> clip, Ref<BetLine> betLine, int number)
{
    ContainerUtils::updateSmartTextField(clip, "lineNumberLabel", Text::of(number));
    for (auto cell : clip->fishRaraClips("cell_*"))
        cell->gotoAndStop("#Off");
    for (auto at : betLine->getSymbolLocations())
        ClipUtils::fishAndStop(clip, Text("cell_") + at->reel + "_" + at->line, "#On");
}
