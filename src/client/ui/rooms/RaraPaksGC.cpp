#include "ui/rooms/RaraPaksGC.h"

#include "ApplicationRestartHelper.h"
#include "gpu/RaraPakAvailabilityTask.h"
#include "starpak/RaraPakLibrary.h"
#include "ui/application/LobbyRaraPaks.h"

void RaraPaksGC::add(Text pakName, Ref<Object> user)
{
    if (!_users) {
        _users = make<Map<Text, Ref<Users>>>();
        ApplicationRestartHelper::onNextRestart(&RaraPaksGC::forget);
    }
    if (!isInUse(pakName))
        _users->set(pakName, make<Users>());
    if (auto users = _users->get(pakName); !users->contains(user))
        users->push(user);
}

void RaraPaksGC::remove(Text pakName, Ref<Object> user)
{
    if (!isInUse(pakName))
        return;
    auto users = _users->get(pakName);
    users->remove(user);
    if (!users->isEmpty())
        return;
    _users->remove(pakName);
    // Whoever asked for it next would join a load that has lost its package.
    if (RaraPakAvailabilityTask::isInProgress(pakName))
        LobbyRaraPaks::add(pakName);
    // What the lobby has listed goes with the lobby.
    if (!LobbyRaraPaks::pakNames()->contains(pakName))
        RaraPakLibrary::unregisterLibrary(pakName);
}
