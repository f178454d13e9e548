/*
 * Keeps the list of idle animation players and picks one when asked. Signals connected in init()
 * switch _enabled, while _globalEnabled is a separate switch, and both must be on before anything
 * is picked. Picks from the whole lobby follow a shuffled order, whereas picks from a page are
 * random and only avoid the previous one. The static helpers don't touch this state: they find
 * clips in a container and start or prepare them.
 */
#include "ui/application/LobbyIdleAnimationManager.h"

#include "GameSignals.h"
#include "common/gui/ContainerUtils.h"
#include "common/utils/CollectionUtils.h"
#include "starpak/ui/RaraClip.h"
#include "ui/application/ApplicationGameView.h"

void LobbyIdleAnimationManager::init()
{
    instance = this;
    auto signals = GameSignals::instance;
    for (auto& signal : {signals->stopLobbyIdleAnimation, signals->lobbyBecameHidden})
        signal->add(this, &LobbyIdleAnimationManager::stopIdleAnimations);
    for (auto& signal : {signals->resumeLobbyIdleAnimation, signals->lobbyBecameVisible})
        signal->add(this, &LobbyIdleAnimationManager::resumeIdleAnimations);
}

// ---- For the parts of the lobby ----

bool LobbyIdleAnimationManager::playDefaultIdleAnimation(Ref<Container> container)
{
    return playDeepChild(container, "idleAnimation", "#Play");
}

bool LobbyIdleAnimationManager::playDeepChild(Ref<Container> container, Text childName, Text frameLabel)
{
    auto clip = as<RaraClip>(ContainerUtils::fish(container, childName));
    return clip && clip->gotoAndPlayIfExists(frameLabel);
}

bool LobbyIdleAnimationManager::playChild(Ref<Container> container, Text childName, Text frameLabel)
{
    auto clip = container ? as<RaraClip>(container->getChildByName(childName)) : nullptr;
    if (clip)
        clip->gotoAndPlay(frameLabel);
    // Tells only whether the child is a RaraClip. The result of playDeepChild() also depends on
    // gotoAndPlayIfExists().
    return bool(clip);
}

void LobbyIdleAnimationManager::fishAndInitIdleAnimation(Ref<Container> parent, Text idleAnimationFqdn)
{
    for (Ref<RaraClip> clip : ContainerUtils::fishRaraClips(parent, idleAnimationFqdn)) {
        clip->setTouchable(false);
        clip->setTouchGroup(true);
    }
}

void LobbyIdleAnimationManager::addPlayer(Ref<IdleAnimationPlayer> player) { _players->push(player); }
void LobbyIdleAnimationManager::removePlayer(Ref<IdleAnimationPlayer> player) { _players->remove(player); }

// ---- For the lobby ----

void LobbyIdleAnimationManager::playRandomAnimation()
{
    if (!enabled() || !ApplicationGameView::isLobbyShown())
        return;
    if (_order->isEmpty())
        _order = CollectionUtils::shuffleIndexes(_players->size());
    // Takes indexes from the end until a player accepts. With the order 2, 0, 1, player 1 is asked
    // first, and if it declines, player 0. The rest stays for the next call, so a new shuffle only
    // happens once all indexes are used up.
    while (!_order->isEmpty()) {
        int place = _order->pop();
        // Players may have been removed since the shuffle, so an old index can lie beyond the end
        // of the list.
        if (place < _players->size() && _players[place]->playIdleAnimation())
            return;
    }
}

void LobbyIdleAnimationManager::playRandomPageIdleAnimation(Ref<List<Ref<IdleAnimationPlayer>>> players)
{
    if (!enabled() || !players || players->isEmpty())
        return;
    // Draws again if the same player comes up twice in a row, unless it is the only one. The limit
    // keeps the loop finite: after ten repeats, this call plays nothing.
    for (int tries = 0; tries < 10; ++tries) {
        auto player = players[CollectionUtils::randomIndex(players->size())];
        if (player == _lastPagePlayer && players->size() > 1)
            continue;
        _lastPagePlayer = player;
        player->playIdleAnimation();
        return;
    }
}

void LobbyIdleAnimationManager::toggleGlobalEnabled()
{
    _globalEnabled = !_globalEnabled;
    // While the lobby has its animations stopped, switching them on globally must not start the
    // loops.
    if (_globalEnabled && !_enabled)
        return;
    for (Ref<IdleAnimationPlayer> player : _players)
        _globalEnabled ? player->resumeLoopingIdleAnimation() : player->stopLoopingIdleAnimation();
}
