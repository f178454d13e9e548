#pragma once

#include "runtime/Runtime.h"

class OrvixRPC;
class OrvixRPCObject;

// The two ways in which a server call can fail.
class OrvixRPCErrorType : public Enum {
    CLASS()
public:
    // IO: there was no usable response. APPLICATION: the server reported an error, or a callback couldn't use the data.
    static Constant<OrvixRPCErrorType> IO, APPLICATION;
};

// Describes why a server call failed.
class OrvixRPCError : public Object {
    CLASS()
public:
    OrvixRPCError(Ref<OrvixRPCErrorType> errorType, Text errorCode, Text errorMessage,
        Ref<OrvixRPCObject> requestObject, Ref<OrvixRPC> orvixRPC)
        : errorType(std::move(errorType)), errorMessage(std::move(errorMessage)), errorCode(std::move(errorCode)),
          requestObject(std::move(requestObject)), orvixRPC(std::move(orvixRPC))
    {
    }

    Text toString() const override
    {
        return "OrvixRPCError{_errorType=" + errorType->name() + ",_errorMessage=" + errorMessage
            + ",_errorCode=" + errorCode + "}";
    }

    const Ref<OrvixRPCErrorType> errorType;
    const Text errorMessage;
    // The server's error code; null if the error isn't from the server.
    const Text errorCode;
    const Ref<OrvixRPCObject> requestObject;
    const Ref<OrvixRPC> orvixRPC;
};
