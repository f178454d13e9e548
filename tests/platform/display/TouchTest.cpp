/*
 * Checks how a stage turns reported mouse and finger positions into touch and mouse events, and
 * which object it finds at a point. report() hands over a position, and heard() has the stage
 * deliver everything reported since the last call and returns the log, so that each call stands
 * for one frame. The log shows the objects in the order in which they heard the event, from the
 * touched one up to the stage. Steps within a test build on each other, because the stage
 * remembers pressed fingers and the place of the mouse.
 */
#include "platform/display/Image.h"
#include "platform/display/MouseEvent.h"
#include "platform/display/Stage.h"
#include "tests/Test.h"

// A stage of 200 by 100 pixels. It has a button at the left (0 to 50), and a panel at the right (100 to 200), which
// contains a lamp (150 to 200).
struct Touching : testing::Test {
    Ref<Stage> stage = make<Stage>();
    Ref<Container> button = make<Container>(), panel = make<Container>();
    // Positions are relative to the parent: the lamp starts at 50 in the panel, which is at 100,
    // so it starts at 150 on the stage.
    Ref<Canvas> label = area(0, 50), back = area(0, 100), lamp = area(50, 50);
    Ref<List<Text>> log = make<List<Text>>();

    static Ref<Canvas> area(double x, double width)
    {
        auto canvas = make<Canvas>();
        canvas->drawRectangle(x, 0, width, 100);
        return canvas;
    }
    void SetUp() override
    {
        stage->setStageWidth(200);
        stage->setStageHeight(100);
        panel->setX(100);
        button->addChild(label);
        // A touch group is the target in place of its children, so the label is not expected in
        // the logs.
        button->setTouchGroup(true);
        panel->addChild(back);
        panel->addChild(lamp);
        stage->addChild(button);
        stage->addChild(panel);
        for (auto& [object, name] : {std::pair<Ref<DisplayObject>, const char*>{stage, "stage"}, {button, "button"},
                 {label, "label"}, {panel, "panel"}, {back, "back"}, {lamp, "lamp"}})
            object->setName(name);
    }
    // Lets each object log the phases of its touches, or "left" if no touch is on it any more.
    void listenToTouches()
    {
        for (auto& object : std::vector<Ref<DisplayObject>>{stage, button, label, panel, back, lamp})
            object->addEventListener("touch", {log, [log = log](Ref<Event> event) {
                                                   auto self = as<DisplayObject>(event->currentTarget());
                                                   Text phases = "";
                                                   // One event can carry several touches of an object.
                                                   // Their phases are joined, as in "Stationary+Began"
                                                   // when one finger rests and another arrives.
                                                   for (auto touch : as<TouchEvent>(event)->getTouches(self))
                                                       phases += (phases ? "+" : "") + touch->phase()->name();
                                                   log->push(self->name() + ":" + (phases ? phases : "left"));
                                               }});
    }
    void report(int id, const char* phase, double x)
    {
        // The height does not matter here, as all areas are 100 high, so each touch is at 50.
        stage->reportTouch(id, constantNamed<TouchPhase>(phase), {x, 50});
    }
    Text heard()
    {
        stage->deliverInput();
        Text all = "";
        for (auto entry : log)
            all += (all.isEmpty() ? "" : " ") + entry;
        // Empties the log, so that the next call returns only what is new.
        log->clear();
        return all;
    }
};

struct Report {
    int id;
    const char* phase;
    double x;
};

TEST_F(Touching, TheMouseNotifiesTheObjectsThatItEntersAndLeaves)
{
    listenToTouches();
    // Several hovers in one frame count as one, but a press and a release in the same frame must
    // both be heard, or quick clicks would be lost. An object that the mouse leaves hears an event
    // without a touch, and it hears it before the newly entered ones. At -1 the mouse is over no
    // object, and just the stage is told.
    struct {
        const char* what;
        std::vector<Report> reports;
        Text heard;
    } frames[] = {
        {"hover over the button", {{0, "Hover", 10}, {0, "Hover", 20}}, "button:Hover stage:Hover"},
        {"on to the lamp", {{0, "Hover", 160}}, "button:left lamp:Hover panel:Hover stage:Hover"},
        {"within the panel", {{0, "Hover", 110}}, "lamp:left back:Hover panel:Hover stage:Hover"},
        {"a quick click", {{0, "Began", 10}, {0, "Ended", 10}},
            "back:left panel:left button:Began stage:Began button:Ended stage:Ended"},
        {"away after it", {{0, "Hover", 70}}, "button:left stage:Hover"},
        {"out of the window", {{0, "Hover", -1}}, "stage:Hover"},
    };
    for (auto& [what, reports, expected] : frames) {
        for (auto& [id, phase, x] : reports)
            report(id, phase, x);
        EXPECT_EQ(heard(), expected) << what;
    }
}

