/*
 * Holds the server's error codes as text constants and returns them in lists that are built anew
 * on each call, so a caller that changes its list doesn't affect the others.
 */
#pragma once

#include "runtime/Runtime.h"

// Error codes of the server that every client must handle.
class ErrorCodes : public Object {
    CLASS()
public:
    static constexpr const char* VERSION_NOT_SUPPORTED_CODE = "###VERSION_NOT_SUPPORTED###";
    static constexpr const char* PLAYING_ON_DIFFERENT_DEVICE = "###PLAYING_ON_DIFFERENT_DEVICE###";

    PROPERTY static Ref<List<Text>> allErrorCodes()
    {
        return make<List<Text>>(std::initializer_list<Text>{VERSION_NOT_SUPPORTED_CODE, PLAYING_ON_DIFFERENT_DEVICE});
    }
    PROPERTY static Ref<List<Text>> specialHandledErrorCodes() { return make<List<Text>>(); }
};
