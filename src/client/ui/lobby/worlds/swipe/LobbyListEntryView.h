#pragma once

#include "common/gui/Destroyable.h"
#include "common/gui/Responsive.h"
#include "runtime/Geometry.h"
#include "ui/application/IdleAnimationPlayer.h"

class ITask;
class LobbyListEntry;
class LobbyListGameEntry;
class RaraClip;
class Room;
class RoomSymbolType;
class SmartButton;

// A tile of a lobby list. Its clip has a linkage name that ends with the shape of the list's logos, such as "_Square".
// The package that it shows is held for as long as it lives.
class LobbyListEntryView :
    public Object,
    public virtual Destroyable,
    public virtual Responsive,
    public virtual IdleAnimationPlayer {
    CLASS()
public:
    // Not what has no art of its own, as a buddy.
    UNLISTED static bool canShow(const LobbyListEntry& entry);
    static Ref<LobbyListEntryView> create(Ref<LobbyListEntry> entry, Ref<RoomSymbolType> symbolType);
    // What a tile takes, with its share of the gaps: the "bounds" of a room's tile.
    static Rectangle measure(Ref<RoomSymbolType> symbolType);

    explicit LobbyListEntryView(Ref<RaraClip> component) : _component(std::move(component)) {}
    PROPERTY Ref<RaraClip> component() const { return _component; }
    PROPERTY void setResponsive(bool responsive) override;
    // When the player's levels, or what the entry asks of them, have changed.
    virtual void updateLock() {}

    bool playIdleAnimation() override;
    void resumeLoopingIdleAnimation() override {}
    void stopLoopingIdleAnimation() override {}
    void destroy() override;

protected:
    void load(Text pakName, Ref<ITask> task);

    const Ref<RaraClip> _component;

private:
    Text _pakName;
    Ref<ITask> _loadTask;
};

// "com.orvanta.lobby.LobbyListGameEntry": the button that leads into a room, or to a contest in it. In the lobby it is
// named "room_" and the room's unique name.
//
// It has a "symbolHolder" for the logo, and may have: a "nameLabel" below that, for as long as there is no logo; a
// "lock" with the labels "#Locked" and "#Refuse", and in it a "levelLabel" and a "vipLevelLabel"; a "badge" with a
// "label", and a frame for each kind; a "tournamentPanel" with a "topPrizeLabel" and either "entryFee",
// with an "entryFeeLabel", or "freeEntry"; an "idleAnimation".
class LobbyListGameEntryView : public LobbyListEntryView {
    CLASS()
public:
    LobbyListGameEntryView(Ref<LobbyListGameEntry> entry, Ref<Room> room, Ref<RoomSymbolType> symbolType);

    bool isLocked() const { return lacksXpLevel() || lacksVipLevel(); }
    void updateLock() override;
    PROPERTY void setResponsive(bool responsive) override;
    bool playIdleAnimation() override;
    void destroy() override;

private:
    void showBadge();
    void showTournament();
    void loadSymbol();
    void onSymbolShown();
    bool lacksXpLevel() const;
    bool lacksVipLevel() const;

    void onMouseOver();
    void onClicked();
    void enterRoom();

    const Ref<LobbyListGameEntry> _entry;
    const Ref<Room> _room;
    const Ref<RoomSymbolType> _symbolType;
    Ref<SmartButton> _button;
    Ref<RaraClip> _symbolHolder, _symbol;
};

// A feature's panel, or what the server has scheduled: the clip "LobbyListEntry" of a package of its own, made to fit.
// Those who take that clip over find the entry in its client property "lobbyListEntry".
class LobbyListPackageEntryView : public LobbyListEntryView {
    CLASS()
public:
    LobbyListPackageEntryView(Ref<LobbyListEntry> entry, Ref<RoomSymbolType> symbolType);

private:
    void showContent();
    void showComingSoon();
    void reportSight();

    const Ref<LobbyListEntry> _entry;
    const Ref<RoomSymbolType> _symbolType;
};
