#pragma once

#include "runtime/Runtime.h"

class OrvixRPC;
class OrvixRPCObject;

class OrvixRPCErrorType : public Enum {
    CLASS()
public:
    // IO: no answer came. APPLICATION: the server refused.
    static Constant<OrvixRPCErrorType> IO, APPLICATION;
};

// Why a server call failed.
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
    // The server's; null when no answer came.
    const Text errorCode;
    const Ref<OrvixRPCObject> requestObject;
    const Ref<OrvixRPC> orvixRPC;
};
