/*
 * Draws the changing parts of a table and passes the player's choices on through signals and
 * callbacks. A seat shows one player at a time, and a countdown polls the game clock to report
 * whole seconds and its end. Chip stacks take their chips from one shared factory, which splits an
 * amount into denominations and keeps removed clips for reuse. The bet level button opens a popup
 * whose choice comes back through a signal, and another popup sends the player back to the lobby.
 * A view's process() has to run before its other methods, since it stores the clip or button that
 * they use.
 */
#include "v00/ui/table/TableView.h"

#include "GameClock.h"
#include "common/CommonSignals.h"
#include "common/gui/ContainerUtils.h"
#include "common/gui/GuiUtils.h"
#include "common/gui/SmartButton.h"
#include "common/utils/ListSearch.h"
#include "common/utils/NumberFormatUtils.h"
#include "common/utils/timeout/InvokeLaterInRoom.h"
#include "data/lobby/TableRooms.h"
#include "data/table/TableRecords.h"
#include "platform/tween/Tween.h"
#include "pm/LikesSentInterval.h"
#include "pm/ProfilePicturesCache.h"
#include "pm/UserPm.h"
#include "starpak/ui/RaraClip.h"
#include "ui/rooms/SharedRoomManager.h"
#include "v00/ui/table/ChipClipFactory.h"
#include "v00/ui/table/ChipStack.h"
#include "v00/ui/table/TableCountdown.h"
#include "v00/ui/table/TablePopups.h"
#include "v00/ui/table/TableSeatView.h"

void TableView::destroy()
{
    endCallbacks(this);
    // Walking a detached list means that nothing done by a destroyed thing can change the list
    // during the loop.
    for (auto& thing : std::exchange(_owned, {}))
        thing->destroy();
}

Ref<RaraClip> TableView::part(Ref<RaraClip> clip, Text name)
{
    if (auto found = ContainerUtils::fishClip(clip, name))
        return found;
    throw Error("The table's art has no clip \"" + name + "\" in " + clip->getFullyQualifiedName());
}

Ref<SmartButton> TableView::button(Ref<RaraClip> clip, Text name, Function<void()> onClick)
{
    auto button = own(SmartButton::fromClip(part(clip, name)));
    button->clicked()->add(onClick);
    return button;
}

void TableView::enable(Ref<SmartButton> button, bool enabled)
{
    if (button->enabled() != enabled)
        button->setEnabled(enabled);
}

// ---- Seats ----

static constexpr int kProfilePictures = 12;

void TableSeatView::process(Ref<RaraClip> clip)
{
    _clip = clip;
    _likeButton = button(clip, "likeButton", {this, &TableSeatView::like});
    part(clip, "highlight")->setTouchable(false);
    UserPm::instance->userBalanceUpdatedSignal->add({this, &TableSeatView::onOwnBalance});
    seat(nullptr);
}

void TableSeatView::seat(Ref<TablePlayerData> player)
{
    // True if the same user is seated again. The name, balance, highlight and pictures are then
    // left as they are, and just the level and the like button are refreshed.
    bool stays = player && _player && player->userId == _player->userId;
    _player = player;
    part(_clip, "free")->setVisible(!player);
    part(_clip, "taken")->setVisible(bool(player));
    if (!player)
        return;
    if (!stays)
        welcome();
    int level = player->isAppUser() ? UserPm::instance->levelNumber() : player->levelNumber;
    ContainerUtils::updateSmartTextField(_clip, "levelLabel", Text::of(level));
    updateLikeButton();
}

void TableSeatView::welcome()
{
    ContainerUtils::updateSmartTextField(_clip, "nameLabel", _player->firstName);
    writeBalance(_player->isAppUser() ? UserPm::instance->userBalanceVisual() : _player->balance);
    setHighlighted(false);
    auto avatar = part(_clip, "avatar"), picture = part(_clip, "picture");
    // The frame follows from the user's id, so a player keeps the same avatar: with 10 frames, id
    // 1234567 gives frame 7.
    avatar->gotoAndStopFrame(toInt32(std::fmod(std::abs(_player->userId), avatar->totalFrames())));
    // Clearing comes before the check for a URL, so that a player without a picture doesn't
    // inherit the previous player's.
    ProfilePicturesCache::clear(picture);
    picture->setVisible(bool(_player->profileImageUrl));
    if (!_player->profileImageUrl)
        return;
    auto& cache = ProfilePicturesCache::gameRoomSharedInstance;
    if (!cache)
        cache = make<ProfilePicturesCache>(kProfilePictures, "Table");
    cache->setOrLoad(picture, _player->profileImageUrl);
}

void TableSeatView::showBalance(double balance)
{
    // The app user's balance is skipped here, because it arrives through onOwnBalance() instead.
    if (_player && !_player->isAppUser())
        writeBalance(balance);
}

