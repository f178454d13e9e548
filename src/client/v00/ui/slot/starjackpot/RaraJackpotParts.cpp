/*
 * Holds the parts from which the jackpot panel is built: its sounds, the score bar and the rows
 * for players. The panel pushes values into the bar and the rows, and the bar reports the steps
 * and the end of its count through signals that the caller passes in. Clips or labels that the art
 * lacks are replaced by empty ones or skipped, so the callers need no tests. The bar plays the
 * shared room sounds, so RaraJackpotRoomSounds::init() has to run before the bar is updated.
 */
#include "v00/ui/slot/starjackpot/RaraJackpotParts.h"

#include "common/gui/ContainerUtils.h"
#include "common/gui/GuiUtils.h"
#include "common/gui/TickupHelper.h"
#include "common/sound/SoundDefinition.h"
#include "common/sound/SoundPlayer.h"
#include "common/utils/ClipUtils.h"
#include "common/utils/ListSearch.h"
#include "data/starjackpot/RaraJackpotData.h"
#include "platform/display/Bitmap.h"
#include "platform/display/Image.h"
#include "platform/display/Texture.h"
#include "pm/ProfilePicturesCache.h"
#include "starpak/ui/RaraClip.h"

static Ref<NumberTickupHelper> numberIn(const Ref<RaraClip>& clip, const char* name)
{
    if (auto counter = clip ? TickupHelper::fish(clip, name) : nullptr)
        return counter;
    // A counter without a label still keeps its value, so comparisons with the last displayed
    // score work even if the art has no such label.
    return make<NumberTickupHelper>();
}

// ---- Sounds ----

Ref<RaraJackpotRoomSounds> RaraJackpotRoomSounds::instance()
{
    // After destroy() a call makes a new object, whose sounds are null until init() is called on
    // it.
    return _instance ? _instance : _instance = make<RaraJackpotRoomSounds>();
}

void RaraJackpotRoomSounds::init()
{
    const Text folder = "com.orvanta.starjackpot.room.sounds.";
    _sounds = make<List<Ref<SoundDefinition>>>();
    // The sound has the same name as its role unless another is given. StarsFlying becomes the
    // role "RaraJackpot_StarsFlying" and uses the sound "GhostStarsFlying" from the folder.
    auto define = [&](Text role, Text name = nullptr) {
        _sounds->push(make<SoundDefinition>("RaraJackpot_" + role, folder + (name ? name : role)));
        return _sounds->last();
    };
    StarsFlying = define("StarsFlying", "GhostStarsFlying");
    ScoreBarGoUp = define("ScoreBarGoUp");
    ScoreBarSlideDown = define("ScoreBarSlideDown");
    JackpotWon = define("JackpotWon");
    ScoreBarPlayerImageMove = define("ScoreBarPlayerImageMove");
    SoundPlayer::updateDefinitionsByDictionary(_sounds, folder + "SoundDictionary");
}

void RaraJackpotRoomSounds::destroy()
{
    for (auto& sound : presentIn(std::exchange(_sounds, nullptr)))
        sound->disposeSound();
    _instance = nullptr;
}

// ---- The score bar ----

RaraJackpotScoreBar::RaraJackpotScoreBar(Ref<RaraClip> mainClip, double initialScore, double targetScore)
    : _bar(mainClip->fishRaraClip("scoreBar")), _score(make<NumberTickupHelper>(initialScore)),
      _highestScore(initialScore), _targetScore(targetScore)
{
    if (!_bar)
        _bar = GuiUtils::empty();
    _fill = _bar->fishRaraClip("fill");
    _badge = _bar->fishRaraClip("playerBadge");
    _scoreLabel = numberIn(_bar, "scoreLabel");
    ContainerUtils::updateSmartTextFieldWithSingleParam(_bar, "targetLabel", targetScore);
    showScore();
}

int RaraJackpotScoreBar::visualProgressPercent() const
{
    // A target of 0 gives 0 instead of a division by zero. The clamp keeps the result from 0 to
    // 100, and the fraction is dropped: 339 of 1000 stars give 33.
    return _targetScore > 0 ? toInt32(std::clamp(100 * _score->value() / _targetScore, 0., 100.)) : 0;
}

void RaraJackpotScoreBar::showScore()
{
    // The count passes through fractions, so the label is set only when the whole number changes.
    if (double whole = std::floor(_score->value()); whole != _scoreLabel->value())
        _scoreLabel->setValue(whole);
    // Multiplies before the integer division, which would otherwise give 0 for everything below
    // 100 percent. A fill of 61 frames at 33 percent goes to 60 * 33 / 100, frame 19.
    if (_fill)
        _fill->gotoAndStopFrame((_fill->totalFrames() - 1) * visualProgressPercent() / 100);
}

