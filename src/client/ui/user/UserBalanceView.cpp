/*
 * Shows the player's coins and counts up to a new balance when a duration is given. A view gets
 * its clip through bind, either from onInitRequest, which also ties its end to the clip's removal
 * from the stage, or from processTopBar. It shows the current balance first, then follows the
 * signal of UserPm. Test players also get a button that awards coins on a click and reads the
 * server's balance on a long touch.
 */
#include "ui/user/UserBalanceView.h"

#include "common/gui/ContainerUtils.h"
#include "common/gui/GuiUtils.h"
#include "common/gui/LongTouchHelper.h"
#include "common/gui/SmartButton.h"
#include "common/gui/StageHelper.h"
#include "common/tasks/ClipPlayTask.h"
#include "common/utils/ColorKeys.h"
#include "common/utils/DestroyUtils.h"
#include "common/utils/NumberFormatUtils.h"
#include "pm/CoinLedger.h"
#include "pm/UserPm.h"
#include "rpc/OrvixRPC.h"
#include "services/user/UserMessages.h"
#include "starpak/ui/ITextField.h"
#include "starpak/ui/RaraClip.h"
#include "starpak/utils/NativeStageMessage.h"
#include "ui/application/ApplicationPm.h"
#include "ui/application/demo/TesterActions.h"
#include "ui/common/InputDialog.h"

// ---- For test players ----

static void readBalanceFromServer()
{
    if (!ApplicationPm::isDevModeOrTestPlayer())
        return;
    make<OrvixRPC>("userFacade", "getUserBalance", nullptr, [](Ref<GetUserBalanceResponse> answer) {
        CoinLedger::takeBalance(answer->balance, answer);
        NativeStageMessage::showNotification(
            "Balance from server: " + NumberFormatUtils::formatNumber(answer->balance), ColorKeys::orange, 500);
    })->call();
}

// No entry becomes NaN rather than 0.
static void awardCoins(Text entered) { TesterActions::awardCoins(entered ? wholeNumber(entered.view()) : NaN); }

static void askForCoins()
{
    if (ApplicationPm::isDevModeOrTestPlayer())
        InputDialog::showDialog("How many coins would you like?", "5000000000000", &awardCoins, nullptr, "0");
}

static void initTestButton(Ref<SmartButton> button)
{
    if (!button)
        return;
    button->setVisible(ApplicationPm::isDevModeOrTestPlayer());
    // For other players the button stays hidden and gets no listeners.
    if (!button->visible())
        return;
    button->longTouchHelper()->clicked()->add(&askForCoins);
    button->longTouchHelper()->longTouched()->add(&readBalanceFromServer);
}

// ---- The view ----

void UserBalanceView::onInitRequest(Ref<RaraClip> clip)
{
    auto view = make<UserBalanceView>();
    view->bind(clip);
    // Comes after bind, because it watches the clip that bind stores.
    view->initDestroy();
}

void UserBalanceView::processTopBar(Ref<RaraClip> topBar)
{
    if (auto clip = topBar->fishRaraClip("userBalance"))
        bind(clip);
}

void UserBalanceView::bind(Ref<RaraClip> clip)
{
    _component = clip;
    initTestButton(clip->fishSmartButton("_devHook_updateBalance"));
    _balanceLabel = as<ITextField>(clip->fishSmartTextField("lblBalance"));
    _highlight = clip->fishRaraClip("highlight");
    if (auto target = clip->fishRaraClip("coinsTarget")) {
        // Only the location of this clip is needed, so its content is removed.
        target->removeAll();
        _coinsTargetLocation = GuiUtils::location(target);
    }
    // This first call shows the balance without counting, as _firstTime is still set.
    userBalanceChanged(UserPm::instance->userBalanceVisual());
    UserPm::instance->userBalanceUpdatedSignal->add(this, &UserBalanceView::userBalanceChanged);
    if (auto total = clip->fishRaraClip("totalBalance")) {
        total->setTouchable(false);
        total->setTouchGroup(true);
    }
}

void UserBalanceView::initDestroy() { StageHelper::onRemovedFromStage(_component, {this, &UserBalanceView::destroy}); }

void UserBalanceView::destroy()
{
    // Comes first, so that no change of balance reaches a view that is being taken apart.
    endCallbacks(this);
    _tickup = DestroyUtils::destroy(_tickup);
    _component = _highlight = nullptr;
    _balanceLabel = nullptr;
    _coinsTargetLocation.reset();
}

void UserBalanceView::userBalanceChanged(double newBalance, double tickupSeconds)
{
    // Has to compare with _lastTarget before the next line replaces it. The negated test also
    // treats a NaN duration as none.
    bool atOnce = std::exchange(_firstTime, false) || !(tickupSeconds > 0) || newBalance == _lastTarget;
    // Counting starts from the last target, not from the number on screen. If 700 arrives while
    // the label counts from 100 to 500, it jumps to 500 and goes on from there.
    double from = std::exchange(_lastTarget, newBalance);
    _tickup = DestroyUtils::destroy(_tickup);
    if (!_balanceLabel)
        return;
    _balanceLabel->setText(NumberFormatUtils::formatNumber(atOnce ? newBalance : from));
    // Kept so that the next change or destroy can stop it.
    if (!atOnce)
        _tickup = GuiUtils::tickUpNumber(_balanceLabel, tickupSeconds, from, newBalance);
}

Ref<ITask> UserBalanceView::getHighlightVisibilityTask(bool visible)
{
    return make<ClipPlayTask>(_highlight, visible ? "#Highlight_Show" : "#Highlight_Hide", false);
}