TEST_F(Touching, FingersKeepTheirTargets)
{
    listenToTouches();
    // The place of "Began" decides who hears a finger until it lifts. Finger 1 starts on the
    // button, so the button still hears its move to 165, which is over the lamp. Moves within a
    // frame are merged into the last one. The stage has both fingers and sees a resting one as
    // "Stationary", and a finger that never began is ignored.
    struct {
        const char* what;
        std::vector<Report> reports;
        Text heard;
    } frames[] = {
        {"moves are one", {{1, "Began", 10}, {1, "Moved", 20}, {1, "Moved", 160}},
            "button:Began stage:Began button:Moved stage:Moved"},
        {"a second finger", {{2, "Began", 160}}, "lamp:Began panel:Began stage:Stationary+Began"},
        {"both at once", {{1, "Moved", 165}, {2, "Moved", 170}},
            "button:Moved stage:Moved+Moved lamp:Moved panel:Moved"},
        {"the first lifts", {{1, "Ended", 165}}, "button:Ended stage:Ended+Stationary"},
        {"nothing new", {}, ""},
        {"the second lifts", {{2, "Ended", 165}}, "lamp:Ended panel:Ended stage:Ended"},
        {"unknown fingers", {{3, "Moved", 10}, {3, "Ended", 10}}, ""},
    };
    for (auto& [what, reports, expected] : frames) {
        for (auto& [id, phase, x] : reports)
            report(id, phase, x);
        EXPECT_EQ(heard(), expected) << what;
    }
}

TEST_F(Touching, AFingerCanTouchTheObjectUnderTheMouse)
{
    Text found;
    button->addEventListener("touch", {stage, [&](Ref<Event> event) {
                                           // Asks for a single touch although mouse and finger may
                                           // both be on the button. The finger comes first: while
                                           // it rests, a moving mouse still gives "Stationary".
                                           auto touch = as<TouchEvent>(event)->getTouch(button);
                                           found = touch ? touch->phase()->name() : "none";
                                       }});
    // Neighboring steps expect different phases, so a step in which the button hears nothing would
    // fail with the old value.
    struct {
        const char* what;
        Report report;
        Text found;
    } steps[] = {
        {"the mouse clicks", {0, "Began", 10}, "Began"},
        {"and stays there", {0, "Ended", 10}, "Ended"},
        {"or comes back", {0, "Hover", 20}, "Hover"},
        {"a finger", {1, "Began", 30}, "Began"},
        {"the mouse is pushed", {0, "Hover", 25}, "Stationary"},
        {"the finger moves", {1, "Moved", 35}, "Moved"},
        {"and lifts", {1, "Ended", 35}, "Ended"},
        {"a finger beside it", {1, "Began", 110}, "none"},
    };
    for (auto& [what, report, expected] : steps) {
        // The name report means the step's data inside this loop, so the method needs "this".
        this->report(report.id, report.phase, report.x);
        stage->deliverInput();
        EXPECT_EQ(found, expected) << what;
    }
}

TEST_F(Touching, TheReleaseReachesTheTouchedObjectAfterItWasRemoved)
{
    listenToTouches();
    report(1, "Began", 160);
    heard();
    // The lamp and the panel are both off the stage when the finger lifts, yet they must hear it,
    // or they would stay pressed. The button, which is now under the finger, hears nothing.
    panel->removeChild(lamp);
    stage->removeChild(panel);
    report(1, "Ended", 10);
    EXPECT_EQ(heard(), "lamp:Ended panel:Ended stage:Ended");

    // The system cancels a touch. Its place is then far away, so that nothing is clicked.
    report(1, "Began", 10);
    heard();
    double last = 0;
    bool isCancelled = false;
    // Each event overwrites these values, so after the delivery they describe the last one, the
    // "Ended".
    button->addEventListener("touch", {log, [&](Ref<Event> event) {
                                           auto touch = as<TouchEvent>(event)->getTouch(button);
                                           last = touch->globalX();
                                           isCancelled = touch->isCancelled();
                                       }});
    stage->cancelTouches();
    // A cancelled touch first moves away and then ends, so listeners need no special case to
    // release what they hold.
    EXPECT_EQ(heard(), "button:Moved stage:Moved button:Ended stage:Ended");
    EXPECT_LT(last, -1000);
    EXPECT_TRUE(isCancelled);
}

