/*
 * Links each square to its quest and position after loading, and chooses the bet level from the
 * moves left.
 */
#include "data/prizeQuest/PrizeQuest.h"

#include "common/gui/TemplateLabelHelper.h"
#include "common/utils/ListSearch.h"
#include "starpak/ui/RaraClip.h"

void PrizeQuestSquare::onCreated(Ref<PrizeQuest> itsQuest, int itsIndex)
{
    quest = std::move(itsQuest);
    index = itsIndex;
}

Ref<OrvixRPCObject> PrizeQuest::fromJSONObject(Ref<JSONObject> jsonObject)
{
    // Must come first, because it fills the squares that the loop then numbers from 0.
    BaseOrvixRPCObject::fromJSONObject(jsonObject);
    for (int index = 0; auto& square : presentIn(squares))
        square->onCreated(this, index++);
    return this;
}

Ref<PrizeQuestPower> PrizeQuest::getPowerByName(Text name) const
{
    return firstIn(powers, [&](auto& power) { return power.programName == name; });
}

Ref<PrizeQuestBetLevel> PrizeQuest::getBetLevels() const
{
    auto levels = presentIn(betLevels);
    if (levels.empty())
        throw Error("No Bet Levels defined in prize quest " + programName);
    auto fitting = levels.front();
    // The last match in list order wins, and the first level stays if none matches. With minMoves
    // 0, 10 and 50 and 10 moves left, level 0 applies, since 10 < 10 is false.
    for (auto& level : levels)
        if (level->minMoves < movesLeft)
            fitting = level;
    return fitting;
}

void PrizeQuestMiniGame::decorate(Ref<RaraClip> clip, Ref<PaymentType> paymentType)
{
    MiniGame::decorate(clip, paymentType);
    TemplateLabelHelper::updateSmartTextField(clip, "quantityLabel", moves);
}
