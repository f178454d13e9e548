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

// An empty vertical list in the place of the marker, which is hidden.
Ref<InstalledScrollPane> installListOver(Ref<DisplayObject> marker, Ref<RaraClip> scrollBar);
// Keeps the list between its new ends. The bar is seen only when there is something to scroll.
void setListLength(Ref<ScrollPane> pane, Ref<ScrollBar> bar, double length);

// A row of two friends, "friend0" and "friend1", each with "nameLabel", "profileImage", a "selectButton" and the marks
// "selectedMark" and "sentMark". It has a clip only while it is near what is seen.
class SendGiftListEntryView : public Object, public virtual Destroyable {
    CLASS()
public:
    using OnSelected = Function<void(Ref<BasicUser>, bool)>;

    SendGiftListEntryView(OnSelected onSelected, Ref<RaraClipsImageCache> imageCache, Text linkage);
    static double getHeight(Text linkage);

    double position = 0;
    // The right one may be null.
    void update(Ref<BasicUser> left, bool isLeftSelected, Ref<BasicUser> right, bool isRightSelected, bool selectable);
    // Whether more friends can be selected.
    void updateSelectable(bool selectable);

    // Answers whether its clip is new, and has to be placed.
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

// Lets the player pick friends, by name or all at once, and sends each a gift. Then it closes its popup.
class SendGiftsTab : public Object, public virtual ITabContent {
    CLASS()
public:
    static constexpr int MAX_FRIENDS_TO_SEND = 50;

    // It makes its clip by the linkage name; without one it takes the clip that is given.
    SendGiftsTab(Ref<BaseMessagePopup> popup, Text componentLinkage, Ref<RaraClip> component, Text entryLinkage,
        Text emptyLinkage);

    // Lists only those who don't play the game yet.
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
    // Null while it is not built.
    Ref<Users> _selection;
    std::vector<Ref<SendGiftListEntryView>> _rows;
    double _rowHeight = 0;
    // The rows that have their clips, without the last.
    int _firstNearRow = 0, _endOfNearRows = 0;
    bool _isHolderShown = false, _isSending = false;
};
