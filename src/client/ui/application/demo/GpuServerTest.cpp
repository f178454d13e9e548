/*
 * Takes over the screen for a test clip with statistics when the system parameter
 * "gpu.server.testing" is exactly "true"; an Error on the way is logged and does not reach the
 * caller of go().
 */
#include "ui/application/demo/GpuServerTest.h"

#include "common/gui/dev/GpuQuickTest.h"
#include "platform/display/Window.h"
#include "platform/log/Log.h"
#include "ui/application/ApplicationPm.h"

bool GpuServerTest::isActive()
{
    return ApplicationPm::instance && ApplicationPm::instance->getSystemParameter("gpu.server.testing") == "true";
}

void GpuServerTest::go()
{
    try {
        GpuQuickTest::takeOverScreen();
        Window::the().showStatistics("left", "top", 4);
        GpuQuickTest::showClip("TEST12345", {20, 20});
    } catch (const Error& error) {
        Log(record).error("{0}", error.stackText());
    }
}
