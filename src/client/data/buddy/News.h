#pragma once

#include "rpc/serialization/BaseOrvixRPCObject.h"

// Something that another player did to the team.
class NewsEntry : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Text attackerName;
    RECEIVED Text attackerImageUrl;
};

class StrikeNewsEntry : public NewsEntry {
    CLASS()
public:
    // The program name of who was frozen; null when a shield took the strike.
    RECEIVED Text buddy;
};

class SnagNewsEntry : public NewsEntry {
    CLASS()
public:
    RECEIVED double coins = 0;
};

// What happened while the player was away.
class News : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Ref<List<Ref<NewsEntry>>> entries;
};
