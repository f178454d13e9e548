/*
 * Fetches two packed JSON files and parses them into the login response that the task was given.
 * executeImpl() checks both URLs, then starts the two loaders as one TaskRace and listens to its
 * signals. When the race completes, onLoaded() unpacks and parses the files one after the other.
 * Both parses draw on the same shared object pool, so the order of the steps in onLoaded()
 * matters.
 */
#include "ui/application/LoadAppLoginStaticDataTask.h"

#include "com/kelvark/CoreUtils.h"
#include "common/tasks/TaskRace.h"
#include "data/app/ApplicationLoginResponse.h"
#include "data/app/ApplicationLoginStaticData.h"
#include "platform/log/Log.h"
#include "platform/zip/Zip.h"
#include "rpc/serialization/JSONDecoder.h"
#include "ui/application/loaders/IUrlBytesLoader.h"

static constinit Log logger(LoadAppLoginStaticDataTask::record);

// Many times the size of a large lobby.
constexpr size_t kMostBytes = 32 << 20;

LoadAppLoginStaticDataTask::LoadAppLoginStaticDataTask(Ref<ApplicationLoginResponse> applicationLoginResponse,
    Ref<IUrlBytesLoader> lobbyRoomsDataLoader, Ref<IUrlBytesLoader> assetsVersionLoader)
    : _applicationLoginResponse(std::move(applicationLoginResponse)),
      _lobbyRoomsDataLoader(std::move(lobbyRoomsDataLoader)), _assetsVersionLoader(std::move(assetsVersionLoader))
{
}

void LoadAppLoginStaticDataTask::executeImpl(Ref<ExecutionContext>)
{
    Text rooms = _applicationLoginResponse->appLoginStaticDataUrl;
    auto deployment = _applicationLoginResponse->applicationDeployment;
    // Both URLs are checked before either loader starts, so a response that lacks one of them
    // loads nothing. If the rooms URL is there but the whole deployment is missing, the error
    // names the asset versions.
    if (isBlank(rooms) || !deployment || isBlank(deployment->assetsVersionsUrl)) {
        dispatchError("The login response has no URL for the " + Text(isBlank(rooms) ? "rooms" : "asset versions"));
        return;
    }
    _lobbyRoomsDataLoader->setUrl(rooms);
    _assetsVersionLoader->setUrl(deployment->assetsVersionsUrl);
    auto race = make<TaskRace>("Login Static Data");
    race->appendTask(_assetsVersionLoader);
    race->appendTask(_lobbyRoomsDataLoader);
    race->getErrorSignal()->addOnce(this, &LoadAppLoginStaticDataTask::dispatchError);
    race->getCompleteSignal()->addOnce(this, &LoadAppLoginStaticDataTask::onLoaded);
    race->execute();
}

// The result is only valid until the next call, because its objects come from a shared pool.
static Ref<JSONObject> readFile(const char* name, const Ref<IUrlBytesLoader>& loader)
{
    int start = CoreUtils::getTimer2();
    Text text = Zip::unpack(loader->byteArray(), nullptr, kMostBytes)->text();
    logger.info("Uncompressing {0} json took: {1}, ms", name, CoreUtils::getTimer2() - start);
    auto pool = JSONDecoderObjectPool::sharedInstance();
    // Takes back the objects of the previous parse, so that this one can use them again.
    pool->reset();
    return JSONObject::fromString(text, pool);
}

void LoadAppLoginStaticDataTask::onLoaded()
{
    try {
        auto data = make<ApplicationLoginStaticData>();
        // The rooms must be read into the data object before the second readFile() below, which
        // resets the pool that their JSON objects come from.
        data->fromJSONObject(readFile("Lobby Rooms", _lobbyRoomsDataLoader));
        _applicationLoginResponse->lobbyRooms = data->rooms;
        _applicationLoginResponse->applicationDeployment->parse(readFile("Assets Version", _assetsVersionLoader));
        JSONDecoderObjectPool::sharedInstance()->reset();
    } catch (const std::exception& error) {
        dispatchError("The login's static data can't be read: " + Error::from(error).message());
        return;
    }
    // Stands outside the try block, so that an exception from a listener isn't reported as
    // unreadable data after the task has completed.
    dispatchComplete();
}
