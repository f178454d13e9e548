#pragma once

#include "common/gui/Destroyable.h"

class CashBackDefinition;
class CashBackView;
class RaraClip;

// Keeps a CashBackView in the top bar for every active cash back offer.
class CashBackTopBarView : public Object, public virtual Destroyable {
    CLASS()
public:
    // Shows the cash back offers in this clip of the top bar. Must be called after the clip's feature bars were set up.
    void processTopBar(Ref<RaraClip> topBar);
    void destroy() override;
    ON_DESTROY void destroyByContext() { destroy(); }

    // Returns the view of this cash back offer, or null if it has none.
    Ref<CashBackView> getViewByDefinitionId(double id);

private:
    void onCashBackUpdated();
    void initView(Ref<CashBackDefinition> definition, Ref<RaraClip> container);
    void destroyViews();

    Ref<List<Ref<CashBackView>>> _views = make<List<Ref<CashBackView>>>();
    Ref<RaraClip> _topBar;
};
