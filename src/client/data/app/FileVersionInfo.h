#pragma once

#include "rpc/serialization/BaseOrvixRPCObject.h"

// A version of a file on the server. Only scripts use it.
class FileVersionInfo : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Text filename;
    RECEIVED Text checksum;
    RECEIVED double size = 0;
};
