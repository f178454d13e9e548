/*
 * Decides whether the player starts in a room, which room that is, and whether the tutorial is
 * shown. The answers combine the host variables, the brand, the player's lifetime spins and
 * several sources of a room id. The straight-to-room decision and the room id are each stored when
 * first asked for, so the login response and the advert's data should have arrived before that.
 */
#include "ui/application/tutorial/TutorialHelper.h"

#include "Brand.h"
#include "common/utils/HostVarsManager.h"
#include "data/app/ApplicationLoginResponse.h"
#include "platform/log/Log.h"
#include "pm/LobbyPm.h"
#include "services/appsFlyer/AppsFlyerService.h"
#include "ui/application/ApplicationPm.h"

static constinit Log logger(TutorialHelper::record);

static bool hasNeverSpun() { return ApplicationPm::instance->applicationLoginResponse()->user->lifetimeSpins == 0; }

bool TutorialHelper::isLoadInTutorialMode()
{
    // "ignoreTutorial" is tested first and so wins if both variables are set.
    if (HostVarsManager::getBoolean("ignoreTutorial"))
        return false;
    if (HostVarsManager::getBoolean("displayTutorial"))
        return true;
    // For Mirtaz isLoadAppStraightToRoom() is true for everyone, so the spins must tell new
    // players from old ones.
    return Brand::Mirtaz->isActive() ? hasNeverSpun() : isLoadAppStraightToRoom();
}

bool TutorialHelper::isLoadAppStraightToRoom()
{
    // The optional separates "not decided yet" from false. The first answer stays, even when the
    // player has spun since.
    if (!_isLoadAppStraightToRoom)
        _isLoadAppStraightToRoom = decideStraightToRoom();
    return *_isLoadAppStraightToRoom;
}

bool TutorialHelper::decideStraightToRoom() const
{
    // This edition has no lobby.
    if (Brand::Mirtaz->isActive())
        return true;
    // Without a room id there is nowhere to go, so even "displayTutorial" can't lead past the
    // lobby.
    if (HostVarsManager::getBoolean("ignoreTutorial") || findTutorialRoomId() <= 0)
        return false;
    return hasNeverSpun() || HostVarsManager::getBoolean("displayTutorial");
}

double TutorialHelper::getTutorialRoomId()
{
    if (!_tutorialRoomId)
        _tutorialRoomId = findTutorialRoomId();
    return *_tutorialRoomId;
}

double TutorialHelper::roomIdOf(const Text& uniqueName) const
{
    // A missing name and an unknown room both give 0, which makes findTutorialRoomId go on to its
    // next source.
    auto room = uniqueName ? lobbyPm->getRoomByUniqueName(uniqueName) : nullptr;
    return room ? room->id : 0;
}

// A tester's setting comes first, then the advert through which the player came, then the server's default.
double TutorialHelper::findTutorialRoomId() const
{
    auto found = [](const char* source, const Value& value) { logger.debug("tutorial {0}{1}", source, value); };

    if (double id = HostVarsManager::getNumber("roomId", -1); id > 0) {
        found("roomId from HostVars params: ", id);
        return id;
    }
    if (Text name = HostVarsManager::getString("roomName")) {
        found("roomName from HostVars params: ", name);
        if (double id = roomIdOf(name); id > 0)
            return id;
    }
    if (auto advert = AppsFlyerService::instance ? AppsFlyerService::instance->conversationData() : nullptr) {
        if (double id = advert->getRoomIdFromData(); id > 0) {
            found("roomId from conversationData: ", id);
            return id;
        }
        Text name = advert->getRoomNameFromData();
        found("roomName from conversationData: ", name);
        if (double id = roomIdOf(name); id > 0)
            return id;
    }
    if (tutorialRoomIdFromTrafficSource > 0)
        return tutorialRoomIdFromTrafficSource;
    // The last source is returned as it is, so the result can be 0 or less.
    double id = ApplicationPm::instance->applicationLoginResponse()->tutorialRoomId;
    found("roomId from server: ", id);
    return id;
}