TEST_F(Touching, FindsTheTopmostTouchableObject)
{
    // A mask counts in the coordinates of the object that it masks. The tested point 160 is 60
    // inside the panel and the lamp, so it is outside this mask but inside one that is 80 wide.
    auto mask = area(0, 20);
    struct {
        const char* what;
        Function<void()> change;
        Text target;
    } cases[] = {
        {"as it is", {stage, [&] {}}, "lamp"},
        {"transparent", {stage, [&] { lamp->setAlpha(0); }}, "lamp"},
        {"in another's mask", {stage, [&] { panel->setMask(area(0, 80)); }}, "lamp"},
        {"outside its mask", {stage, [&] { lamp->setMask(mask); }}, "back"},
        {"hidden", {stage, [&] { back->setVisible(false); }}, "stage"},
        {"not touchable",
            {stage,
                [&] {
                    back->setVisible(true);
                    back->setTouchable(false);
                }},
            "stage"},
        {"never a target itself",
            {stage,
                [&] {
                    lamp->setMask(nullptr);
                    lamp->setMouseEnabled(false);
                }},
            "stage"},
        {"in a group",
            {stage,
                [&] {
                    lamp->setMouseEnabled(true);
                    panel->setTouchGroup(true);
                }},
            "panel"},
        {"outside the mask of the panel", {stage, [&] { panel->setMask(mask); }}, "stage"},
        {"a mask itself",
            {stage,
                [&] {
                    panel->setMask(nullptr);
                    button->setMask(lamp);
                }},
            "stage"},
    };
    // The changes add up. The lamp stays transparent from the second case on, for instance, and
    // the back stays untouchable once it is set so. The cases cannot be reordered without new
    // targets.
    for (auto& [what, change, target] : cases) {
        change();
        // If no other object is found, the stage itself is the result.
        EXPECT_EQ(stage->hitTest({160, 50})->name(), target) << what;
    }
}

TEST_F(Touching, PlainClipsGetMouseEvents)
{
    for (auto& object : std::vector<Ref<DisplayObject>>{panel, lamp})
        for (const char* type : {"rollOver", "rollOut", "mouseDown", "mouseUp", "click"})
            object->addEventListener(
                type, {log, [log = log](Ref<MouseEvent> event) {
                           log->push(as<DisplayObject>(event->currentTarget())->name() + ":" + event->type());
                       }});
    // Going from the panel's back to the lamp does not leave the panel, because the lamp is inside
    // it. A click needs press and release on the same object: pressed at 160 and released at 120,
    // the panel is clicked but the lamp is not. A press at a new place first brings the "rollOver"
    // that no hover has reported.
    struct {
        const char* phase;
        double x;
        Text heard;
    } steps[] = {
        {"Hover", 110, "panel:rollOver"},
        {"Hover", 160, "lamp:rollOver"},
        {"Began", 160, "lamp:mouseDown panel:mouseDown"},
        {"Moved", 120, "lamp:rollOut"},
        {"Ended", 120, "panel:mouseUp panel:click"},
        {"Began", 160, "lamp:rollOver lamp:mouseDown panel:mouseDown"},
        {"Ended", 160, "lamp:mouseUp panel:mouseUp lamp:click panel:click"},
        {"Hover", 10, "lamp:rollOut panel:rollOut"},
    };
    for (auto& [phase, x, expected] : steps) {
        report(Stage::MOUSE, phase, x);
        EXPECT_EQ(heard(), expected) << phase << " at " << x;
    }
    lamp->setUseHandCursor(true);
    report(Stage::MOUSE, "Hover", 160);
    // Called for its delivery: the stage must process the hover before it can say whether to show
    // the hand.
    heard();
    EXPECT_TRUE(stage->showsHand());
}
