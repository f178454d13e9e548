#pragma once

#include "tests/journeys/Journey.h"

// A journey on a desktop. Popups are largest there, so the journey shows whether their headings and close buttons still
// fit on the screen.
struct DesktopJourney : Journey {
    DesktopJourney() { device = kDesktop; }
};
