#pragma once

#include "runtime/Runtime.h"

// The packages that a task is about to load, as a numbered list for the log.
class PakLogBuilder : public Object {
    CLASS()
public:
    void log(Text url) { _text += Text("    ") + _index++ + ". " + url + "\n"; }
    PROPERTY const Text& text() const { return _text; }

private:
    int _index = 1;
    Text _text = "";
};
