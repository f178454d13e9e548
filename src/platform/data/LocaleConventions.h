#pragma once

#include "platform/data/Locale.h"

#include <clocale>

// Returns the signs with which a locale of the C library writes numbers.
NumberSigns signsOf(const lconv& conventions);
