/*
 * Shows friends two to a row, lets the player pick some of them and hands the picks to a sending
 * task. beforeShow() builds the controls and starts the task that loads the friends; when that
 * ends, render() fits _rows to the friends who match the search. A row is a light object that
 * holds its friends and flags, while its clip exists only near the visible area and is managed by
 * updateVisibleRows(). _selection holds the picks for the whole tab, and the rows show copies of
 * its state, so changes to it have to be passed on to them.
 */
#include "ui/inbox/SendGiftsTab.h"

#include "Platform.h"
#include "common/gui/ContainerUtils.h"
#include "common/gui/GuiUtils.h"
#include "common/gui/SmartButton.h"
#include "common/gui/scrollpane/ScrollBar.h"
#include "common/gui/scrollpane/ScrollPane.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/ClipUtils.h"
#include "common/utils/DestroyUtils.h"
#include "common/utils/ListSearch.h"
#include "gameBase/popups/BaseMessagePopup.h"
#include "pm/GiftSendDates.h"
#include "pm/PlayerFriendsPm.h"
#include "pm/friends/LoadUserFriendsTask.h"
#include "pm/friends/SendToFriendsTask.h"
#include "services/facebook/FacebookService.h"
#include "starpak/ui/InputTextField.h"
#include "starpak/ui/RaraClip.h"
#include "ui/application/imageCache/RaraClipsImageCache.h"
#include "ui/application/sounds/LobbySoundPlayer.h"

Ref<InstalledScrollPane> installListOver(Ref<DisplayObject> marker, Ref<RaraClip> scrollBar)
{
    // The marker only tells where the list goes and how large it is. The pane takes its place in
    // the drawing order.
    marker->setVisible(false);
    auto pane = make<ScrollPane>(make<Container>(), Rectangle{0, 0, marker->width(), marker->height()}, ScrollAxis::Y);
    GuiUtils::setLocation(pane->component(), GuiUtils::location(marker));
    GuiUtils::addChildAbove(marker, pane->component());
    auto bar = make<ScrollBar>(scrollBar, ScrollAxis::Y);
    bar->setScrollPane(pane);
    bar->init();
    return make<InstalledScrollPane>(pane, bar);
}

void setListLength(Ref<ScrollPane> pane, Ref<ScrollBar> bar, double length)
{
    pane->setContentHeightOrWidth(length);
    // A shorter list can leave the old position past its end, so the position is set again under
    // the new length.
    pane->changeContentPosition(pane->contentPos());
    // Content that just fits needs no bar: with 400 visible, a length of 400 hides it and 401
    // shows it.
    if (bar && bar->component())
        bar->component()->setVisible(length > pane->viewPortSize());
}

static bool canGetGift(const BasicUser& user)
{
    return GiftSendDates::isGiftSendingPossible(user.userIdOrFbIdOrInvitableId());
}

// ---- A row ----

SendGiftListEntryView::SendGiftListEntryView(OnSelected onSelected, Ref<RaraClipsImageCache> imageCache, Text linkage)
    : _onSelected(onSelected), _imageCache(imageCache), _linkage(linkage)
{
}

double SendGiftListEntryView::getHeight(Text linkage)
{
    // Measures a clip that is made only for this, since the row height is needed before there are
    // rows.
    auto clip = GuiUtils::createClip(linkage);
    auto bounds = ContainerUtils::fishAndHideDimension(clip);
    return bounds ? bounds->height : clip->height();
}

void SendGiftListEntryView::update(
    Ref<BasicUser> left, bool isLeftSelected, Ref<BasicUser> right, bool isRightSelected, bool selectable)
{
    // Kept even without a clip, so onEntryIsVisible() can draw the row later.
    _friends = {left, right};
    _isSelected = {isLeftSelected, isRightSelected};
    _selectable = selectable;
    for (int side = 0; _component && side < 2; ++side)
        drawFriend(side);
}

void SendGiftListEntryView::updateSelectable(bool selectable)
{
    _selectable = selectable;
    for (int side = 0; _component && side < 2; ++side)
        drawState(side);
}

