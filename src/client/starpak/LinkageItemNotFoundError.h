#pragma once

#include "runtime/Runtime.h"

// Thrown if no item with the requested linkage name is found, either in a certain package or in all of them.
class LinkageItemNotFoundError : public Error {
    using Error::Error;
};
