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
    // If the package is unloaded while it is still loading, the next user would wait for a package that is gone.
    if (RaraPakAvailabilityTask::isInProgress(pakName))
        LobbyRaraPaks::add(pakName);
    // Packages in the lobby's list are unloaded with the lobby.
    if (!LobbyRaraPaks::pakNames()->contains(pakName))
        RaraPakLibrary::unregisterLibrary(pakName);
}