void TableSeatView::onOwnBalance(double balance)
{
    if (_player && _player->isAppUser())
        writeBalance(balance);
}

void TableSeatView::writeBalance(double balance)
{
    ContainerUtils::updateSmartTextField(
        _clip, "balanceLabel", NumberFormatUtils::shortenAndFormatNumber(std::floor(balance), -1, 1000));
}

void TableSeatView::showLike() { part(_clip, "heart")->gotoAndPlay("#Play"); }
void TableSeatView::setHighlighted(bool highlighted) { part(_clip, "highlight")->setVisible(highlighted); }

void TableSeatView::updateLikeButton()
{
    // Needs a player, so seat() calls it after its early return for an empty seat.
    _likeButton->setVisible(!_player->isAppUser() && LikesSentInterval::isLikeSendingPossible(_player->userId));
}

void TableSeatView::like()
{
    _sendLike(_player->userId);
    _likeButton->setVisible(false);
}

// ---- The countdown ----

static constexpr int kTickMillis = 100;

void TableCountdown::process(Ref<RaraClip> clip)
{
    _clip = clip;
    _bar = ContainerUtils::fishClip(clip, "bar");
    stop();
}

void TableCountdown::runUntil(double endTime)
{
    // An end time that has already elapsed doesn't start again, so repeating it can't dispatch
    // `elapsed` twice in a row. One that is still running goes on, because a restart would measure
    // a new length and fill the bar again.
    if (endTime == _elapsedAt || (isRunning() && endTime == _endTime))
        return;
    stop();
    _endTime = endTime;
    // At least 1 ms, so that show() never divides by zero. For a time already past, the first tick
    // finds nothing left and dispatches `elapsed`, so the signal doesn't fire inside this call.
    _length = std::max(endTime - GameClock::availableNow(), 1.);
    _clip->setVisible(true);
    show();
    _timeout = invokeLaterInRoom({this, &TableCountdown::tick}, kTickMillis);
}

void TableCountdown::stop()
{
    _timeout = clearTimeoutInRoom(_timeout);
    _clip->setVisible(false);
}

double TableCountdown::show()
{
    double left = std::clamp(_endTime - GameClock::availableNow(), 0., _length);
    // With 2500 of 10000 ms left and 41 frames, this is frame 0.25 * 40 = 10. The full length
    // gives the last frame.
    if (_bar)
        _bar->gotoAndStopFrame(toInt32(left / _length * (_bar->totalFrames() - 1)));
    // Rounded up, so 2500 ms reads as 3, and 0 appears only when no time is left.
    _seconds = toInt32(std::ceil(left / 1000));
    ContainerUtils::updateSmartTextField(_clip, "secondsLabel", Text::of(_seconds));
    return left;
}

void TableCountdown::tick()
{
    int before = _seconds;
    if (show() <= 0) {
        // The state is settled before the dispatch, so a listener may call runUntil() with a new
        // end time. Stopping afterwards would end that new countdown.
        _elapsedAt = _endTime;
        stop();
        return elapsed->dispatch();
    }
    // The next tick is scheduled before the dispatch, so a listener that calls stop() cancels it
    // too.
    _timeout = invokeLaterInRoom({this, &TableCountdown::tick}, kTickMillis);
    if (_seconds != before)
        ticked->dispatch(_seconds);
}

// ---- Chips ----

static constexpr size_t kHighestPile = 7;
static constexpr double kChipThickness = 5;

void ChipClipFactory::setDenominations(Ref<List<double>> amounts)
{
    _denominations = amounts ? amounts->items() : std::vector<double>();
    // This also drops NaN. A zero or negative worth would never use up the amount in chipsOf() and
    // would fill the rest of the pile.
    std::erase_if(_denominations, [](double amount) { return !(amount > 0); });
    // The binary search in dress() and the reverse walk in chipsOf() rely on ascending order.
    std::ranges::sort(_denominations);
}

void ChipClipFactory::dress(Ref<RaraClip> chip, double worth) const
{
    // The rank is that of the highest denomination not above the worth. With 1, 5 and 25, a worth
    // of 5 gives 1 and 30 gives 2. A worth below the lowest gives -1, which the clamp turns into
    // frame 0, and ranks beyond the art share its last frame.
    int rank = int(std::ranges::upper_bound(_denominations, worth) - _denominations.begin()) - 1;
    chip->gotoAndStopFrame(std::clamp(rank, 0, chip->totalFrames() - 1));
    ContainerUtils::updateSmartTextField(chip, "label", NumberFormatUtils::shortenAndFormatNumber(worth, -1, 1));
}

