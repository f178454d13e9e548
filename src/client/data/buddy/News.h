#pragma once

#include "rpc/serialization/BaseOrvixRPCObject.h"

// An attack of another player on the player's team of buddies.
class NewsEntry : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Text attackerName;
    RECEIVED Text attackerImageUrl;
};

class StrikeNewsEntry : public NewsEntry {
    CLASS()
public:
    // The program name of the buddy who was frozen; null if a shield has protected the team.
    RECEIVED Text buddy;
};

class SnagNewsEntry : public NewsEntry {
    CLASS()
public:
    RECEIVED double coins = 0;
};

// What has happened while the player was away.
class News : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Ref<List<Ref<NewsEntry>>> entries;
};
