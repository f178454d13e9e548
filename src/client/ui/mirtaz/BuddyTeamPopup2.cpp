/*
 * Builds the team popup as a scrolling list of group headers and rows of buddies, and lets the
 * player revive all frozen buddies for coins. TeamShowPopupTask creates the popup; showImpl()
 * loads its package, and init() then fills `_clips`, `_headers` and `_views`, on which scrolling
 * and reviving depend. Reviving goes from reviveAll() through a server call to onRevived(), which
 * charges the price and plays the revivals one after another. Both success and failure end in
 * allowRevive(), which unlocks the button again. The static TeamShowPopupTask::popup prevents a
 * second popup and has to be cleared on each way out.
 */
#include "ui/mirtaz/BuddyTeamPopup2.h"
#include "ApplicationRestartHelper.h"
#include "common/gui/ContainerUtils.h"
#include "common/gui/ModulesGuiUtils.h"
#include "common/gui/SimpleList.h"
#include "common/gui/SmartButton.h"
#include "common/gui/StageHelper.h"
#include "common/gui/scrollpane/ScrollPaneLayout.h"
#include "common/gui/scrollpane/entry/EntryScrollPane.h"
#include "common/gui/scrollpane/entry/RaraClipListModel.h"
#include "common/tasks/ExecutionContext.h"
#include "common/tasks/ITask.h"
#include "common/tasks/TaskSequence.h"
#include "common/tasks/TweenTask.h"
#include "common/utils/ClipUtils.h"
#include "data/app/ApplicationLoginResponse.h"
#include "data/buddy/Buddy.h"
#include "data/buddy/BuddyTeam.h"
#include "gameBase/popups/RaraClipPopup.h"
#include "platform/tween/Easing.h"
#include "pm/CoinLedger.h"
#include "pm/InsufficientFundsHelper.h"
#include "pm/UserPm.h"
#include "pm/buddy/BuddyTeamPm.h"
#include "rpc/OrvixRPC.h"
#include "rpc/OrvixRpcTask.h"
#include "rpc/dynamicObjects/DynamicValues.h"
#include "starpak/RaraPakLibrary.h"
#include "starpak/definition/RaraPak.h"
#include "starpak/externalCommands/ResponsiveByCommand.h"
#include "starpak/ui/RaraClip.h"
#include "ui/application/ApplicationPm.h"
#include "ui/application/imageCache/RaraClipsImageCache.h"
#include "ui/mirtaz/BuddyView.h"
#include "ui/mirtaz/bottomBar/MirtazBottomBarView.h"
#include "v00/ui/slot/SlotMachinePm.h"
#include "v00/ui/slot/SlotRoomManager.h"

// The row clip has to contain this many children, "buddy_0" to "buddy_2".
constexpr int kSlotsInRow = 3;

// Used from init() onwards, because the library comes from the package that showImpl() loads.
static Ref<RaraClip> createClip(Text linkageName)
{
    return RaraPakLibrary::getLibrary(BuddyTeam::teamPopupPakUrl())->createRaraClipInstance(linkageName);
}

// Each buddy in the list needs its `freezeData`. Prices of 300 and 500 give 800, and an empty list
// gives 0.
static double priceOf(Ref<List<Ref<Buddy>>> frozen)
{
    double total = 0;
    for (auto buddy : frozen)
        total += buddy->freezeData->revivePrice;
    return total;
}

BuddyTeamPopup2::BuddyTeamPopup2()
{
    _closePopupOnBackButton = true;
    // Set here rather than when the popup appears, so that a second TeamShowPopupTask finds it
    // while the package is still loading.
    TeamShowPopupTask::popup = this;
    // If the package can't be loaded, popupHidden() is never called.
    Function<void()> leave{this, [this] {
                               if (TeamShowPopupTask::popup == this)
                                   TeamShowPopupTask::popup = nullptr;
                           }};
    getCompleteSignal()->addOnce(leave);
    // The reference is static and would otherwise still point at this popup after a restart, which
    // would block the next one.
    ApplicationRestartHelper::onNextRestart([] { TeamShowPopupTask::popup = nullptr; });
    // Undoes the move to the team tab that popupShown() makes.
    if (auto bar = MirtazBottomBarView::instance)
        getCompleteSignal()->addOnce(bar, &MirtazBottomBarView::moveToRoomTab);
}

