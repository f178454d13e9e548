#pragma once

#include "runtime/Runtime.h"

class MiniGameData;

// What the player's promotion code gives.
class PromotionData : public Object {
    CLASS()
public:
    PROPERTY Ref<MiniGameData> miniGameData() const { return nullptr; }
};
