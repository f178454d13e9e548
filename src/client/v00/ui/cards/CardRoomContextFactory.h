#pragma once

#include "gameBase/IRoomContext.h"

// Knows the rooms of one card game by their service names.
class CardRoomContextFactory : public Object, public virtual IRoomContextFactory {
    CLASS()
public:
    Ref<IRoomContext> createRoomContext(Text name) override;

protected:
    const Ref<Map<Text, Ref<Class>>> _contextClasses = make<Map<Text, Ref<Class>>>();
};