bool SendGiftListEntryView::onEntryIsVisible()
{
    // The result is true only for a new clip, which tells the caller to add it to the list.
    if (_component)
        return false;
    _component = GuiUtils::createClip(_linkage);
    ContainerUtils::hideObject(_component, "bounds");
    for (int side : {0, 1}) {
        half(side)->fishSmartButton("selectButton")->clicked()->add(this, &SendGiftListEntryView::toggle, side);
        drawFriend(side);
    }
    return true;
}

void SendGiftListEntryView::onEntryIsHidden()
{
    if (!_component)
        return;
    for (int side : {0, 1}) {
        _imageCache->unloadImageHolder(half(side)->fishRaraClip("profileImage"));
        half(side)->fishSmartButton("selectButton")->destroy();
    }
    std::exchange(_component, nullptr)->removeFromParent();
}

Ref<RaraClip> SendGiftListEntryView::half(int side) const
{
    return _component->fishRaraClip(side ? "friend1" : "friend0");
}

void SendGiftListEntryView::drawFriend(int side)
{
    auto clip = half(side);
    auto& user = _friends[size_t(side)];
    clip->setVisible(bool(user));
    if (!user)
        return;
    ContainerUtils::updateSmartTextField(clip, "nameLabel", user->fullName());
    auto picture = clip->fishRaraClip("profileImage");
    // A row can get another friend after a search, so the former picture has to go if the new
    // friend has none.
    user->imageUrl ? _imageCache->setOrLoad(picture, user->imageUrl) : _imageCache->unloadImageHolder(picture);
    drawState(side);
}

void SendGiftListEntryView::drawState(int side)
{
    auto& user = _friends[size_t(side)];
    if (!user)
        return;
    auto clip = half(side);
    bool isSelected = _isSelected[size_t(side)], isDue = canGetGift(*user);
    ContainerUtils::setVisible(clip, "selectedMark", isSelected);
    ContainerUtils::setVisible(clip, "sentMark", !isDue);
    // A picked friend can still be unpicked when the limit is reached. Others need both a free
    // place and a gift that is due.
    clip->fishSmartButton("selectButton")->setEnabled(isSelected || (_selectable && isDue));
}

void SendGiftListEntryView::toggle(int side)
{
    bool& isSelected = _isSelected[size_t(side)];
    // Flipped before the call, because the tab answers by redrawing this row from the flag.
    isSelected = !isSelected;
    _onSelected(_friends[size_t(side)], isSelected);
}

// ---- The tab ----

SendGiftsTab::SendGiftsTab(
    Ref<BaseMessagePopup> popup, Text componentLinkage, Ref<RaraClip> component, Text entryLinkage, Text emptyLinkage)
    : _popup(popup), _componentLinkage(componentLinkage), _entryLinkage(entryLinkage), _emptyLinkage(emptyLinkage),
      _component(component)
{
}

void SendGiftsTab::beforeShow()
{
    if (notifyAspect<"SendGiftsTab.init.begin">(this))
        return;
    if (_componentLinkage)
        _component = GuiUtils::createClip(_componentLinkage);
    // Also marks the tab as set up, as destroy() does nothing without it.
    _selection = make<Users>();
    _imageCache = make<RaraClipsImageCache>("Send_Gifts", 100, 100);
    // At least 1, because updateVisibleRows() divides by it.
    _rowHeight = std::max(SendGiftListEntryView::getHeight(_entryLinkage), 1.);
    ContainerUtils::hideObject(_component, "content");
    _searchField = as<InputTextField>(_component->fish("searchTextField"));
    _searchField->backgroundCanvas()->setVisible(false);

    _sendButtonHolder = _component->fishRaraClip("sendButtonHolder");
    _isHolderShown = _isSending = false;
    if ((_sendButton = _component->fishSmartButton("sendButton"))) {
        _sendButton->setEnabled(false);
        _sendButton->clicked()->add(this, &SendGiftsTab::send);
        if (_sendButtonHolder)
            ClipUtils::gotoVisible(_sendButtonHolder, false, false);
    }
    _selectAllButton = _component->fishSmartButton("selectAllFriendsButton");
    _selectAllButton->clicked()->add(this, &SendGiftsTab::selectAll);

    auto list = installListOver(_component->fish("scrollPaneBounds"), _component->fishRaraClip("scrollBar"));
    _scrollPane = list->scrollPane;
    _scrollBar = list->scrollBar;
    _scrollPane->contentLocationChanged()->add(this, &SendGiftsTab::updateVisibleRows);

    _initTask = PlayerFriendsPm::instance->getInitTask();
    // Connected before execute(), so a task that ends at once is heard too. The list exists by
    // then, as render() needs it.
    _initTask->getCompleteSignal()->addOnce(this, &SendGiftsTab::onFriendsLoaded);
    _initTask->execute();
    notifyAspect<"SendGiftsTab.init.end">(this);
}

