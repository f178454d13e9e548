#pragma once

#include "ui/rooms/load/RemoteAsset.h"

// The packages that were loaded for the room, and go with it.
class RoomRaraPaks : public Object {
    CLASS()
public:
    PROPERTY static Ref<List<Text>> pakNames();
    static void add(Text name);
    static void addAll(Ref<RemoteAssets> assets);
    // Out of the cache too, when a developer has asked for that.
    static void unregisterAllPaks();

private:
    static void deleteFromCache(Ref<List<Text>> names);
    static inline Ref<List<Text>> _pakNames;
};
