/*
 * Works out what a rise in level brings and presents it. The constructor of the rewards computes
 * the rows once, from the user's economy, and fill later writes them into whichever clip the
 * caller supplies. The popup here shows all rows at once and lets the coins fly when it closes,
 * while the XP bar task uses the same rewards with its own timing.
 */
#include "ui/levelUp/LevelUpPresentations.h"

#include "common/gui/ContainerUtils.h"
#include "common/gui/GuiUtils.h"
#include "common/gui/tomahawk/CoinsLauncherHelper.h"
#include "common/utils/ClipUtils.h"
#include "common/utils/NumberFormatUtils.h"
#include "data/lobby/Room.h"
#include "data/user/Economy.h"
#include "pm/UserPm.h"
#include "pm/vip/VipLevelPm.h"
#include "starpak/RaraPakLibrary.h"
#include "starpak/ui/RaraClip.h"
#include "v00/ui/slot/SlotMachinePm.h"

constexpr const char* kFanfare = "com.orvanta.levelUp.sounds.LevelUp";

LevelUpRewards::LevelUpRewards(Ref<UserPm> userPm, int levelNumberBefore, int levelNumberAfter)
    : _userPm(userPm), _levelNumber(levelNumberAfter),
      _coins(userPm->economy()->computeBonusPayout(levelNumberBefore, levelNumberAfter))
{
    // Amounts of zero or less get no row, so the rows that follow move up.
    auto add = [this](Text frame, Text sign, double amount) {
        if (amount > 0)
            _rewards.push_back({frame, sign + NumberFormatUtils::formatNumber(amount)});
    };
    auto economy = userPm->economy();
    add("#Coins", "+", _coins);
    if (VipLevelPm::instance->isEnabled())
        add("#VipPoints", "+", economy->computeVipScoreBonus(levelNumberBefore, levelNumberAfter));
    auto before = economy->getLevelByNumber(levelNumberBefore), after = economy->getLevelByNumber(levelNumberAfter);
    if (before && after && after->maxTotalBet > before->maxTotalBet) {
        // A bet that stood at the old maximum has been raised to the new one, which the player must hear of. A bet
        // beyond both is that of a VIP room.
        double bet = SlotMachinePm::instance ? SlotMachinePm::instance->totalBet() : 0;
        // With maxima of 100 before and 200 after, a bet of 200 gives "#YourBet" with 200. Bets of
        // 50 or 500 give "#MaxBet", also with 200.
        if (bet > before->maxTotalBet && bet <= after->maxTotalBet)
            add("#YourBet", "", bet);
        else
            add("#MaxBet", "", after->maxTotalBet);
    }
    if (auto room = userPm->getRoomOpenOnCurrentLevel())
        _rewards.push_back({"#Room", room->uiDisplayName});
}

Ref<List<Ref<RaraClip>>> LevelUpRewards::fill(Ref<RaraClip> clip) const
{
    ClipUtils::fishAndStop(clip, "panel", Text("#Rows") + int(_rewards.size()));
    ContainerUtils::updateSmartTextField(clip, "levelLabel", Text::of(_levelNumber));
    auto rows = clip->fishClipsByIndex("bonus");
    for (auto row : rows)
        row->setVisible(false);
    // The loop below is bounded by the rows of the clip, not by the rewards, so a clip with too
    // few rows shows just the first rewards.
    rows = rows->slice(0, int(_rewards.size()));
    for (int i = 0; i < rows->size(); ++i) {
        ClipUtils::fishAndStop(rows[i], "kind", _rewards[size_t(i)].frame);
        ContainerUtils::updateSmartTextField(rows[i], "valueLabel", _rewards[size_t(i)].value);
    }
    return rows;
}

void LevelUpRewards::reveal(Ref<RaraClip> row)
{
    row->setVisible(true);
    row->gotoAndPlayIfExists("#Show");
}

void LevelUpRewards::moveBarOn() const { _userPm->updateVisualUserScore(true, false); }

void LevelUpRewards::pay(Ref<DisplayObject> source) const
{
    // The flight needs a starting point on the stage. This moves coins on the screen only; the
    // amount isn't credited here.
    if (_coins > 0 && source && source->stage())
        CoinsLauncherHelper::moveCoinsToTopBar(source);
}

LevelUpPopup::LevelUpPopup(Ref<UserPm> userPm, int levelNumberBefore, int levelNumberAfter)
    : _rewards(make<LevelUpRewards>(userPm, levelNumberBefore, levelNumberAfter))
{
    _closePopupOnBackButton = true;
}

void LevelUpPopup::showImpl()
{
    // Comes before the clip is created, so that the XP bar moves on even if there is no popup to
    // show.
    _rewards->moveBarOn();
    popup = GuiUtils::createClipIfExists("com.orvanta.levelUp.LevelUpPopup");
    if (!popup)
        return closePopup();
    for (auto row : _rewards->fill(popup))
        LevelUpRewards::reveal(row);
    popup->fishSmartButton("collectButton", {this, [this] { popupCloseRequest(); }});
    RaraPakLibrary::playSoundSafely(kFanfare);
    setDesignOrientationAsDevice();
    showPopupOnStage();
}

// The coins start before the popup hides, because pay does nothing once the button has left the
// stage.
void LevelUpPopup::beforeHidePopupAnimationStarts() { _rewards->pay(popup->fish("collectButton")); }
