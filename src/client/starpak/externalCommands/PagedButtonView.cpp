/*
 * Turns a clip into a pager whose state is stored in client properties: the view has the page
 * index, pages, holders and buttons, and each button's clip has its direction and its view. After
 * init() has checked the parts and stored them, update() shows the first page. A click stores the
 * new index, puts the old and new pages into the two holders and plays the animation. When that
 * ends, onReplaced() calls update() again, which tidies the holders and enables the buttons.
 */
#include "starpak/externalCommands/PagedButtonView.h"

#include "HostGame.h"
#include "common/gui/GuiUtils.h"
#include "common/gui/SmartButton.h"
#include "common/utils/ClipUtils.h"
#include "starpak/externalCommands/ViewInitRequestCommand.h"

static constexpr int kMostPages = 1000;

using Pages = List<Ref<RaraClip>>;

// Reads back a part that init() has stored. It must not be used on a view for which init() stopped
// early, because the properties are missing there.
template <class T> static Ref<T> part(const Ref<RaraClip>& view, const char* key)
{
    return view->getClientProperty(key).to<Ref<T>>();
}

// Collects the pages by counting up from 0 until a number is missing. With the children "0", "1"
// and "3", the result has two pages, and "3" is never found. The number of pages found so far is
// also the next name to look for.
static Ref<Pages> findPages(const Ref<RaraClip>& view)
{
    Text prefix = view->getClientProperty("pagePrefix", "").toText().trim();
    auto pages = make<Pages>();
    while (pages->size() < kMostPages) {
        auto page = view->fishRaraClip(prefix + pages->size());
        if (!page)
            break;
        // The page will be moved into a holder, so its position in the original layout must not
        // shift it there.
        GuiUtils::setLocationXY(page, 0, 0);
        pages->push(page);
    }
    return pages;
}

void PagedButtonView::register_()
{
    ViewInitRequestCommand::register_("PagedButtonView", &PagedButtonView::initByRaraClip);
}

void PagedButtonView::initByRaraClip(Ref<RaraClip> view) { make<PagedButtonView>()->init(view); }

void PagedButtonView::init(Ref<RaraClip> view)
{
    view->stop();
    auto previous = view->fishSmartButton("previousButton"), next = view->fishSmartButton("nextButton");
    auto replacing = view->fishRaraClip("replacingHolder"), replaced = view->fishRaraClip("replacedHolder");
    auto pages = findPages(view);
    // All parts are checked before anything is connected or stored. If one is missing, the view
    // stays stopped and its buttons get no listener.
    if (!previous || !next || !replacing || !replaced || pages->isEmpty()) {
        HostGame::the().showProblem("The PagedButtonView " + view->getFullyQualifiedName()
            + " needs previousButton, nextButton, replacingHolder, replacedHolder and a first page");
        return;
    }
    for (auto& [button, direction] : {std::pair(previous, -1), std::pair(next, 1)}) {
        button->raraClip()->putClientProperty("_direction", direction);
        button->raraClip()->putClientProperty("_view", view);
        button->clickedWithButton()->add(this, &PagedButtonView::onClicked);
    }
    view->putClientProperty("_currentPage", 0);
    view->putClientProperty("_prevButton", previous);
    view->putClientProperty("_nextButton", next);
    view->putClientProperty("_replacingHolder", replacing);
    view->putClientProperty("_replacedHolder", replaced);
    view->putClientProperty("_pages", pages);
    view->gotoAndStop("#Replaced");
    update(view);
}

void PagedButtonView::onClicked(Ref<SmartButton> button)
{
    // The direction is added to the index: from page 1, the next button (1) leads to page 2 and
    // the previous button (-1) to page 0. There is no range check here. It relies on update(),
    // which enables a button only if there is a page on its side.
    int direction = button->raraClip()->getClientProperty("_direction").toInt();
    auto view = part<RaraClip>(button->raraClip(), "_view");
    auto pages = part<Pages>(view, "_pages");
    int current = view->getClientProperty("_currentPage").toInt();
    Ref<RaraClip> old = pages[current], next = pages[current + direction];
    view->putClientProperty("_currentPage", current + direction);

    // update() has hidden every page except the current one, so the new page must be made visible
    // for the animation.
    old->setVisible(true);
    next->setVisible(true);
    GuiUtils::removeAllAndSet(part<RaraClip>(view, "_replacingHolder"), next);
    GuiUtils::removeAllAndSet(part<RaraClip>(view, "_replacedHolder"), old);
    // Both buttons stay disabled until onReplaced(), because _replacingView has room for one
    // running change.
    part<SmartButton>(view, "_prevButton")->setEnabled(false);
    part<SmartButton>(view, "_nextButton")->setEnabled(false);
    _replacingView = view;
    ClipUtils::gotoAndPlay(
        view, direction == 1 ? "#ReplaceNext" : "#ReplacePrevious", {this, &PagedButtonView::onReplaced});
}

// The callback of the animation has no argument, so the view comes from the field, which is
// cleared at the same time.
void PagedButtonView::onReplaced() { update(std::exchange(_replacingView, nullptr)); }

void PagedButtonView::update(Ref<RaraClip> view)
{
    auto pages = part<Pages>(view, "_pages");
    int current = view->getClientProperty("_currentPage").toInt();
    Ref<RaraClip> page = pages[current];
    GuiUtils::removeAllAndSet(part<RaraClip>(view, "_replacingHolder"), page);
    GuiUtils::removeAll(part<RaraClip>(view, "_replacedHolder"));
    // Pages that were never in a holder are still at their original place in the view, and would
    // be seen there if they weren't hidden.
    for (auto other : pages)
        other->setVisible(other == page);
    if (auto highlight = page->fishRaraClip("pageActivationHighlight"))
        highlight->gotoAndPlayIfExists("#PageActivated");
    // With three pages, index 0 disables the previous button and index 2 the next one. A single
    // page disables both.
    part<SmartButton>(view, "_prevButton")->setEnabled(current > 0);
    part<SmartButton>(view, "_nextButton")->setEnabled(current < pages->size() - 1);
}
