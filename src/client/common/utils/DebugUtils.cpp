/*
 * Builds one-line descriptions of display objects and of memory use. Both descriptions of objects
 * end in print(), which chooses between the logger and the console. The memory functions divide
 * byte counts by 1024 * 1024 before any formatting.
 */
#include "common/utils/DebugUtils.h"

#include "common/gui/GuiUtils.h"
#include "platform/application/Application.h"
#include "platform/display/Container.h"
#include "platform/log/Log.h"

constexpr double kMegaByte = 1024 * 1024;

static void print(const Text& text, Log* logger)
{
    if (!logger)
        return;
    // The text is an argument for "{0}" and not the pattern itself, so an object's name never
    // becomes part of the pattern. The console gets the text only when debug messages are off, so
    // it isn't written twice.
    if (logger->isDebugEnabled())
        logger->debug("{0}", text);
    else
        std::puts(text.chars());
}

void DebugUtils::printDisplayObjectProps(Ref<DisplayObject> displayObject, Text name, Log* logger)
{
    print("printDisplayObjectProps::  " + name + " properties: width=" + displayObject->width()
            + ", height=" + displayObject->height() + ", x=" + displayObject->x() + ", y=" + displayObject->y()
            + ", scaleX=" + displayObject->scaleX() + ", scaleY=" + displayObject->scaleY(),
        logger);
}

void DebugUtils::printDisplayObjectPropsExtra(Ref<DisplayObject> displayObject, Text name, Log* logger)
{
    Text text = "printDisplayObjectPropsExtra::  " + name + " properties: visible=" + displayObject->visible();
    if (auto parent = displayObject->parent()) {
        // x and y are measured inside the parent, so the parent has to convert them, not the
        // object itself. An object without a parent has no such position, and its description ends
        // after the visibility.
        Point global = parent->localToGlobal({displayObject->x(), displayObject->y()});
        text += Text(", globalX=") + global.x + ", globalY=" + global.y + ", globalScaleX="
            + GuiUtils::getRealScaleX(displayObject) + ", globalScaleY=" + GuiUtils::getRealScaleY(displayObject);
    }
    print(text, logger);
}

Text DebugUtils::megaByteToString(double memory)
{
    // The number must already be in megabytes: 66584576 bytes are divided to 63.5 by the caller
    // and become "63.50MB" here. snprintf cuts off a text that doesn't fit into the 64 bytes.
    char text[64];
    std::snprintf(text, sizeof text, "%.2fMB", memory);
    return text;
}

Text DebugUtils::getTotalMemoryInMB() { return megaByteToString(Application::the().totalMemory() / kMegaByte); }
Text DebugUtils::getFreeMemoryInMB() { return megaByteToString(Application::the().freeMemory() / kMegaByte); }
double DebugUtils::getPrivateMemoryInMB() { return Application::the().privateMemory() / kMegaByte; }
