/*
 * Builds the main context through the given builder and then dispatches a signal, which runs the
 * callbacks that postInit() has collected.
 */
#include "ApplicationContextHelper.h"

#include "ApplicationRestartHelper.h"
#include "platform/log/Log.h"
#include "runtime/Context.h"

static constinit Log logger(ApplicationContextHelper::record);

Ref<Signal<>> ApplicationContextHelper::mainApplicationContextCreated()
{
    // Created on first use and then kept: a restart removes the listeners but not the signal, so
    // the next run dispatches the same one.
    if (!_created)
        _created = ApplicationRestartHelper::createSignal();
    return _created;
}

void ApplicationContextHelper::postInit(Function<void()> callback)
{
    mainApplicationContextCreated()->addOnce(callback);
}

Ref<Context> ApplicationContextHelper::buildContext(Ref<IApplicationContextBuilder> builder)
{
    try {
        auto context = builder->buildApplicationContext();
        mainApplicationContextCreated()->dispatch();
        return context;
    } catch (const std::exception& exception) {
        Error error = Error::from(exception);
        logger.error("Exception in creating Ioc context! message={0}, name=Error, errorID={1}\n\nStacktrace={2}",
            error.message(), error.id(), error.stackText());
        return nullptr;
    }
}
