/*
 * Gives the dummy service no permission task: callers get null.
 */
#include "services/pushnotifications/PushNotificationsService.h"

#include "services/pushnotifications/MobilePushNotificationsService.h"

Ref<ITask> DummyPushNotificationsService::getRequestPushAuthorisationTask() { return nullptr; }
