/*
 * Picks the first page by a fixed precedence: the tutorial on Slots, then a request for the
 * tournaments, then the page seen last, and otherwise Slots.
 */
#include "ui/lobby/LobbyHelper.h"

#include "ui/application/tutorial/TutorialHelper.h"
#include "ui/lobby/SelvinaLobbyManager.h"

Ref<SharedLobbyVars> SharedLobbyVars::instance()
{
    if (!_instance)
        _instance = make<SharedLobbyVars>();
    return _instance;
}

Ref<LobbyType> LobbyHelper::getTargetLobbyType()
{
    if (shouldShowLobbyTutorial())
        return LobbyType::Slots;
    if (SharedLobbyVars::instance()->showTournamentsLobby)
        return LobbyType::Tournaments;
    if (auto last = SelvinaLobbyManager::lastVisibleLobby)
        return last;
    return LobbyType::Slots;
}

bool LobbyHelper::shouldShowLobbyTutorial()
{
    // Without a manager there is no tutorial, and the later rules decide.
    auto manager = SelvinaLobbyManager::instance;
    return manager && TutorialHelper::instance->isLoadInTutorialMode() && !manager->showedLobbyTutorialMode;
}
