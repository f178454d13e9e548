/*
 * Turns clips whose children carry agreed names into scroll panes and swipeable page lists. Both
 * commands first mark the clip through installed(), so a second run leaves the finished component
 * alone. They then take the visible area from the clip and build the component from its children.
 * The pane is kept in a client property, while the list becomes a child of the clip.
 */
#include "starpak/externalCommands/ComponentCommands.h"

#include "Platform.h"
#include "common/gui/GuiUtils.h"
#include "common/gui/SmartButton.h"
#include "common/gui/nivoslider/NivoSlider2.h"
#include "common/gui/scrollpane/ScrollBar.h"
#include "common/gui/scrollpane/ScrollPane.h"
#include "common/gui/swipelist/SwipableList.h"

// Returns the visible area and removes the part of the clip that marks it.
static Rectangle takeViewPort(const Ref<RaraClip>& clip)
{
    // The child must exist, since the result is used unchecked. Only its size counts: its position
    // is dropped, and the area starts at 0, 0.
    auto viewPort = clip->fishRaraClip("viewPort");
    Rectangle area{0, 0, viewPort->width(), viewPort->height()};
    viewPort->removeFromParent();
    return area;
}

void ScrollPaneCommand::invokeImpl(Ref<RaraClip> clip)
{
    if (installed(clip, "ScrollPaneCommand"))
        return;
    clip->stop();
    auto axis = ScrollAxis::from(Axis::nameFor(clip));
    Rectangle viewPort = takeViewPort(clip);
    auto pane = make<ScrollPane>(clip->fishRaraClip("content"), viewPort, axis, true, clip);
    clip->putClientProperty(PANE, pane);
    auto scrollBar = clip->getRaraClip("scrollBar");
    if (!scrollBar)
        return;
    bool hasMouse = Platform::current->isCanvasOrWindows();
    scrollBar->setVisible(hasMouse);
    if (!hasMouse)
        return;
    auto bar = make<ScrollBar>(scrollBar, axis);
    bar->setScrollPane(pane);
    bar->init();
    pane->setDisableMouseMovement(true);
}

SimpleSwipablePanel::SimpleSwipablePanel(Ref<RaraClip> clip) : _clip(std::move(clip)) {}

Ref<Container> SimpleSwipablePanel::component() { return _clip; }

static Ref<ListBase> pagesOf(const Ref<RaraClip>& clip)
{
    auto pages = make<List<Ref<SwipablePanel>>>();
    // The numbers must have no gaps. With "panel_0", "panel_1" and "panel_3", the search stops at
    // 2 and the list gets two pages.
    for (int i = 0; i < 500; ++i) {
        auto page = clip->fishRaraClip(Text("panel_") + i);
        if (!page)
            break;
        pages->push(make<SimpleSwipablePanel>(page));
    }
    return pages;
}

static void swipeBy(SwipableList& list, int direction)
{
    int index = list.listPosition() + direction;
    // At either end the button does nothing. With three pages, going back from 0 gives -1 and
    // going on from 2 gives 3, and both are ignored.
    if (index >= 0 && index < list.panelCount())
        list.swipeToPanelIndex(index);
}

void SwipableListCommand::invokeImpl(Ref<RaraClip> clip)
{
    if (installed(clip, "SwipableListCommand"))
        return;
    Rectangle viewPort = takeViewPort(clip);
    auto pages = pagesOf(clip);
    auto list = make<SwipableList>(SwipeAxis::from(Axis::nameFor(clip)));
    list->configPanels(pages);
    // Centres the area on the origin: 300 by 200 becomes -150, -100, 300, 200.
    list->setViewport({-viewPort.width / 2, -viewPort.height / 2, viewPort.width, viewPort.height});
    list->setSpaceBetweenPanels(clip->getClientProperty("space_between_panels", 0).toInt());
    list->setLeftRightPanelsDisplayBuffer(clip->getClientProperty("display_buffer", 1).toInt());
    list->setViewPortTouchInterceptorEnabled(
        clip->getClientProperty("view_port_touch_interceptor_enabled", true).toBoolean());

    // The list must be behind its buttons.
    int place = clip->numChildren();
    // Starting from the top, each control lowers the place to its own index. With controls at 4
    // and 2, the list is inserted at 2 and pushes both above it.
    auto keepAbove = [&](const Ref<RaraClip>& control) {
        place = std::min(place, GuiUtils::getIndexInParent(control));
    };
    for (auto [name, direction] : {std::pair{"previous_button", -1}, {"next_button", 1}}) {
        auto button = clip->fishSmartButton(name);
        if (!button)
            continue;
        button->clicked()->add(list, [list, direction = direction] { swipeBy(*list, direction); });
        keepAbove(button->raraClip());
    }
    if (auto dots = clip->fishRaraClip("nivoSlider")) {
        NivoSlider2::createOnSwipableList(dots, list);
        keepAbove(dots);
    }
    clip->addChildAt(list, place);
}