void BuddyTeamPopup2::showImpl()
{
    constexpr int kCloseButtonAfterMs = 10000;
    // The team is kept for the popup's lifetime, so that the groups, the prices and the revivals
    // refer to the same object even if BuddyTeam::team is replaced.
    _team = BuddyTeam::team;
    _mirtaz = _team->mirtaz;
    _views = make<Map<Text, Ref<BuddyView>>>();
    initOnRaraPakInGpu(BuddyTeam::teamPopupPakUrl(), {this, &BuddyTeamPopup2::init}, true, kCloseButtonAfterMs);
}

void BuddyTeamPopup2::init()
{
    // Otherwise the reels would go on spinning behind the popup.
    if (SlotMachinePm::instance && SlotRoomManager::isActive())
        SlotMachinePm::instance->stopAutoSpin();
    popup = createClip("Buddy_Team_Popup");
    if (auto close = popup->fishSmartButton("closeButton"))
        close->clicked()->add(this, [this] { popupCloseRequest(); });
    ApplicationPm::instance->setAppUserProfileImage(popup->fishRaraClip("playerImageHolder"));
    // The name is made upper case first, because the ending is compared with a capital "S": "Tom"
    // becomes "TOM'S", while "Iris" stays "IRIS".
    Text name = Text(ApplicationPm::instance->applicationLoginResponse()->user->firstName.orEmpty()).toUpper();
    ContainerUtils::updateSmartTextField(popup, "playerNameLabel", name.endsWith("S") ? name : name + "'S");

    // The model has to exist before addGroup() appends to it. The order of the three calls is the
    // order of the groups in the list.
    _clips = make<RaraClipListModel>();
    addGroup("Active", _team->unlockedActiveMirtaz());
    addGroup("Frozen", _team->frozenMirtaz());
    addGroup("Locked", _team->lockedMirtaz());
    _pane = make<EntryScrollPane>(popup->fishRaraClip("scrollPane"), _clips);
    _pane->refreshContent();

    // Called once directly for the first display. After that, the signal is followed only while
    // the popup is on the stage, so a closed popup isn't updated.
    updateDailyBonus();
    auto updated = BuddyTeamPm::instance->buddyUpdated;
    StageHelper::listenToStage(popup,
        {this, [this, updated] { updated->add(this, &BuddyTeamPopup2::updateDailyBonus); }},
        {this, [this, updated] { updated->remove(this, &BuddyTeamPopup2::updateDailyBonus); }});
}

void BuddyTeamPopup2::addGroup(Text group, Ref<List<Ref<Buddy>>> buddies)
{
    auto button = popup->fishSmartButton("button" + group);
    button->setEnabled(!buddies->isEmpty());
    button->clicked()->add(this, &BuddyTeamPopup2::scrollTo, group);
    // Stored before the return for empty groups, so that updateDailyBonus() can also hide the
    // counter if nobody is frozen.
    if (group == "Frozen")
        _frozenCounter = button->raraClip()->fishRaraClip("amountClip");
    // An empty group gets no header, which is how createScrollTask() recognizes it.
    if (buddies->isEmpty())
        return;

    // The header is itself an entry of the list, and its index there is the position to scroll to.
    _headers->set(group, createClip("Group_Header_" + group));
    _clips->add(_headers->get(group));
    // Seven buddies make three rows, starting at 0, 3 and 6. The last row shows "buddy_0" and
    // hides the other two, and the check for visibility keeps the index within the list.
    for (int first = 0; first < buddies->size(); first += kSlotsInRow) {
        auto row = createClip("Team_Mirtaz_Row");
        _clips->add(row);
        for (int place = 0; place < kSlotsInRow; ++place) {
            auto slot = row->fishRaraClip(Text("buddy_") + place);
            slot->setVisible(first + place < buddies->size());
            if (!slot->visible())
                continue;
            auto view = make<BuddyView>(buddies[first + place]);
            view->teamPopupView = true;
            view->init(slot);
            view->listenToCoinGemsChanges();
            // revive() finds the view to animate through this map.
            _views->set(view->buddy()->programName, view);
        }
    }
}

