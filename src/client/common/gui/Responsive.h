#pragma once

#include "runtime/Class.h"

// A control that can be told to ignore touches.
class Responsive : public Interface {
    INTERFACE()
    PROPERTY virtual void setResponsive(bool responsive) = 0;
};
