#pragma once

#include "common/gui/TabbedPane2.h"

class BaseMessagePopup;
class BasicUser;
class DisplayObject;
class ITask;
class InputTextField;
class InstalledScrollPane;
class RaraClipsImageCache;
class ScrollBar;
class ScrollPane;
class SmartButton;

// Creates an empty vertical list in the place of the marker, and hides the marker.
Ref<InstalledScrollPane> installListOver(Ref<DisplayObject> marker, Ref<RaraClip> scrollBar);
// Sets the length of the list's content. The scroll bar is only visible if there is something to scroll.
void setListLength(Ref<ScrollPane> pane, Ref<ScrollBar> bar, double length);

// A row with two friends, "friend0" and "friend1". Each has "nameLabel", "profileImage", a "selectButton",
// "selectedMark" and "sentMark". The row only has a clip while it is near the visible part of the list.
class SendGiftListEntryView : public Object, public virtual Destroyable {
    CLASS()
public:
    using OnSelected = Function<void(Ref<BasicUser>, bool)>;

    SendGiftListEntryView(OnSelected onSelected, Ref<RaraClipsImageCache> imageCache, Text linkage);
    static double getHeight(Text linkage);

    double position = 0;
    // Shows two friends in the row. The right one may be null.
    void update(Ref<BasicUser> left, bool isLeftSelected, Ref<BasicUser> right, bool isRightSelected, bool selectable);
    // Sets whether more friends can be selected.
    void updateSelectable(bool selectable);

    // Creates the row's clip if there is none. Returns true if the caller has to place the new clip.
    bool onEntryIsVisible();
    void onEntryIsHidden();
    PROPERTY Ref<RaraClip> component() const { return _component; }
    void destroy() override { onEntryIsHidden(); }

private:
    void drawFriend(int side);
    void drawState(int side);
    void toggle(int side);
    Ref<RaraClip> half(int side) const;

    const OnSelected _onSelected;
    const Ref<RaraClipsImageCache> _imageCache;
    const Text _linkage;
    Ref<RaraClip> _component;
    std::array<Ref<BasicUser>, 2> _friends;
    std::array<bool, 2> _isSelected{};
    bool _selectable = true;
};

// Lets the player choose friends, by name or all at once, and sends each of them a gift. Then closes its popup.
class SendGiftsTab : public Object, public virtual ITabContent {
    CLASS()
public:
    static constexpr int MAX_FRIENDS_TO_SEND = 50;

    // If componentLinkage isn't null, the tab creates its clip with this linkage name. Otherwise, it uses the given
    // component.
    SendGiftsTab(Ref<BaseMessagePopup> popup, Text componentLinkage, Ref<RaraClip> component, Text entryLinkage,
        Text emptyLinkage);

    // Whether only friends who don't play the game yet are listed.
    bool inviteNonAppFriendsMode = false;

    void beforeShow() override;
    void tabShown() override;
    void afterHidden() override { destroy(); }
    PROPERTY Ref<RaraClip> component() override { return _component; }
    void destroy() override;

private:
    using Users = List<Ref<BasicUser>>;

    void onFriendsLoaded();
    void showEmptyState();
    Ref<Users> friendsOfTab() const;
    Ref<Users> shownFriends() const;

    void render();
    void renderSelectable();
    void renderSendControls();
    void updateVisibleRows();

    void onFriendSelected(Ref<BasicUser> user, bool selected);
    void selectAll();
    void send();

    const Ref<BaseMessagePopup> _popup;
    const Text _componentLinkage, _entryLinkage, _emptyLinkage;
    Ref<RaraClip> _component, _sendButtonHolder;
    Ref<InputTextField> _searchField;
    Ref<SmartButton> _sendButton, _selectAllButton;
    Ref<ScrollPane> _scrollPane;
    Ref<ScrollBar> _scrollBar;
    Ref<RaraClipsImageCache> _imageCache;
    Ref<ITask> _initTask;
    // The friends whom the player has selected, or null while the tab isn't built.
    Ref<Users> _selection;
    std::vector<Ref<SendGiftListEntryView>> _rows;
    double _rowHeight = 0;
    // The rows from _firstNearRow up to, but not including, _endOfNearRows have clips.
    int _firstNearRow = 0, _endOfNearRows = 0;
    bool _isHolderShown = false, _isSending = false;
};