void SendGiftsTab::tabShown()
{
    // There is no search field in the empty state. The native text field would cover it.
    if (!_searchField)
        return;
    _searchField->install();
    if (auto field = _searchField->nativeTextField())
        field->addEventListener("change", {this, &SendGiftsTab::render});
}

void SendGiftsTab::destroy()
{
    if (!std::exchange(_selection, nullptr))
        return;
    // Callbacks end before the parts that they use are destroyed.
    endCallbacks(this);
    for (auto& row : std::exchange(_rows, {}))
        row->destroy();
    // These are indexes into _rows, which is now empty.
    _firstNearRow = _endOfNearRows = 0;
    if (auto field = std::exchange(_searchField, nullptr))
        field->removeFromStage();
    _imageCache = DestroyUtils::destroy(_imageCache);
    _initTask = DestroyUtils::destroy(_initTask);
    _selectAllButton = DestroyUtils::destroy(_selectAllButton);
    _sendButton = DestroyUtils::destroy(_sendButton);
    _scrollBar = DestroyUtils::destroy(_scrollBar);
    _scrollPane = DestroyUtils::destroy(_scrollPane);
}

// ---- The listed friends ----

void SendGiftsTab::onFriendsLoaded()
{
    GuiUtils::removeFromParent(_component->fish("loadingIndicator"));
    // The empty state asks the player to connect, so it needs all three: no friends, no connection
    // and a platform other than Windows.
    if (friendsOfTab()->isEmpty() && !FacebookService::instance->isUserConnected() && !Platform::current->isWindows())
        showEmptyState();
    else
        ContainerUtils::setVisible(_component, "content", true);
    render();
}

void SendGiftsTab::showEmptyState()
{
    std::exchange(_searchField, nullptr)->removeFromStage();
    auto clip = GuiUtils::createClip(_emptyLinkage);
    _component->addChild(clip);
    clip->fishSmartButton(
        "connectButton", {this, [this] {
                              // The flow for connecting has popups of its own, so it waits until
                              // this one has completed.
                              _popup->getCompleteSignal()->addOnce(
                                  [] { FacebookService::instance->getConnectToFacebookPopupsFlowTask()->execute(); });
                              _popup->popupCloseRequest();
                          }});
}

Ref<SendGiftsTab::Users> SendGiftsTab::friendsOfTab() const
{
    return allIn(PlayerFriendsPm::instance->friends(),
        [this](const BasicUser& user) { return !inviteNonAppFriendsMode || !user.isInstalledGame(); });
}

Ref<SendGiftsTab::Users> SendGiftsTab::shownFriends() const
{
    auto shown = friendsOfTab();
    auto field = _searchField ? _searchField->nativeTextField() : nullptr;
    // Matches a part of the full name, whatever the case: " ANN" finds "Joanna". Blank text
    // filters nothing.
    if (Text wanted = field ? field->text().toLower().trim() : Text())
        std::erase_if(shown->items(), [&](auto& user) { return !user->fullName().toLower().contains(wanted); });
    // false sorts before true, so friends who have the game come first, and each group is sorted
    // by first name. Equal names keep their order.
    std::ranges::stable_sort(
        shown->items(), {}, [](auto& user) { return std::pair(!user->isInstalledGame(), user->firstName.orEmpty()); });
    return shown;
}

// ---- Drawing ----