// Takes the largest chips first: with 1, 5 and 25, an amount of 60 becomes 25, 25, 5, 5. The pile
// stops at seven chips, so 300 becomes seven chips of 25 and the remainder isn't drawn.
std::vector<double> ChipClipFactory::chipsOf(double amount) const
{
    std::vector<double> chips;
    for (auto worth = _denominations.rbegin(); worth != _denominations.rend(); ++worth)
        for (; amount >= *worth && chips.size() < kHighestPile; amount -= *worth)
            chips.push_back(*worth);
    // A remainder too small for the lowest denomination gets one chip of its own worth: with 5 and
    // 25, 33 becomes 25, 5, 3. Without denominations, the whole amount is one chip.
    if (amount >= 1 && chips.size() < kHighestPile)
        chips.push_back(amount);
    return chips;
}

void ChipClipFactory::pileUp(Ref<Container> holder, double amount)
{
    // The old chips go back to the pool first, so the new pile can reuse them. A reused chip needs
    // its frame, label and height set again below.
    clear(holder);
    for (double worth : chipsOf(amount)) {
        auto chip = _pool.empty() ? GuiUtils::createClip(_linkageName) : _pool.back();
        if (!_pool.empty())
            _pool.pop_back();
        dress(chip, worth);
        // The number of chips already in the holder sets the height: 0, then -5, then -10. It must
        // be read before the chip is added.
        chip->setY(-kChipThickness * holder->numChildren());
        holder->addChild(chip);
    }
}

void ChipClipFactory::clear(Ref<Container> holder)
{
    // Chips beyond the pool's limit are let go, as is a child that isn't a RaraClip.
    while (holder->numChildren() > 0)
        if (auto chip = as<RaraClip>(holder->removeChildAt(0)); chip && int(_pool.size()) < _poolSize)
            _pool.push_back(chip);
}

ChipStack::ChipStack(Ref<Container> layer) : _layer(std::move(layer)) {}

void ChipStack::process(Ref<RaraClip> clip)
{
    _clip = clip;
    clip->setTouchable(false);
    show();
}

void ChipStack::setAmount(double amount)
{
    _amount = amount;
    show();
}

void ChipStack::changeTo(double amount, Ref<DisplayObject> place)
{
    double more = amount - _amount;
    if (place && more > 0) {
        // Chips on their way are counted before setAmount() draws the stack. Going from 100 to
        // 150, the stack still shows 100 until the 50 land.
        _arriving += more;
        fly(more, place, _clip, true);
    } else if (place && more < 0) {
        // Chips that leave need no such count: the stack shrinks at once while they fly away.
        fly(-more, _clip, place, false);
    }
    setAmount(amount);
}

void ChipStack::fly(double amount, Ref<DisplayObject> from, Ref<DisplayObject> to, bool landsHere)
{
    auto pile = make<Container>();
    pile->setName("movingChips");
    pile->setTouchable(false);
    ChipClipFactory::instance->pileUp(pile, amount);
    GuiUtils::addChildAtLocation(_layer, pile, GuiUtils::convertPoint(from, _layer));
    Point goal = GuiUtils::convertPoint(to, _layer);
    double scale = landsHere ? _clip->scaleX() : 0.6;
    Tween::to(pile, FLIGHT_MILLIS / 1000., {{"x", goal.x}, {"y", goal.y}, {"scaleX", scale}, {"scaleY", scale}},
        {Easing::quadraticInOut})
        ->completed->add({this, [this, pile, amount, landsHere] {
                              pile->removeFromParent();
                              // The factory may be gone when the flight ends, and then there is no
                              // pool to return the chips to.
                              if (!ChipClipFactory::instance)
                                  return;
                              ChipClipFactory::instance->clear(pile);
                              // Only a landing pile was counted in `_arriving`. After one that
                              // left, show() finds the same amount and does nothing.
                              _arriving -= landsHere ? amount : 0;
                              show();
                          }});
}

void ChipStack::show()
{
    // A smaller amount can be set while chips are still flying here, so the difference may be
    // negative: 20 with 50 arriving shows 0.
    double lying = std::max(_amount - _arriving, 0.);
    if (std::exchange(_shown, lying) == lying)
        return;
    ChipClipFactory::instance->pileUp(part(_clip, "chips"), lying);
    ContainerUtils::setVisible(_clip, "tag", lying > 0);
    ContainerUtils::updateSmartTextField(
        _clip, "amountLabel", NumberFormatUtils::shortenAndFormatNumber(lying, -1, 100));
}

// ---- Bet levels ----

static std::vector<Ref<RoomBetLevel>> betLevelsOfRoom()
{
    // Levels without bet amounts are left out, because fill() takes the minimum of the list, which
    // must not be empty.
    std::vector<Ref<RoomBetLevel>> levels;
    for (auto& level :
        presentIn(listOf<RoomBetLevel>(SharedRoomManager::instance->room()->getReflectedProperty("betLevels"))))
        if (level->betAmounts && !level->betAmounts->isEmpty())
            levels.push_back(level);
    return levels;
}

