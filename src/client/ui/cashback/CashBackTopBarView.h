#pragma once

#include "common/gui/Destroyable.h"

class CashBackDefinition;
class CashBackView;
class RaraClip;

// Keeps an indicator in the top bar for every cash back that runs.
class CashBackTopBarView : public Object, public virtual Destroyable {
    CLASS()
public:
    // After the feature bars are set up on that clip.
    void processTopBar(Ref<RaraClip> topBar);
    void destroy() override;
    ON_DESTROY void destroyByContext() { destroy(); }

    // Null when it has none, or none any more.
    Ref<CashBackView> getViewByDefinitionId(double id);

private:
    void onCashBackUpdated();
    void initView(Ref<CashBackDefinition> definition, Ref<RaraClip> container);
    void destroyViews();

    Ref<List<Ref<CashBackView>>> _views = make<List<Ref<CashBackView>>>();
    Ref<RaraClip> _topBar;
};
