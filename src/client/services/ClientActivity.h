#pragma once

#include "runtime/Runtime.h"

// Something that a player's client did, for the analysts: its type, and up to five texts.
class ClientActivity : public Object {
    CLASS()
public:
    explicit ClientActivity(Text activityType) : activityType(std::move(activityType)) {}

    // Into the next free place.
    Ref<ClientActivity> log(Text text)
    {
        if (texts->size() < 5)
            texts->push(text);
        return this;
    }

    const Text activityType;
    const Ref<List<Text>> texts = make<List<Text>>();
};
