#pragma once

#include "runtime/Runtime.h"

// Codes that the server reserves for what every client must react to.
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
