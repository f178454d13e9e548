/*
 * Shows either the claim view or the waiting view of the periodic bonus, depending on the model.
 * updateStateByModel() is the centre: it builds a sequence that hides the old view, loads the
 * packages and then creates the new view. The model's signal and failed loads lead back to it, and
 * _change holds the sequence so that a newer one can replace it.
 */
#include "ui/lobby/bonusarea/LobbyBonusArea.h"

#include "common/gui/GuiUtils.h"
#include "common/tasks/TaskSequence.h"
#include "common/utils/ClipUtils.h"
#include "common/utils/DestroyUtils.h"
#include "common/utils/TimeoutHelper.h"
#include "gpu/RaraPakAvailabilityTask.h"
#include "pm/PeriodicBonusPm.h"
#include "starpak/ui/RaraClip.h"
#include "ui/application/LobbyRaraPaks.h"
#include "ui/lobby/bonusarea/PeriodicBonusViews.h"

// The pause before another attempt to load the art.
constexpr int kNextAttemptMs = 15'000;

Ref<List<Text>> LobbyBonusArea::getPakUrlsOnLobbyLoad()
{
    auto pm = PeriodicBonusPm::instance;
    if (!pm->hasPeriodicBonus())
        return make<List<Text>>();
    auto urls = PeriodicBonusTimePendingView::getPakUrls();
    // If the bonus can't be claimed yet, updateStateByModel() loads this package later, while the
    // player waits.
    if (pm->canClaimBonus())
        urls->push(PeriodicBonusClaimView::getPakUrl());
    return urls;
}

void LobbyBonusArea::init(Ref<RaraClip> controlPanel)
{
    _area = controlPanel->fishRaraClip("bonusArea");
    if (!_area)
        return;
    _holder = _area->fishRaraClip("contentHolder");
    _holder->removeAll();
    PeriodicBonusPm::instance->tickDownFaster()->add(this, &LobbyBonusArea::onBonusReplaced);
    updateStateByModel(false);
}

void LobbyBonusArea::onBonusReplaced()
{
    // The model dispatches this signal before it changes.
    TimeoutHelper::invokeLater({this, [this] { updateStateByModel(); }}, 0);
}

void LobbyBonusArea::updateStateByModel(bool animate)
{
    auto pm = PeriodicBonusPm::instance;
    // Also ends delayed calls that arrive after destroy(), which clears the holder.
    if (!_holder)
        return;
    // Without this, an older sequence could still finish its loading and put an outdated view over
    // the new one.
    if (auto change = std::exchange(_change, nullptr); change && change->isRunning())
        change->cancel();
    _change = make<TaskSequence>();
    // If the model has no bonus at all, this remains the only step, and the area just loses its
    // view.
    if (_holder->numChildren() > 0)
        _change->appendTask(ClipUtils::getVisibilityTask(_holder->getRaraClipAt(0), false, animate));
    if (pm->canClaimBonus()) {
        _change->appendTask(PeriodicBonusClaimView::getLoadPakTask(AvailabilityLevel::GPU));
        _change->appendMethod({this, &LobbyBonusArea::showClaimView}, {animate});
    } else if (pm->hasPeriodicBonus()) {
        // The lobby has already loaded these packages, unless the bonus has come with a later login.
        for (Text url : PeriodicBonusTimePendingView::getPakUrls()) {
            LobbyRaraPaks::add(url);
            _change->appendTask(make<RaraPakAvailabilityTask>(url, AvailabilityLevel::GPU));
        }
        _change->appendMethod({this, &LobbyBonusArea::showTimePendingView}, {animate});
        // Brings the claim art into memory in advance, so that less is left to load when the bonus
        // becomes claimable. It runs outside _change, so a failure here doesn't trigger another
        // attempt.
        PeriodicBonusClaimView::getLoadPakTask(AvailabilityLevel::RAM)->execute();
    }
    _change->getErrorSignal()->addOnce(this, &LobbyBonusArea::onLoadFailed);
    _change->execute();
}

void LobbyBonusArea::showTimePendingView(bool animate)
{
    // Both kinds of view are destroyed, because either may have been shown before.
    destroyViews();
    _timePendingView = make<PeriodicBonusTimePendingView>(this);
    _timePendingView->init();
    show(_timePendingView->component(), animate);
    _timePendingView->onShown();
}

void LobbyBonusArea::showClaimView(bool animate)
{
    destroyViews();
    _claimView = make<PeriodicBonusClaimView>(this);
    _claimView->init();
    show(_claimView->component(), animate);
}

void LobbyBonusArea::onLoadFailed()
{
    // Starts again from the model instead of repeating the failed step, as the bonus may have
    // become claimable in those 15 seconds.
    TimeoutHelper::invokeLater({this, [this] { updateStateByModel(); }}, kNextAttemptMs);
}

void LobbyBonusArea::show(Ref<RaraClip> view, bool animate)
{
    view->setName("periodicBonusView");
    GuiUtils::removeAllAndSet(_holder, view);
    ClipUtils::getVisibilityTask(view, true, animate)->execute();
}

void LobbyBonusArea::destroyViews()
{
    _claimView = DestroyUtils::destroy(_claimView);
    _timePendingView = DestroyUtils::destroy(_timePendingView);
}

void LobbyBonusArea::destroy()
{
    // Nothing to do if init() found no area or if this has already run.
    if (!_area)
        return;
    // Cancelled before the views are destroyed, because its last step would create a new one.
    if (auto change = std::exchange(_change, nullptr); change && change->isRunning())
        change->cancel();
    endCallbacks(this);
    destroyViews();
    GuiUtils::removeAllAndFromParent(_area);
    _area = _holder = nullptr;
}