TableBetLevelPopup::TableBetLevelPopup(double currentLevelId) : _currentLevelId(currentLevelId)
{
    _closePopupOnBackButton = true;
}

void TableBetLevelPopup::showImpl()
{
    initOnRaraPakInGpu(
        SharedRoomManager::instance->getPakWithPath("bet-level-popup"), {this, &TableBetLevelPopup::init});
}

void TableBetLevelPopup::init()
{
    popup = GuiUtils::createClip("com.orvanta.table.BetLevelPopup");
    addPopupClosingListener(TableView::part(popup, "closeButton"));
    auto holder = TableView::part(popup, "levels");
    auto levels = betLevelsOfRoom();
    double room = holder->getClientProperty("width").toNumber(), pitch = holder->getClientProperty("pitch").toNumber();
    double count = double(levels.size());
    for (int i = 0; auto& level : levels) {
        auto card = GuiUtils::createClip("com.orvanta.table.BetLevelCard");
        card->setName(Text("level") + i);
        auto emblem = TableView::part(card, "emblem");
        emblem->gotoAndStopFrame(std::min(i, emblem->totalFrames() - 1));
        // Centres the row of cards on 0: three cards with a pitch of 200 lie at -200, 0 and 200.
        GuiUtils::addChildAtLocation(holder, card, {(i++ - (count - 1) / 2) * pitch, 0});
        fill(card, level);
    }
    // Shrinks a row that is too wide but never enlarges one: with a width of 500 and a pitch of
    // 200, three cards get 500 / 600, and two stay at 1.
    holder->setScaleX(std::min(1., room / (count * pitch)));
    holder->setScaleY(holder->scaleX());
}

void TableBetLevelPopup::fill(Ref<RaraClip> card, Ref<RoomBetLevel> level)
{
    double least = std::ranges::min(level->betAmounts->items());
    ContainerUtils::updateSmartTextField(card, "nameLabel", level->displayName);
    ContainerUtils::updateSmartTextFieldNumber(card, "minLabel", least);
    ContainerUtils::updateSmartTextFieldNumber(card, "maxLabel", level->maxTotalBetInGame);
    auto button = card->fishSmartButton("playButton");
    ContainerUtils::setVisible(card, "current", level->id == _currentLevelId);
    button->setVisible(level->id != _currentLevelId);
    // A level is open to a player who can afford its lowest bet.
    button->setEnabled(least <= UserPm::instance->userBalanceModel());
    button->clicked()->add({this, &TableBetLevelPopup::choose, level->id});
}

void TableBetLevelPopup::choose(double levelId)
{
    closePopup();
    levelChosen->dispatch(levelId);
}

void TableBetLevelButton::process(Ref<RaraClip> mainClip)
{
    _button = button(mainClip, "changeBetLevelButton", {this, &TableBetLevelButton::open});
    _button->setVisible(betLevelsOfRoom().size() > 1);
}

void TableBetLevelButton::destroy()
{
    // Ending the callbacks first keeps the signals of the cancelled popup from reaching this view.
    TableView::destroy();
    if (auto popup = std::exchange(_popup, nullptr))
        popup->cancel();
}

void TableBetLevelButton::setEnabled(bool enabled) { enable(_button, enabled); }

void TableBetLevelButton::open()
{
    // A second click is ignored while a popup exists. Both ways for it to end, completion and
    // error, clear `_popup`, or the button would stay dead.
    if (_popup)
        return;
    _popup = make<TableBetLevelPopup>(betLevelId());
    _popup->levelChosen->addOnce({this, &TableBetLevelButton::changeBetLevel});
    _popup->getCompleteSignal()->addOnce({this, [this] { _popup = nullptr; }});
    _popup->getErrorSignal()->addOnce({this, [this] { _popup = nullptr; }});
    _popup->show();
}

// ---- Losing the seat ----

void TableKickedOutPopup::showImpl()
{
    popup = GuiUtils::createClip("com.orvanta.table.KickedOutPopup");
    addPopupClosingListener(TableView::part(popup, "lobbyButton"));
    CommonSignals::roomDestroying->addOnce({this, &TableKickedOutPopup::onRoomDestroying});
    showPopupOnStage();
}

void TableKickedOutPopup::popupHidden()
{
    CommonSignals::roomDestroying->remove({this, &TableKickedOutPopup::onRoomDestroying});
    kickOut_BackToLobby->dispatch();
}

void TableKickedOutPopup::onRoomDestroying()
{
    // Closing leads to popupHidden(), which dispatches this signal. With the room already going
    // away, its listeners must not be told to go back to the lobby.
    kickOut_BackToLobby->removeAll();
    disableAnimation = true;
    closePopup();
}
