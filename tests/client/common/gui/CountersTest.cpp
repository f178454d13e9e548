#include "tests/client/common/gui/WidgetFixture.h"

#include "common/gui/TickupHelper.h"
#include "common/gui/ticker/TickerTextField.h"
#include "common/tasks/ITask.h"

struct Counters : WidgetTest { };

TEST_F(Counters, CountAWinUp)
{
    auto winnings = show("Winnings", 80, 60);
    auto task = TickupHelper::createTickupTask(125000, winnings);
    task->execute();
    for (int i = 0; i < 5; ++i) {
        clock->advance(500);
        picture(std::to_string(i));
    }
}

TEST_F(Counters, Roll)
{
    auto ticker = make<TickerTextField>(show("Ticker", 300, 120));
    ticker->setValue(998);
    picture("0");
    ticker->tickup(1001, 5);
    for (int i = 0; i < 8; ++i) {
        clock->advanceFrames(3);
        picture(std::to_string(i + 1));
    }
}
