/*
 * Shows one seat as free or taken, and works out which player belongs at which place on the
 * screen. seat() refreshes the level and the like button each time, but calls welcome() for the
 * name, balance and portrait only when another player sits down. Balances come by two routes: the
 * user's own from a signal, the others' through showBalance(). process() must run before the rest,
 * as it stores the clip.
 */
#include "v00/ui/table/TableSeatView.h"

#include "common/gui/ContainerUtils.h"
#include "common/gui/SmartButton.h"
#include "common/utils/NumberFormatUtils.h"
#include "data/table/TableRecords.h"
#include "pm/LikesSentInterval.h"
#include "pm/ProfilePicturesCache.h"
#include "pm/UserPm.h"
#include "starpak/ui/RaraClip.h"

static constexpr int kProfilePictures = 12;

void TableSeatView::process(Ref<RaraClip> clip)
{
    _clip = clip;
    _likeButton = button(clip, "likeButton", {this, &TableSeatView::like});
    part(clip, "highlight")->setTouchable(false);
    UserPm::instance->userBalanceUpdatedSignal->add(this, &TableSeatView::onOwnBalance);
    seat(nullptr);
}

void TableSeatView::seat(Ref<TablePlayerData> player)
{
    // Compares ids, not objects, because a new record may describe the same player. A seat that
    // was free counts as a change.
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
    // The id picks the portrait, so a player keeps the same one: id 1234 with 10 frames gives
    // frame 4. A negative id would give a negative remainder without abs().
    avatar->gotoAndStopFrame(toInt32(std::fmod(std::abs(_player->userId), avatar->totalFrames())));
    ProfilePicturesCache::clear(picture);
    picture->setVisible(bool(_player->profileImageUrl));
    if (!_player->profileImageUrl)
        return;
    auto& cache = ProfilePicturesCache::gameRoomSharedInstance;
    // The cache is shared by the seats and created when the first picture is needed.
    if (!cache)
        cache = make<ProfilePicturesCache>(kProfilePictures, "Table");
    cache->setOrLoad(picture, _player->profileImageUrl);
}

void TableSeatView::showBalance(double balance)
{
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
    // Needs a seated player, which seat() ensures by returning early for null.
    _likeButton->setVisible(!_player->isAppUser() && LikesSentInterval::isLikeSendingPossible(_player->userId));
}

void TableSeatView::like()
{
    _sendLike(_player->userId);
    _likeButton->setVisible(false);
}

std::vector<Ref<TablePlayerData>> placePlayers(
    const std::vector<Ref<TablePlayerData>>& players, int places, int ownPlace)
{
    std::vector<Ref<TablePlayerData>> placed(size_t(places), nullptr);
    int64_t ownSeat = 0;
    // The user's place is filled before the others are placed, so that nobody else can take it. If
    // the user isn't in the list, ownSeat stays 0.
    for (auto& player : players)
        if (player->isAppUser()) {
            placed[size_t(ownPlace)] = player;
            ownSeat = player->seatNumber;
        }
    for (auto& player : players)
        for (int tries = 0; tries < places && !player->isAppUser(); ++tries) {
            // With 5 places, ownPlace 2 and ownSeat 4, seat 3 gives 1, and seat 1 gives -1, which
            // the next line turns into place 4. If that is taken, the next try gives 0.
            int64_t distance = (player->seatNumber - ownSeat + ownPlace + tries) % places;
            if (auto& place = placed[size_t((distance + places) % places)]; !place) {
                place = player;
                break;
            }
        }
    // A player who found no free place in a full round is missing from the result.
    return placed;
}
