#pragma once

#include "rpc/serialization/BaseOrvixRPCObject.h"

// Something that a player's client did, for the analysts: its type, and up to five texts.
class ClientActivity : public BaseOrvixRPCObject {
    CLASS()
public:
    explicit ClientActivity(Text activityType = nullptr) : activityType(std::move(activityType)) {}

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
