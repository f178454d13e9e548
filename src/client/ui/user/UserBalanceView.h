#pragma once

#include "common/gui/Destroyable.h"
#include "ui/topbar/ITopBarView.h"

class ITextField;
class Tween;

// Shows the coins that the player's model publishes, and counts to each new amount. The top bar has one; any other clip
// gets its own by the label "@Init UserBalanceView".
class UserBalanceView : public Object, public virtual Destroyable, public virtual IUserBalanceView {
    CLASS()
public:
    static void onInitRequest(Ref<RaraClip> clip);
    void processTopBar(Ref<RaraClip> topBar);
    // Ends it when its clip leaves the stage.
    void initDestroy();
    // It can be bound again, and then counts on from the amount that it showed.
    void destroy() override;
    ON_DESTROY void destroyByContext() { destroy(); }

    // In seconds. A count that is under way jumps to its end.
    void userBalanceChanged(double newBalance, double tickupSeconds = 0.5);
    // Goes on though it is cancelled: the bar stays when a room goes.
    Ref<ITask> getHighlightVisibilityTask(bool visible);
    Ref<RaraClip> getCoinsLauncherTargetHighlightClip() override { return _highlight; }

    PROPERTY Ref<RaraClip> component() const { return _component; }
    PROPERTY Ref<ITextField> balanceLabel() const { return _balanceLabel; }
    PROPERTY std::optional<Point> coinsTargetLocation() const { return _coinsTargetLocation; }
    // For scripts to tell and to hear.
    const Ref<Signal<>> topBarHighlightStarted = make<Signal<>>();
    const Ref<Signal<>> topBarHighlightEnded = make<Signal<>>();

private:
    void bind(Ref<RaraClip> clip);

    Ref<RaraClip> _component, _highlight;
    Ref<ITextField> _balanceLabel;
    std::optional<Point> _coinsTargetLocation;
    double _lastTarget = 0;
    bool _firstTime = true;
    Ref<Tween> _tickup;
};
