#pragma once

#include "common/gui/StageOrientation.h"
#include "rpc/serialization/BaseOrvixRPCObject.h"

class Container;
class DisplayObject;
class RaraClip;
class RoomSymbolMediaLoaderTask;

// The game that is played in a room.
class RoomType : public Enum {
    CLASS()
public:
    static Constant<RoomType> SlotMachine, Roulette, Blackjack, VideoPoker, Baccarat;

    // The folder below "gpu/core/" with the packages of rooms of this type.
    PROPERTY Text skinDirectory() const;
};

class RoomGroup : public Enum {
    CLASS()
public:
    static Constant<RoomGroup> Plain, VIP;
    static Ref<RoomGroup> from(Text name) { return constantNamed<RoomGroup>(name); }
};

// The shapes in which a room's logo is available.
class RoomSymbolType : public Enum {
    CLASS()
public:
    static Constant<RoomSymbolType> Narrow, Arcade, VIP, Casino, Square, Terminal, Terminal_Mechanic;
    // Returns the type with this name. Throws an error if there is none.
    static Ref<RoomSymbolType> fromName(Text name);

    // The last part of the linkage names of the clips that contain such a logo.
    PROPERTY Text roomLoaderFqdnSuffix() const;
    PROPERTY Text lobbyListFeatureSuffix() const;
};

// A room in which the player can play one game. Rooms are opened from the lobby.
class Room : public BaseOrvixRPCObject {
    CLASS()
public:
    Room();

    RECEIVED double id = 0;
    RECEIVED Text uniqueName;
    // The room's name in the assets. In lower case, it is also the name of the room's folders and files. If the server
    // sends a path instead of a name, it is read as an empty text.
    RECEIVED Text assetName;
    // The name of the slot machine in the code.
    RECEIVED_AS("clientServiceName") Text serviceName;
    RECEIVED Text uiDisplayName;
    RECEIVED Ref<StageOrientation> mobileDeviceOrientation;
    RECEIVED Ref<RoomGroup> roomGroup;
    // What the loading screen shows next to the logo, under the keys "leftArea" and "rightArea".
    RECEIVED Ref<Record> loaderBehaviour;
    RECEIVED Ref<RoomType> roomType;
    RECEIVED Text wideLogoUrl;

    int lobbyEntryMinLevelNumber = 1;
    Ref<DisplayObject> comingSoonDisplayObject;
    Text version;

    bool equals(Ref<Room> other) const { return other && other->id == id; }

    // ---- Orientation ----
    Ref<StageOrientation> getMobileDeviceOrientation() const { return mobileDeviceOrientation; }
    // Returns the orientation on this device. It is always landscape on desktops, and that of the lobby if the server
    // has not sent one.
    Ref<StageOrientation> getDeviceOrientationByClientType() const;
    bool isDisplayOrientationSameAsDeviceNative() const;
    // The orientation on phones and tablets, even if the game runs on a desktop.
    bool isLandscape() const { return mobileDeviceOrientation == StageOrientation::Landscape; }
    bool isPortrait() const { return mobileDeviceOrientation == StageOrientation::Portrait; }

    // ---- Logo ----
    PROPERTY Text narrowSymbolFqdn() const { return getRoomSymbolFqdn(RoomSymbolType::Narrow); }
    PROPERTY Text arcadeSymbolFqdn() const { return getRoomSymbolFqdn(RoomSymbolType::Arcade); }
    PROPERTY Text casinoSymbolFqdn() const { return getRoomSymbolFqdn(RoomSymbolType::Casino); }
    PROPERTY Text terminalSymbolFqdn() const { return getRoomSymbolFqdn(RoomSymbolType::Terminal); }
    PROPERTY Text squareSymbolFqdn() const { return getRoomSymbolFqdn(RoomSymbolType::Square); }
    Text getRoomSymbolFqdn(Ref<RoomSymbolType> type) const;
    // Returns the package with the logo of this type, or with the wide logo if the type is null.
    Text getRoomSymbolPakName(Ref<RoomSymbolType> type) const;
    // Creates the clip with this type of logo. Returns null and logs an error if the package is not loaded or doesn't
    // contain the logo.
    Ref<RaraClip> createRoomSymbolBySymbolType(Ref<RoomSymbolType> type, Text pakName = nullptr);
    // Returns a task that loads the package and replaces the contents of the parent with the logo.
    Ref<RoomSymbolMediaLoaderTask> getRoomSymbolMediaLoaderTask(Ref<Container> parent, Ref<RoomSymbolType> type);

    Ref<OrvixRPCObject> fromJSONObject(Ref<JSONObject> jsonObject) override;
};

class SlotRoom : public Room {
    CLASS()
public:
    // Whether friends can play matches in this room.
    RECEIVED bool supportMatch = false;
    RECEIVED Text freeSpinsLogoUrl, bonusGameLogoUrl;
};

// Controls when a slot room tells the player about the room that the next level unlocks.
class UnlockRoomHint : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED int displayTimeInMs = 0;
    RECEIVED int timeAfterLevelUpInSecs = 0;
};
