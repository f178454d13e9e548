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

// A tile in one of the lobby's lists. The linkage name of its clip ends with the shape of the list's logos, such as
// "_Square". The package of the tile's content stays loaded as long as the tile exists.
class LobbyListEntryView :
    public Object,
    public virtual Destroyable,
    public virtual Responsive,
    public virtual IdleAnimationPlayer {
    CLASS()
public:
    // Returns whether the lobby can show the entry. Entries without art of their own, such as buddies, can't be shown.
    UNLISTED static bool canShow(const LobbyListEntry& entry);
    static Ref<LobbyListEntryView> create(Ref<LobbyListEntry> entry, Ref<RoomSymbolType> symbolType);
    // Returns the space that a tile takes up, including its share of the gaps. These are the "bounds" of a room's tile.
    static Rectangle measure(Ref<RoomSymbolType> symbolType);

    explicit LobbyListEntryView(Ref<RaraClip> component) : _component(std::move(component)) {}
    PROPERTY Ref<RaraClip> component() const { return _component; }
    PROPERTY void setResponsive(bool responsive) override;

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

// The button that leads into a room, or to a contest in it. Its clip is "com.orvanta.lobby.LobbyListGameEntry". In the
// lobby, it is named "room_" and the room's unique name.
//
// It has a "symbolHolder" for the logo. It may also have: a "nameLabel", which is shown until the logo is loaded; a
// "lock" with the labels "#Locked" and "#Refuse", and in it a "levelLabel" and a "vipLevelLabel"; a "badge" with a
// "label", and a frame for each kind; a "tournamentPanel" with a "topPrizeLabel" and either "entryFee", with an
// "entryFeeLabel", or "freeEntry"; an "idleAnimation".
class LobbyListGameEntryView : public LobbyListEntryView {
    CLASS()
public:
    LobbyListGameEntryView(Ref<LobbyListGameEntry> entry, Ref<Room> room, Ref<RoomSymbolType> symbolType);

    bool isLocked() const { return lacksXpLevel() || lacksVipLevel(); }
    PROPERTY void setResponsive(bool responsive) override;
    bool playIdleAnimation() override;
    void destroy() override;

private:
    void showBadge();
    void showTournament();
    // Shows whether the room is locked.
    void updateLock();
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

// Shows the panel of a feature, or content that the server has scheduled. It uses the clip "LobbyListEntry" of the
// content's own package, scaled to fit. Code that controls this clip finds the entry in its client property
// "lobbyListEntry".
class LobbyListPackageEntryView : public LobbyListEntryView {
    CLASS()
public:
    LobbyListPackageEntryView(Ref<LobbyListEntry> entry, Ref<RoomSymbolType> symbolType);

private:
    void showContent();
    void showComingSoon();
    void reportSeen();

    const Ref<LobbyListEntry> _entry;
    const Ref<RoomSymbolType> _symbolType;
};
