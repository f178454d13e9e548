#pragma once

#include "runtime/Runtime.h"

// No package, or not the one that was asked, exports such a thing under that name.
class LinkageItemNotFoundError : public Error {
    using Error::Error;
};
