#pragma once

#include "common/gui/StageOrientation.h"
#include "rpc/serialization/BaseOrvixRPCObject.h"

class Container;
class DisplayObject;
class RaraClip;
class RoomSymbolMediaLoaderTask;

// Which game is played in a room.
class RoomType : public Enum {
    CLASS()
public:
    static Constant<RoomType> SlotMachine, Roulette, Blackjack, VideoPoker, Baccarat;

    // Below "gpu/core/": where the packages of such rooms are.
    PROPERTY Text skinDirectory() const;
};

class RoomGroup : public Enum {
    CLASS()
public:
    static Constant<RoomGroup> Plain, VIP;
    static Ref<RoomGroup> from(Text name) { return constantNamed<RoomGroup>(name); }
};

// The shapes in which a room has its logo.
class RoomSymbolType : public Enum {
    CLASS()
public:
    static Constant<RoomSymbolType> Narrow, Arcade, VIP, Casino, Square, Terminal, Terminal_Mechanic;
    // An error for any other name, and for null.
    static Ref<RoomSymbolType> fromName(Text name);

    // End the linkage names of what holds such a logo.
    PROPERTY Text roomLoaderFqdnSuffix() const;
    PROPERTY Text lobbyListFeatureSuffix() const;
};

// A game that the player can enter from the lobby.
class Room : public BaseOrvixRPCObject {
    CLASS()
public:
    Room();

    RECEIVED double id = 0;
    RECEIVED Text uniqueName;
    // In lower case it names the folders and files of the room. One that would lead elsewhere is read as "".
    RECEIVED Text assetName;
    // The key of the machine.
    RECEIVED_AS("clientServiceName") Text serviceName;
    RECEIVED Text uiDisplayName;
    RECEIVED Ref<StageOrientation> mobileDeviceOrientation;
    RECEIVED Ref<RoomGroup> roomGroup;
    // What the room loader shows beside the logo: "leftArea", "rightArea".
    RECEIVED Ref<Record> loaderBehaviour;
    RECEIVED Ref<RoomType> roomType;
    RECEIVED Text wideLogoUrl;

    int lobbyEntryMinLevelNumber = 1;
    Ref<DisplayObject> comingSoonDisplayObject;
    Text version;

    bool equals(Ref<Room> other) const { return other && other->id == id; }

    // ---- How it is held ----
    Ref<StageOrientation> getMobileDeviceOrientation() const { return mobileDeviceOrientation; }
    // On this device: a desktop has one way, and a room for which none was sent is held like the lobby.
    Ref<StageOrientation> getDeviceOrientationByClientType() const;
    bool isDisplayOrientationSameAsDeviceNative() const;
    // On phones, whatever this device is.
    bool isLandscape() const { return mobileDeviceOrientation == StageOrientation::Landscape; }
    bool isPortrait() const { return mobileDeviceOrientation == StageOrientation::Portrait; }

    // ---- Its logo ----
    PROPERTY Text narrowSymbolFqdn() const { return getRoomSymbolFqdn(RoomSymbolType::Narrow); }
    PROPERTY Text arcadeSymbolFqdn() const { return getRoomSymbolFqdn(RoomSymbolType::Arcade); }
    PROPERTY Text casinoSymbolFqdn() const { return getRoomSymbolFqdn(RoomSymbolType::Casino); }
    PROPERTY Text terminalSymbolFqdn() const { return getRoomSymbolFqdn(RoomSymbolType::Terminal); }
    PROPERTY Text squareSymbolFqdn() const { return getRoomSymbolFqdn(RoomSymbolType::Square); }
    Text getRoomSymbolFqdn(Ref<RoomSymbolType> type) const;
    // The wide one for null.
    Text getRoomSymbolPakName(Ref<RoomSymbolType> type) const;
    // Null, and a line in the log, when the package is not loaded or has no logo.
    Ref<RaraClip> createRoomSymbolBySymbolType(Ref<RoomSymbolType> type, Text pakName = nullptr);
    // Loads the package, and puts the logo in place of what the parent holds.
    Ref<RoomSymbolMediaLoaderTask> getRoomSymbolMediaLoaderTask(Ref<Container> parent, Ref<RoomSymbolType> type);

    Ref<OrvixRPCObject> fromJSONObject(Ref<JSONObject> jsonObject) override;
};

class SlotRoom : public Room {
    CLASS()
public:
    // Friends can play matches in it.
    RECEIVED bool supportMatch = false;
    RECEIVED Text freeSpinsLogoUrl, bonusGameLogoUrl;
};

// When a slot room tells of the room that opens with the next level.
class UnlockRoomHint : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED int displayTimeInMs = 0;
    RECEIVED int timeAfterLevelUpInSecs = 0;
};
