#pragma once

#include "runtime/Runtime.h"

// Thrown if no package exports an item with the requested linkage name, or not the package that was asked for it.
class LinkageItemNotFoundError : public Error {
    using Error::Error;
};
