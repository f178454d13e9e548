/*
 * Keeps the list of CashBackViews in step with the offers in CashBackPm. processTopBar() starts
 * afresh with a view per active definition, and later updates refresh the existing views or create
 * the missing ones. Views can destroy themselves, so the list may hold dead ones until the next
 * lookup. A hook asked at the start of a method can take over its work.
 */
#include "ui/cashback/CashBackTopBarView.h"

#include "common/utils/AspectHooks.h"
#include "common/utils/DestroyUtils.h"
#include "common/utils/ListSearch.h"
#include "data/cashback/CashBackData.h"
#include "platform/log/Log.h"
#include "pm/CashBackPm.h"
#include "starpak/ui/RaraClip.h"
#include "ui/cashback/CashBackView.h"

static constinit Log logger(CashBackTopBarView::record);

void CashBackTopBarView::processTopBar(Ref<RaraClip> topBar)
{
    if (notifyAspect<"CashBackTopBarView.processTopBar">(this, topBar))
        return;
    _topBar = topBar;
    destroyViews();
    CashBackPm::instance->updated->add(this, &CashBackTopBarView::onCashBackUpdated);
    for (auto definition : CashBackPm::instance->getActiveDefinitions())
        initView(definition, topBar);
}

void CashBackTopBarView::initView(Ref<CashBackDefinition> definition, Ref<RaraClip> container)
{
    if (notifyAspect<"CashBackTopBarView.initView">(this, definition, container))
        return;
    // A view that fails is logged and not listed, so the other offers still appear. While its
    // offer is active, the next update tries again.
    try {
        auto view = make<CashBackView>(container, definition);
        view->init();
        _views->push(view);
    } catch (const std::exception& error) {
        logger.error(
            "Failed to init Cash Back for Definition={0}, error={1}", definition->id, Error::from(error).stackText());
    }
}

void CashBackTopBarView::onCashBackUpdated()
{
    if (notifyAspect<"CashBackTopBarView.onCashBackUpdated">(this))
        return;
    auto active = CashBackPm::instance->getActiveDefinitions();
    // Inactive definitions are included, because the view of an offer that has just ended must
    // still hear of it.
    for (auto& definition : presentIn(CashBackPm::instance->definitions())) {
        if (auto view = getViewByDefinitionId(definition->id))
            view->onModelUpdated();
        else if (active->contains(definition))
            initView(definition, _topBar);
    }
}

Ref<CashBackView> CashBackTopBarView::getViewByDefinitionId(double id)
{
    if (auto replaced = notifyAspect<"CashBackTopBarView.getViewByDefinitionId", Ref<CashBackView>>(this, id))
        return *replaced;
    // Works on a copy, since remove() changes the list. A destroyed view has no definition, so the
    // search below would fail on it.
    for (auto view : _views->copy())
        if (view->isDestoryed())
            _views->remove(view);
    return firstIn(_views, [id](CashBackView& view) { return view.definition()->id == id; });
}

void CashBackTopBarView::destroyViews()
{
    DestroyUtils::destroyAll(std::exchange(_views, make<List<Ref<CashBackView>>>()));
}

void CashBackTopBarView::destroy()
{
    if (notifyAspect<"CashBackTopBarView.destroy">(this))
        return;
    endCallbacks(this);
    destroyViews();
    _topBar = nullptr;
}
