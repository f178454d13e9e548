#pragma once

#include "platform/display/DisplayObject.h"

class Log;

// Writes details about objects and memory for developers.
class DebugUtils : public Object {
    CLASS()
public:
    // Writes the object's size, position and scale to the log, or to the console if the logger ignores debug messages.
    // Does nothing if the logger is null.
    static void printDisplayObjectProps(Ref<DisplayObject> displayObject, Text name, Log* logger = nullptr);
    // Writes whether the object is visible, and its position and scale on the screen.
    static void printDisplayObjectPropsExtra(Ref<DisplayObject> displayObject, Text name, Log* logger = nullptr);

    // Returns a text such as "63.50MB".
    static Text megaByteToString(double memory);
    static Text getTotalMemoryInMB();
    static Text getFreeMemoryInMB();
    static double getPrivateMemoryInMB();
    static Text getPrivateMemoryInMBStr() { return megaByteToString(getPrivateMemoryInMB()); }

    static void printVector(Value) {}
};
