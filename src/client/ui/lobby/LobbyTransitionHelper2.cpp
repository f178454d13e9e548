/*
 * Turns a change of page into one sequence of tasks and hands it to the main stage, which can
 * cancel it. The sequence disables the control panel, hides the old page, switches the bars, shows
 * the new page and enables the panel again. The music runs in a sequence of its own that the main
 * stage doesn't know. Cancelling a change of page therefore doesn't stop it, and fadeIn has to
 * check for itself whether its music still fits.
 */
#include "ui/lobby/LobbyTransitionHelper2.h"

#include "common/gui/ClipVisibilityTask.h"
#include "common/sound/SoundDefinition.h"
#include "common/tasks/TaskSequence.h"
#include "data/dynamiccontent/ApplicationPopupDynamicAsset.h"
#include "platform/log/Log.h"
#include "starpak/ui/RaraClip.h"
#include "ui/application/ApplicationGameView.h"
#include "ui/application/sounds/LobbySoundPlayer.h"
#include "ui/dynamiccontent/ApplicationPopupHelper.h"
#include "ui/lobby/ILobbyPanel.h"
#include "ui/lobby/LobbyMainStage.h"
#include "ui/lobby/SelvinaLobbyManager.h"
#include "ui/lobby/controlpanel/LobbyControlPanelView.h"
#include "ui/topbar/ITopBarView.h"

static constinit Log logger(LobbyTransitionHelper2::record);

using Role = LobbySoundRole;

void LobbyTransitionHelper2::gotoLobby(Ref<LobbyType> source, Ref<LobbyType> target, bool animate)
{
    logger.info("Goto from Lobby: {0}, To: {1}, animate: {2}", source ? source->name() : Text("Null Lobby"),
        target->name(), animate);
    auto from = _mainStage->getLobbyPanel(source), to = _mainStage->getLobbyPanel(target);
    // Two types can lead to the same page, as Slots and Parallax do if Slots has no art, and two
    // types without a page both give null. The bars, the music and a running change are then left
    // alone.
    if (from == to)
        return;
    // Two changes at the same time would use the same clips and wait for each other.
    if (_mainStage->cancelTransition())
        _mainStage->switchView(source);

    auto fromClip = from ? from->component() : nullptr, toClip = to ? to->component() : nullptr;
    auto controlPanel = _mainStage->controlPanel;
    auto tasks = make<TaskSequence>();
    // Otherwise the panel's buttons would stay disabled after a failure.
    tasks->setSkipsFailures(true);
    tasks->appendMethod({controlPanel, &LobbyControlPanelView::setResponsive}, {false});
    if (toClip)
        tasks->appendMethod({this, [to, toClip] {
                                 toClip->setVisible(true);
                                 to->setVisible(true);
                             }});
    tasks->appendMethod({this, [this, source, target] { changeMusic(source, target); }});
    // The old page is told that it is hidden only after its clip has gone, while the new one is
    // told before its clip appears. Each thus counts as visible during its own animation.
    if (fromClip) {
        tasks->appendTask(make<ClipVisibilityTask>(fromClip, false, animate, "", false));
        tasks->appendMethod({this, [from] { from->setVisible(false); }});
    }
    tasks->appendMethod({controlPanel, &LobbyControlPanelView::switchView}, {target});
    tasks->appendMethod({this, [target] { TopBarViewHelper::getInstance()->changeToLobbyState(target); }});
    if (toClip)
        tasks->appendTask(make<ClipVisibilityTask>(toClip, true, animate, "", false));
    // This settles the visibility of all pages, even if a step before it failed and was skipped.
    tasks->appendMethod({_mainStage, &LobbyMainStage::switchView}, {target});
    tasks->appendMethod({controlPanel, &LobbyControlPanelView::setResponsive}, {true});
    // The popups come last, when the page is shown and the buttons work again. A change without
    // animation doesn't bring them up.
    if (target == LobbyType::VIP && animate)
        tasks->appendMethod({this, [] { showVipPopups(); }});
    _mainStage->runTransition(tasks);
}

void LobbyTransitionHelper2::showVipPopups()
{
    ApplicationPopupHelper::getPopupDisplaySequence(ApplicationPopupEvent::ShowVipLobby)->execute();
}

void LobbyTransitionHelper2::changeMusic(Ref<LobbyType> source, Ref<LobbyType> target)
{
    // Only entering or leaving VIP changes the music. From Slots to Casino, for example, the sound
    // plays on.
    if (target == LobbyType::VIP)
        crossfade(Role::AmbientBackground, Role::AmbientBackgroundVIP, 3);
    else if (source == LobbyType::VIP)
        crossfade(Role::AmbientBackgroundVIP, Role::AmbientBackground, 1);
}

void LobbyTransitionHelper2::crossfade(Text fromRole, Text toRole, double seconds)
{
    // The old sound is told to stop at once, but the new one starts only after the delay, so the
    // two don't begin their fades together.
    LobbySoundPlayer::instance()->stopSound(fromRole, 1);
    auto tasks = make<TaskSequence>();
    tasks->appendDelay(1000);
    tasks->appendMethod({this, [toRole, seconds] { fadeIn(toRole, seconds); }});
    tasks->execute();
}

void LobbyTransitionHelper2::fadeIn(Text role, double durationSeconds)
{
    // Meanwhile the player may have gone on to another page, or into a room.
    auto manager = SelvinaLobbyManager::instance;
    // The two comparisons must agree: on the VIP page only the VIP music passes, on any other page
    // only the normal one. If the player enters VIP and leaves before the delay is over, the late
    // VIP music is dropped.
    if (!manager || !ApplicationGameView::isLobbyShown()
        || (manager->currentVisibleLobby == LobbyType::VIP) != (role == Role::AmbientBackgroundVIP))
        return;
    if (GameSoundMixer::instance()->currentState() == GameSoundsState::Play)
        LobbySoundPlayer::instance()->getSound(role)->playInfinitely(0, durationSeconds);
}
