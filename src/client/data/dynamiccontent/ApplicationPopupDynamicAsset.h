#pragma once

#include "data/dynamiccontent/DynamicAsset.h"

class ApplicationPopupEvent : public Enum {
    CLASS()
public:
    static Constant<ApplicationPopupEvent> LoginToApplication;
};

// A popup that is shown when something happens in the program.
class ApplicationPopupDynamicAsset : public DynamicAsset {
    CLASS()
public:
    virtual bool containsEvent(Ref<ApplicationPopupEvent>) const { return false; }
};
