#pragma once

#include "platform/display/DisplayObject.h"

class Log;

class DebugUtils : public Object {
    CLASS()
public:
    // Into the log, or on the console while the logger is not at DEBUG. Nothing without a logger.
    static void printDisplayObjectProps(Ref<DisplayObject> displayObject, Text name, Log* logger = nullptr);
    // On the screen.
    static void printDisplayObjectPropsExtra(Ref<DisplayObject> displayObject, Text name, Log* logger = nullptr);

    // "63.50MB"
    static Text megaByteToString(double memory);
    static Text getTotalMemoryInMB();
    static Text getFreeMemoryInMB();
    static double getPrivateMemoryInMB();
    static Text getPrivateMemoryInMBStr() { return megaByteToString(getPrivateMemoryInMB()); }

    static void printVector(Value) {}
};
