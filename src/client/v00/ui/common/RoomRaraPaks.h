#pragma once

#include "ui/rooms/load/RemoteAsset.h"

// Keeps a list of the packages that were loaded for the open room, and unregisters them when the player leaves it.
class RoomRaraPaks : public Object {
    CLASS()
public:
    PROPERTY static Ref<List<Text>> pakNames();
    static void add(Text name);
    static void addAll(Ref<RemoteAssets> assets);
    // Unregisters all packages that were loaded for the room. Also deletes them from the cache if a developer has
    // requested that.
    static void unregisterAllPaks();

private:
    static void deleteFromCache(Ref<List<Text>> names);
    static inline Ref<List<Text>> _pakNames;
};
