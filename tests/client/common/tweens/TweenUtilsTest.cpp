/*
 * Checks fades, removal at the end of a fade, and the lookup of easing functions by name. The
 * manual clock drives the tweens, with durations given in seconds and clock steps in milliseconds.
 * The callback countsDone records in one number how often it was called and whether the popup was
 * visible then.
 */
#include "tests/Test.h"

#include "common/tweens/EasingMethod.h"
#include "common/tweens/TweenUtils.h"
#include "common/utils/DestroyUtils.h"
#include "platform/clock/manual/ManualClock.h"
#include "platform/display/Container.h"
#include "platform/tween/Timeline.h"
#include "platform/tween/Tween.h"

struct Fades : testing::Test {
    Ref<ManualClock> clock = ManualClock::install();
    Ref<Container> parent = make<Container>();
    Ref<Container> popup = make<Container>();
    int done = 0;
    // Adds 1 for a visible popup and 10 for a hidden one, so 11 means that it was told once of
    // each.
    Function<void()> countsDone{popup, [this] { done += popup->visible() ? 1 : 10; }};

    void SetUp() override { parent->addChild(popup); }
    // Tweens that still run would go on into the next test.
    void TearDown() override { Playing::killAll(); }
};

TEST_F(Fades, GoTheWholeWayWhateverTheAlphaWas)
{
    TweenUtils::show(popup, 0.5, countsDone);
    EXPECT_EQ(popup->alpha(), 1) << "until the next frame";
    clock->advance(100);
    EXPECT_TRUE(popup->alpha() > 0 && popup->alpha() < 0.9) << popup->alpha();
    clock->advance(500);
    EXPECT_EQ(popup->alpha(), 1);
    EXPECT_EQ(done, 1);

    popup->setAlpha(0.1);
    TweenUtils::tweenToVisible(popup, false, 0.5, countsDone);
    clock->advance(50);
    // The fade out starts from full alpha, not from the 0.1 set before: after a tenth of its time
    // it is still above one half.
    EXPECT_GT(popup->alpha(), 0.5);
    clock->advance(550);
    EXPECT_EQ(popup->alpha(), 0);
    EXPECT_EQ(done, 11) << "told when it is hidden";

    TweenUtils::show(popup, 0, countsDone);
    EXPECT_TRUE(popup->visible() && popup->alpha() == 1 && done == 12) << "at once";
}

TEST_F(Fades, CanRemoveTheObjectAtTheEnd)
{
    popup->addChild(make<Container>());
    auto killed = TweenUtils::getDisposeTween(popup, 0.2, countsDone);
    clock->advance(100);
    // Stopped after 100 of 200 ms. Its callback isn't called either, as the final count of 10
    // comes from the second tween alone.
    DestroyUtils::destroy(killed);
    clock->advance(500);
    EXPECT_EQ(popup->parent(), parent) << "a tween that was stopped doesn't remove the object";

    TweenUtils::getDisposeTweens(make<List<Ref<DisplayObject>>>(std::vector<Ref<DisplayObject>>{popup}), 0.2)
        ->completed->add(countsDone);
    clock->advance(500);
    EXPECT_EQ(popup->parent(), nullptr);
    EXPECT_EQ(popup->numChildren(), 0);
    EXPECT_EQ(done, 10);
    // Accepts that there is no object.
    TweenUtils::dispose(nullptr, 0.2);
}

TEST_F(Fades, RunSideBySide)
{
    auto other = make<Container>();
    auto both = make<List<Ref<DisplayObject>>>(std::vector<Ref<DisplayObject>>{popup, other});
    TweenUtils::getMultipleVisibilityTweens(both, VisibilityAction::Hide, 0.2, countsDone);
    TweenUtils::multiple({Tween::to(parent, 0.1, {{"x", 5}}), Tween::to(parent, 0.4, {{"y", 5}})})
        ->completed->add(countsDone);
    clock->advance(300);
    EXPECT_TRUE(!popup->visible() && !other->visible() && parent->x() == 5);
    // Two objects were hidden but the callback came once. The second group still waits for its
    // longer tween of 400 ms.
    EXPECT_EQ(done, 10);
    clock->advance(300);
    EXPECT_EQ(done, 20);
}

TEST(EasingMethods, AreKnownByName)
{
    EXPECT_EQ(EasingMethod::from("SineEaseInAndOut")->tweenFunction(), Easing::sineInOut);
    EXPECT_EQ(EasingMethod::from("None")->tweenFunction(), Easing::linear);
    EXPECT_EQ(EasingMethod::from(nullptr), nullptr);
    // Names are case-sensitive, and an unknown one throws while null gives null.
    EXPECT_THROW(EasingMethod::from("sineeasein"), Error);
    EXPECT_EQ(TweenUtils::parseTweenEasingFunction(" Back.easeOut "), Easing::backOut);
    // The parser for script names trims spaces but minds the case too. It answers an unknown name
    // with null instead of an error.
    EXPECT_EQ(TweenUtils::parseTweenEasingFunction("back.easeOut"), nullptr);
    EXPECT_EQ(VisibilityAction::from("Hide")->opposite(), VisibilityAction::Show);
}
