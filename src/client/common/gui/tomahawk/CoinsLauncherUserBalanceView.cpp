/*
 * Keeps the balances that are on the stage in a map by target id, and takes one of them through a
 * launch. The clip's stage events enter and remove a view. In a launch, launchingStarted() shows
 * the old amount, tickupBalance() counts up to the new one, and launchingEnded() plays the label
 * that hides the clip.
 */
#include "common/gui/tomahawk/CoinsLauncherUserBalanceView.h"

#include "common/gui/GuiUtils.h"
#include "common/gui/TickupHelper.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/ClipUtils.h"
#include "pm/UserPm.h"
#include "starpak/ui/RaraClip.h"

Ref<HashMap> CoinsLauncherUserBalanceView::targets()
{
    // Made at the first call and never deleted. Only its entries are cleared, when the application
    // restarts.
    static auto& targets = *new Ref(make<HashMap>()->clearOnApplicationRestart());
    return targets;
}

Ref<CoinsLauncherUserBalanceView> CoinsLauncherUserBalanceView::getTarget(Text targetId)
{
    return targets()->getValue(targetId).as<CoinsLauncherUserBalanceView>();
}

CoinsLauncherUserBalanceView::CoinsLauncherUserBalanceView(Ref<RaraClip> clip, Text targetId)
    : _clip(clip), _targetId(targetId), _label(make<TickupHelper>(clip->fishSmartTextField("userBalanceLabel"))),
      _highlight(clip->fishRaraClip("highlight")), _coinsTarget(clip->fish("coinsTarget"))
{
    GuiUtils::putViewManager(clip, Ref(this));
    clip->addEventListener("addedToStage", {this, &CoinsLauncherUserBalanceView::onAddedToStage});
    clip->addEventListener("removedFromStage", {this, &CoinsLauncherUserBalanceView::onRemovedFromStage});
    // A clip that is already on the stage has had its "addedToStage" event, so the view is
    // registered by hand.
    if (clip->stage())
        onAddedToStage();
    _label->setValue(UserPm::instance->userBalanceVisual());
    notifyAspect<"CoinsLauncherUserBalanceView.ctor">(this);
}

// A view with the same target id that is still registered is replaced; onRemovedFromStage() allows
// for this.
void CoinsLauncherUserBalanceView::onAddedToStage() { targets()->put(_targetId, Ref(this)); }

void CoinsLauncherUserBalanceView::onRemovedFromStage()
{
    // The next screen may have registered its own view already.
    if (getTarget(_targetId) == this)
        targets()->remove(_targetId);
}

void CoinsLauncherUserBalanceView::launchingStarted()
{
    _label->setValue(UserPm::instance->userBalanceVisual());
    ClipUtils::gotoAndPlayIfExists(_clip, "#Show");
}

void CoinsLauncherUserBalanceView::tickupBalance(double tickupSeconds)
{
    // If the aspect returns true, the label doesn't count here.
    if (notifyAspect<"CoinsLauncherUserBalanceView.tickupBalance">(this))
        return;
    // The count starts at the visual balance, which is what the player has seen so far, and ends
    // at the balance in the model. With 1000 and 1500, the label runs from 1000 to 1500. The
    // caller must therefore not update the visual balance before this call.
    _label->setValue(UserPm::instance->userBalanceVisual());
    _label->tickup(UserPm::instance->userBalanceModel(), tickupSeconds);
}

void CoinsLauncherUserBalanceView::launchingEnded() { ClipUtils::gotoAndPlayIfExists(_clip, "#Hide"); }
