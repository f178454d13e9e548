/*
 * Brings together two ids that arrive independently, the phone's and the server's, and sends the
 * phone's to the server if they differ. The phone's id and the flag of a successful start are
 * static and outlast a service object, while the server's id belongs to one object and comes with
 * its first login. Each arrival leads to compare, which acts once both are there. init must have
 * run for the phone's answer to reach this object, since it sets _current.
 */
#include "services/device/IDFAService.h"

#include "GameProperties.h"
#include "Platform.h"
#include "common/utils/AspectHooks.h"
#include "data/app/ApplicationLoginResponse.h"
#include "platform/extensions/Adverts.h"
#include "platform/log/Log.h"
#include "rpc/OrvixRPC.h"
#include "rpc/dynamicObjects/DynamicValues.h"
#include "services/device/NexesManager.h"
#include "services/lobby/ApplicationLoginResponseMessage.h"

static bool isIgnored(Ref<NexName> name) { return NexesManager::instance()->isIgnoreNex(name); }

static constinit Log idLog(IDFAService::record);

void IDFAService::init()
{
    _current = this;
    if (_isStarted || !Platform::current->isAndroidOrIos() || isIgnored(NexName::IDFA))
        return;
    try {
        idLog.info("Adverts init");
        AdvertisingId::the().start();
        idLog.info("Advertising id version: {0}", AdvertisingId::the().version());
        idLog.info("Adverts init - Retrieve Ad Id");
        retrieveAdId();
        _isStarted = true;
    } catch (const Error& error) {
        idLog.error("Adverts Service init error::{0}", error.message());
    }
}

void IDFAService::destroyByContext()
{
    // If a newer service has already taken over, the end of the old one must not clear it.
    if (_current == this)
        _current = nullptr;
}

void IDFAService::retrieveAdId()
{
    if (notifyAspect<"IDFAService.retrieveAdId">(this))
        return;
    AdvertisingId::the().received->add(&IDFAService::onAdvertisingId);
    AdvertisingId::the().request();
}

void IDFAService::onAdvertisingId(Text id)
{
    _deviceId = id;
    _hasDeviceId = true;
    idLog.info("Received the advertising id: {0}", id);
    if (_current)
        _current->compare();
}

void IDFAService::onApplicationLoginResponseMessage(Ref<ApplicationLoginResponseMessage> message)
{
    auto login = as<MobileApplicationLoginResponse>(message->response());
    if (!message->firstLogin() || !login)
        return;
    _serverId = login->advertisingId;
    _hasServerId = true;
    compare();
}

void IDFAService::compare()
{
    idLog.info("Comparing device and server advertising Ids. deviceId={0}, serverId={1}, deviceArrived={2}, "
               "serverArrived={3}",
        _deviceId, _serverId, _hasDeviceId, _hasServerId);
    // _hasServerId tells a server that has no id from one that hasn't answered yet. In the first
    // case the phone's id is sent.
    if (!_hasServerId || _deviceId.isNull() || _deviceId == _serverId)
        return;
    idLog.info("Sending new AdvertisingId to server");
    _serverId = _deviceId;
    auto ids =
        make<GenericData>()->add("deviceUUID", GameProperties::getDeviceNativeId())->add("advertisingId", _deviceId);
    make<OrvixRPC>("userFacade", "updateAdvertisingId", ids)->call();
}
