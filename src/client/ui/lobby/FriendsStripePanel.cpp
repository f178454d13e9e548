/*
 * Fills a fixed row of clips with players and opens or closes the drawer around them. processClip
 * finds the clips once and leaves the drawer hidden. From then on, toggle starts a load at each
 * opening unless one is still running, and showPlayers writes the result into the clips. A clip in
 * _places and its player in _players share one index, which is also what a click passes to
 * showProfile.
 */
#include "ui/lobby/FriendsStripePanel.h"

#include "common/gui/ContainerUtils.h"
#include "common/gui/GuiUtils.h"
#include "common/gui/SmartButton.h"
#include "common/utils/DestroyUtils.h"
#include "pm/ProfilePicturesCache.h"
#include "pm/playersactivity/LoadPlayerActivitesTask.h"
#include "pm/playersactivity/PlayersActivityPm.h"
#include "starpak/definition/starscript/SharedMap.h"
#include "starpak/ui/RaraClip.h"
#include "ui/application/TandivoGameController.h"
#include "ui/application/sounds/LobbySoundPlayer.h"

void FriendsStripePanel::processClip(Ref<RaraClip> mainContainer)
{
    _component = mainContainer->fishRaraClip("friendsStripePanel");
    // Without the clip no button is connected, so no click can reach the other methods, and layOut
    // does nothing.
    if (!_component)
        return;
    _component->gotoAndStop("#Hidden");
    _places = _component->fishClipsByIndex("friend");
    _pictures = make<ProfilePicturesCache>(_places->size(), "friendsStripe");
    for (int i = 0; i < _places->size(); ++i) {
        // The click is bound to the place and not to a player. The handlers therefore stay valid
        // when a later load puts other players into the same clips.
        SmartButton::fromClip(_places[i])->clicked()->add(this, &FriendsStripePanel::showProfile, i);
        _places[i]->setVisible(false);
    }
    ContainerUtils::setVisible(_component, "emptyMessage", false);
    if (auto button = _component->fishSmartButton("friendsButton"))
        button->clicked()->add(this, &FriendsStripePanel::toggle);
    if (auto button = _component->fishSmartButton("inviteButton"))
        button->clicked()->add([] { TandivoGameController::instance->openInviteFriendsPopup(); });
}

void FriendsStripePanel::layOut(Rectangle area)
{
    if (_component)
        GuiUtils::setLocationXY(_component, area.right(), area.bottom());
}

void FriendsStripePanel::toggle()
{
    _isOpen = !_isOpen;
    if (_isOpen)
        load();
    _component->gotoAndPlay(_isOpen ? "#Show" : "#Hide");
    LobbySoundPlayer::instance()->playSound(
        _isOpen ? LobbySoundRole::FriendsStripeOpen : LobbySoundRole::FriendsStripeClose);
}

// The previous players stay visible until the new ones are loaded.
void FriendsStripePanel::load()
{
    // If the drawer is closed and opened again during a load, the running task is kept and its
    // result fills the reopened drawer.
    if (_loading || !PlayersActivityPm::instance)
        return;
    _loading = PlayersActivityPm::instance->getLoadPlayerActivitesTask(_places->size());
    _loading->getCompleteSignal()->addOnce(this, &FriendsStripePanel::showPlayers);
    _loading->execute();
}

void FriendsStripePanel::showPlayers()
{
    // Emptying _loading here is what lets the next opening load again.
    _players = std::exchange(_loading, nullptr)->playerActivityList();
    ContainerUtils::setVisible(_component, "emptyMessage", _players->isEmpty());
    for (int i = 0; i < _places->size(); ++i) {
        Ref<RaraClip> place = _places[i];
        // With 5 places and 3 players, places 0 to 2 are filled and 3 and 4 are hidden. Players
        // beyond the last place are not shown.
        place->setVisible(i < _players->size());
        if (!place->visible())
            continue;
        auto player = _players[i];
        ContainerUtils::updateSmartTextField(place, "nameLabel", player->firstName);
        ContainerUtils::updateSmartTextFieldWithSingleParam(place, "levelLabel", player->levelNumber);
        if (auto badge = place->fishRaraClip("badge"))
            badge->gotoAndStopIfExists(player->getBadgeLabel());
        if (auto holder = place->fishRaraClip("profileImage")) {
            // The place may have held another player before, whose picture must not remain beside
            // the new name.
            ProfilePicturesCache::clear(holder);
            _pictures->setOrLoad(holder, player->profileImage);
        }
    }
}

void FriendsStripePanel::showProfile(int place)
{
    if (_isOpen && place < _players->size())
        SharedMap::invoke("PlayerProfilePopup.Show", arrayOf(_players[place]->userId, -1));
}

void FriendsStripePanel::destroy() { DestroyUtils::destroyAll(arrayOf(_loading, _pictures)); }