void BuddyTeamPopup2::beforeShowPopup() { make<ScrollPaneLayout>(popup)->layout(); }

void BuddyTeamPopup2::popupShown()
{
    _team->buddyTeamUpgrades()->markSeen();
    if (auto bar = MirtazBottomBarView::instance)
        bar->moveToTab(MirtazBottomBarTabName::Team);
}

void BuddyTeamPopup2::popupHidden()
{
    // The complete signal clears the reference as well. The comparison makes the second attempt
    // harmless and leaves the reference alone if it already belongs to another popup.
    if (TeamShowPopupTask::popup == this)
        TeamShowPopupTask::popup = nullptr;
}

void BuddyTeamPopup2::updateDailyBonus()
{
    int frozen = _team->frozenMirtazCount();
    // The offer to revive and the daily bonus exclude each other: one frozen buddy is enough to
    // hide the bonus. A popup without the offer keeps its bonus as it is.
    if (auto offer = popup->fishRaraClip("lockedDailyBonus")) {
        offer->setVisible(frozen > 0);
        offer->fishSmartButton("revivePopupButton")->clicked()->add(this, &BuddyTeamPopup2::showRevivePopup);
        ContainerUtils::setVisible(popup, "dailyBonus", frozen == 0);
    }
    if (_frozenCounter) {
        _frozenCounter->setVisible(frozen > 0);
        ContainerUtils::updateSmartTextFieldNumber(_frozenCounter, "amountLabel", frozen);
    }
}

Ref<ITask> BuddyTeamPopup2::createScrollTask(Text group)
{
    auto header = _headers->get(group);
    // Also null while the popup is closing, so callers have to check the result.
    if (!header || isClosing())
        return nullptr;
    // The content moves the opposite way to the scrolling: for a header at position 400 it is
    // moved to -400.
    return _pane->createTweenToPositionTask(-_pane->getIndexPosition(_clips->indexOf(header)), 0.5, {Easing::sineOut});
}

void BuddyTeamPopup2::scrollTo(Text group)
{
    auto scroll = createScrollTask(group);
    if (!scroll)
        return;
    // Each glass needs its removal. The listener is added before execute(), so that it is also
    // called if the scroll completes at once.
    ModulesGuiUtils::addGlass();
    scroll->getCompleteSignal()->addOnce(&ModulesGuiUtils::removeGlass);
    scroll->execute();
}

// ---- Reviving ----

void BuddyTeamPopup2::showRevivePopup()
{
    auto clip = createClip("Revive_Popup");
    // The entries and the total use the same list, so the sum matches the prices shown.
    auto frozen = _team->frozenMirtaz();
    _revivePopup = make<RaraClipPopup>(clip);
    make<SimpleList>(
        clip->fishRaraClip("scrollPane"), frozen, SimpleList::Renderer{this, &BuddyTeamPopup2::fillReviveEntry});
    ContainerUtils::updateSmartTextFieldNumber(clip, "totalRevivePriceLabel", priceOf(frozen));
    _reviveAllButton = clip->fishSmartButton("reviveAllButton");
    _reviveAllButton->clicked()->add(this, &BuddyTeamPopup2::reviveAll);
    _revivePopup->show();
}

void BuddyTeamPopup2::fillReviveEntry(Ref<RaraClip> entry, Ref<Buddy> buddy)
{
    // The attacker can be missing. The entry then gets no name or picture here, but still its
    // price.
    if (auto attacker = buddy->freezeData ? buddy->freezeData->attacker : nullptr) {
        ContainerUtils::updateSmartTextField(entry, "firstNameLabel", attacker->firstName);
        BuddyView::StrikeAttackers()->setOrLoad(entry->fishRaraClip("profileImage"), attacker->profileImageUrl);
    }
    if (buddy->freezeData)
        ContainerUtils::updateSmartTextFieldNumber(entry, "revivePrice", buddy->freezeData->revivePrice);
    // This is a separate view and isn't put into `_views`, so the revival is animated in the team
    // list and not here.
    make<BuddyView>(buddy)->init(entry->fishRaraClip("buddyView"));
}