void SendGiftsTab::render()
{
    renderSendControls();
    auto friends = shownFriends();
    ContainerUtils::setVisible(_component, "emptyMessage", friends->isEmpty());
    // Rounds up: 5 friends need 3 rows, the last with an empty right half.
    size_t rowCount = size_t(friends->size() + 1) / 2;
    for (; _rows.size() > rowCount; _rows.pop_back())
        _rows.back()->destroy();
    while (_rows.size() < rowCount) {
        auto row = make<SendGiftListEntryView>(
            SendGiftListEntryView::OnSelected{this, &SendGiftsTab::onFriendSelected}, _imageCache, _entryLinkage);
        // Depends only on the index, so a row keeps its place and only its friends change.
        row->position = _rowHeight * double(_rows.size());
        _rows.push_back(row);
    }
    int next = 0;
    for (auto& row : _rows) {
        Ref<BasicUser> left = friends[next++], right = next < friends->size() ? friends[next++] : nullptr;
        row->update(left, _selection->contains(left), right, _selection->contains(right),
            _selection->size() < MAX_FRIENDS_TO_SEND);
    }
    // Has to precede updateVisibleRows(), which reads the content position.
    setListLength(_scrollPane, _scrollBar, _rowHeight * double(rowCount));
    updateVisibleRows();
}

void SendGiftsTab::renderSelectable()
{
    renderSendControls();
    // The friends are the same, so only marks and buttons are redrawn, not names and pictures.
    for (auto& row : _rows)
        row->updateSelectable(_selection->size() < MAX_FRIENDS_TO_SEND);
}

void SendGiftsTab::renderSendControls()
{
    bool hasSelection = !_selection->isEmpty();
    if (!_sendButton)
        return;
    _sendButton->setEnabled(hasSelection);
    // Plays the animation only when the state changes. Otherwise each further pick would start it
    // again.
    if (_sendButtonHolder && std::exchange(_isHolderShown, hasSelection) != hasSelection) {
        // A task for hiding the button could still end after the button has been shown again.
        _sendButtonHolder->setVisible(true);
        _sendButtonHolder->gotoAndPlayIfExists(hasSelection ? "#Show" : "#Hide");
    }
}

// Also creates clips for two rows above and below the visible ones. Other rows aren't touched, however many there are.
void SendGiftsTab::updateVisibleRows()
{
    int count = int(_rows.size());
    // With rows of 100, a content position of -1000 and a view of 400, top is 10 and bottom 14,
    // which gives rows 7 to 16. Rows 9 and 14 only touch the edges but count as visible. An empty
    // list gives 0 for both first and end.
    double top = -_scrollPane->contentPos() / _rowHeight, bottom = top + _scrollPane->viewPortSize() / _rowHeight;
    int first = std::clamp(toInt32(std::ceil(top - 3)), 0, count),
        end = std::clamp(toInt32(std::floor(bottom + 2)) + 1, 0, count);
    // render() may have removed rows since the last call, hence the limit.
    for (int i = _firstNearRow; i < std::min(_endOfNearRows, count); ++i)
        if (i < first || i >= end)
            _rows[size_t(i)]->onEntryIsHidden();
    for (int i = first; i < end; ++i)
        if (auto& row = _rows[size_t(i)]; row->onEntryIsVisible())
            GuiUtils::addChildAtLocation(_scrollPane->content(), row->component(), {0, row->position});
    _firstNearRow = first;
    _endOfNearRows = end;
}

// ---- Actions of the player ----

void SendGiftsTab::onFriendSelected(Ref<BasicUser> user, bool selected)
{
    // The limit isn't tested here, as drawState() disables the buttons of unpicked friends once it
    // is reached.
    if (!selected)
        _selection->remove(user);
    else if (!_selection->contains(user))
        _selection->push(user);
    renderSelectable();
}

void SendGiftsTab::selectAll()
{
    // Starts afresh from the friends shown, so earlier picks that the search hides are dropped.
    _selection->clear();
    for (auto user : shownFriends())
        if (_selection->size() < MAX_FRIENDS_TO_SEND && canGetGift(*user))
            _selection->push(user);
    // A full render() is needed, as only update() passes the new flags to the rows.
    render();
}

void SendGiftsTab::send()
{
    // The button can be pressed while the popup fades.
    if (std::exchange(_isSending, true))
        return;
    LobbySoundPlayer::instance()->playSound(LobbySoundRole::SendGift);
    auto sending = make<SendToFriendsTask>();
    // A copy, so later picks don't change what is being sent.
    sending->friends = _selection->copy();
    // Bound to the popup, not the tab, so the popup also closes if destroy() has ended the tab's
    // callbacks.
    sending->getCompleteSignal()->addOnce(_popup, [popup = _popup] { popup->popupCloseRequest(); });
    sending->execute();
}
