#include "common/gui/scrollpane/ScrollPaneLayout.h"

#include "common/gui/StageHelper.h"
#include "common/gui/scrollpane/ScrollPane.h"
#include "starpak/externalCommands/ComponentCommands.h"
#include "starpak/ui/RaraClip.h"

void ScrollPaneLayout::layoutIn(Ref<Container> container)
{
    // Start with the inner containers, because their lengths affect the outer ones.
    for (int i = 0; i < container->numChildren(); ++i)
        if (auto child = as<Container>(container->getChildAt(i)))
            layoutIn(child);
    if (auto clip = as<RaraClip>(container); clip && clip->containsClientProperty("layout_gap"))
        lineUp(clip);
}

void ScrollPaneLayout::lineUp(Ref<RaraClip> clip)
{
    auto pane = clip->getClientProperty(ScrollPaneCommand::PANE).as<ScrollPane>();
    if (!pane)
        return;
    auto axis = pane->scrollAxis();
    auto content = pane->content();
    double gap = clip->getClientProperty("layout_gap").toNumber(), next = 0;
    for (int i = 0; i < content->numChildren(); ++i) {
        auto entry = content->getChildAt(i);
        if (!entry->visible() || !is<RaraClip>(entry) || entry->name() == "contentSize")
            continue;
        Rectangle area = entry->getBounds(content);
        axis->move(entry, axis->positionOf(entry) + next - axis->of({area.x, area.y}));
        next += axis->lengthOf(area) + gap;
    }
    double length = std::max(next - gap, 0.);
    // The pane measures its content when it first comes onto the stage, and includes hidden entries. So correct the
    // length afterwards.
    auto tell = [pane, length] {
        pane->setContentHeightOrWidth(length);
        pane->refresh();
    };
    StageHelper::onAddedToStage(clip, {pane, tell});
}