void BuddyTeamPopup2::reviveAll()
{
    auto frozen = _team->frozenMirtaz();
    // A second click during the server call or the animations must not pay again. The list is read
    // anew, as the team may have changed since the popup was opened.
    if (_isReviving || frozen->isEmpty())
        return;
    // Having exactly the price is enough: with a price of 800, a balance of 800 goes on and 799
    // leads to the offer of coins.
    if (priceOf(frozen) > UserPm::instance->userBalanceModel())
        return InsufficientFundsHelper::showInsufficientFundsPopups("revive", "Coins");

    _isReviving = true;
    // Stays disabled until allowRevive(), so every way out after this line has to lead there.
    ResponsiveByCommand::disableResponsiveMain();
    ClipUtils::gotoAndPlay(_reviveAllButton->raraClip()->fishRaraClip("loadingMessage"), "#Show");
    // The callback keeps this list, because these are the buddies the request was made for; the
    // team's own list may differ when the answer arrives.
    OrvixRPC::Callback onAnswer{this, [this, frozen](double price) { onRevived(price, frozen); }};
    auto call = make<OrvixRpcTask>(
        make<OrvixRPC>("buddyStrikeFacade", "reviveAllMirtaz", make<GenericData>(make<Record>()), onAnswer));
    // After an error nothing is charged here, and the player can try again.
    call->getErrorSignal()->addOnce(this, &BuddyTeamPopup2::allowRevive);
    call->execute();
}

void BuddyTeamPopup2::allowRevive()
{
    _isReviving = false;
    ResponsiveByCommand::enableResponsiveMain();
    // After a success the revive popup has already been asked to close, so the button may have
    // lost its clip.
    if (auto loading =
            _reviveAllButton->raraClip() ? _reviveAllButton->raraClip()->fishRaraClip("loadingMessage") : nullptr)
        loading->gotoAndStopFrame(0);
}

void BuddyTeamPopup2::onRevived(double price, Ref<List<Ref<Buddy>>> revived)
{
    // The amount comes from the server's answer, not from priceOf(). A price of 800 is booked as a
    // credit of -800.
    CoinLedger::credit(-price, {});
    auto tasks = make<TaskSequence>();
    // If one step fails, the remaining buddies must still be revived, and the last two steps must
    // still remove the glass and unlock the button.
    tasks->setSkipsFailures(true);
    tasks->appendMethod({_revivePopup, [popup = _revivePopup] { popup->popupCloseRequest(); }});
    tasks->appendMethod([] { ModulesGuiUtils::addGlass(); });
    tasks->appendFrameDelay(100);
    // The scroll is created now, not when the sequence reaches it. If it is null, the revivals are
    // played without scrolling.
    if (auto scroll = createScrollTask("Frozen"))
        tasks->appendTask(scroll);
    tasks->appendFrameDelay(200);
    for (auto buddy : revived) {
        tasks->appendMethod({this, &BuddyTeamPopup2::revive, buddy});
        tasks->appendFrameDelay(350);
    }
    tasks->appendMethod([] { ModulesGuiUtils::removeGlass(); });
    // Comes last, so that `_isReviving` stays true until the last buddy has had its turn.
    tasks->appendMethod({this, &BuddyTeamPopup2::allowRevive});
    tasks->execute();
}

void BuddyTeamPopup2::revive(Ref<Buddy> buddy)
{
    // The buddy has been paid for, even if its row isn't visible or the popup has been closed.
    if (auto view = _views->get(buddy->programName); view && view->view()->stage())
        view->doReviveAnimationAndModel();
    else
        _team->reviveBuddy(buddy->programName);
}

void TeamShowPopupTask::executeImpl(Ref<ExecutionContext>)
{
    // Completes at once if there is nothing to open, so that a sequence containing this task isn't
    // held up.
    if (popup || !BuddyTeam::team)
        return dispatchComplete();
    auto shown = make<BuddyTeamPopup2>();
    // The task lasts as long as the popup, so whatever follows it in a sequence waits until the
    // popup has completed.
    shown->getCompleteSignal()->addOnce(this, &TeamShowPopupTask::dispatchComplete);
    shown->show();
}