void RaraJackpotScoreBar::updateJackpotScore(
    double currentScore, double targetScore, double seconds, Ref<Signal<>> completeSignal, Ref<Signal<>> updateSignal)
{
    if (std::exchange(_targetScore, targetScore) != targetScore)
        ContainerUtils::updateSmartTextFieldWithSingleParam(_bar, "targetLabel", targetScore);
    // The bar never goes back during a jackpot, nor past its target. After a score of 950, a late
    // 900 still gives 950, and 1100 with a target of 1000 gives 1000.
    _highestScore = std::max(_highestScore, currentScore);
    double goal = std::min(_highestScore, targetScore);
    // Otherwise the count would restart with each quick spin and never end.
    if (_score->isTickupRunning() && _score->targetValue() == goal)
        return;
    if (goal > _score->value())
        RaraJackpotRoomSounds::instance()->ScoreBarGoUp->play();
    _score->tickup(goal, seconds,
        {this,
            [this, completeSignal] {
                // The label and the fill are brought up to date before the listeners run, so the
                // win animation starts from the final picture.
                showScore();
                completeSignal->dispatch();
            }},
        {this, [this, updateSignal] {
             showScore();
             updateSignal->dispatch();
         }});
}

void RaraJackpotScoreBar::onJackpotWon(Function<void()> callback)
{
    RaraJackpotRoomSounds::instance()->JackpotWon->play();
    ClipUtils::gotoAndPlay(_bar, "#Won", callback);
}

void RaraJackpotScoreBar::slideDownAndReset(double seconds)
{
    RaraJackpotRoomSounds::instance()->ScoreBarSlideDown->play();
    _bar->gotoAndStopIfExists("#Idle");
    // Otherwise the highest score of the old jackpot would become the goal of the next one at its
    // first update.
    _highestScore = 0;
    _score->tickup(0, seconds, {this, &RaraJackpotScoreBar::showScore}, {this, &RaraJackpotScoreBar::showScore});
}

bool RaraJackpotScoreBar::isCanPlayNewPlayerImage() const { return _badge && !_badge->isPlaying(); }

void RaraJackpotScoreBar::replaceAndMovePlayerImage(Ref<Bitmap> picture)
{
    // The badge moves only if there is a picture to carry. The holder is looked up after the jump
    // to "#Move", in the frame where it is needed.
    auto holder =
        _badge && picture && _badge->gotoAndPlayIfExists("#Move") ? _badge->fishRaraClip("imageHolder") : nullptr;
    if (!holder)
        return;
    auto before = std::exchange(_picture, Texture::fromBitmap(picture));
    auto image = make<Image>(_picture);
    Rectangle area = holder->getBounds();
    GuiUtils::setLocationXY(image, area.x, area.y);
    image->setWidth(area.width);
    image->setHeight(area.height);
    GuiUtils::removeAllAndSet(holder, image);
    // The old texture is released only after the new image has replaced the one that displayed it.
    if (before)
        before->dispose();
    RaraJackpotRoomSounds::instance()->ScoreBarPlayerImageMove->play();
}

Point RaraJackpotScoreBar::getReelSymbolRaraGhostTarget() const
{
    auto target = _bar->fish("starsTarget");
    // Without a marked target the stars fly to the bar itself. The point is converted to the
    // virtual stage, because the stars start outside this clip.
    return GuiUtils::convertPoint(target ? target : Ref<DisplayObject>(_bar), ContainerUtils::virtualStage);
}

void RaraJackpotScoreBar::destroy()
{
    _score->destroy();
    _scoreLabel->destroy();
    if (auto picture = std::exchange(_picture, nullptr))
        picture->dispose();
}

// ---- A row ----

RaraJackpotDataEntryView::RaraJackpotDataEntryView(int index, Ref<RaraClip> clip, bool isAppUser)
    : index(index), scoreLabel(numberIn(clip, "scoreLabel")), rankLabel(numberIn(clip, "rankLabel")),
      _clip(clip ? clip : GuiUtils::empty()), _isAppUser(isAppUser)
{
    clearData();
}

void RaraJackpotDataEntryView::updateEntry(Ref<RaraJackpotPlayer> player, Ref<RaraJackpotPlayer> previous)
{
    // A row without a player is emptied, so it can't keep the values of a player who has left it.
    if (!player)
        return clearData();
    // Only the first data moves the row to "#Filled". Doing so at each poll would throw it back
    // from "#Playing".
    if (!std::exchange(hasData, true))
        _clip->gotoAndStopIfExists("#Filled");
    // The art of the user's own row already contains its title.
    if (!_isAppUser)
        ContainerUtils::updateSmartTextField(_clip, "nameLabel", player->fullName);
    scoreLabel->setValue(player->score);
    rankLabel->setValue(player->rank);
    if (auto picture = _clip->fishRaraClip("picture"); picture && ProfilePicturesCache::gameRoomSharedInstance) {
        if (player->profileImageUrl)
            ProfilePicturesCache::gameRoomSharedInstance->setOrLoad(picture, player->profileImageUrl);
        else
            ProfilePicturesCache::clear(picture);
    }
    // previous is null for a player who wasn't in the last leaderboard, and then no gain is shown,
    // because there is nothing to measure it by.
    if (previous && player->score > previous->score)
        ClipUtils::fishAndPlay(_clip, "gain", "#Show");
}

void RaraJackpotDataEntryView::moveStateToPlaying()
{
    // Rows without a player keep their empty look.
    if (hasData)
        _clip->gotoAndStopIfExists("#Playing");
}

void RaraJackpotDataEntryView::clearData()
{
    // Makes the next updateEntry() count as the first, so the row goes through "#Filled" again.
    hasData = false;
    scoreLabel->setValue(0);
    rankLabel->setValue(0);
    _clip->gotoAndStopIfExists("#Empty");
}

void RaraJackpotDataEntryView::destroy()
{
    scoreLabel->destroy();
    rankLabel->destroy();
}
