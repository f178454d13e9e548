#pragma once

#include "runtime/Runtime.h"

class DisplayObject;

// Writes the visible part of a display tree to the log, one object per line. For developers.
class ContainerAnalyzer : public Object {
    CLASS()
public:
    void analyzeDisplayObject(Ref<DisplayObject> displayObject);
    void analyzeDisplayObjectImpl(Ref<DisplayObject> displayObject);

    // The depth of the object that is being written.
    PROPERTY int level() const { return _level; }
    PROPERTY int count() const { return _count; }
    PROPERTY Text text() const { return _text; }

private:
    int _level = 0;
    int _count = 0;
    std::string _text;
};
