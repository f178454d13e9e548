#pragma once

#include "platform/log/Log.h"

// Sends a report. An error is logged, so that the caller can go on.
template <class Send> void reportSafely(const Class& (*sender)(), const Text& failure, Send send)
{
    try {
        send();
    } catch (const std::exception& error) {
        Log(sender).error("{0}{1}", failure, Error::from(error).stackText());
    }
}
