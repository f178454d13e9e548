#pragma once

#include "common/gui/Destroyable.h"
#include "ui/topbar/ITopBarView.h"

class ITextField;
class Tween;

// Shows the player's balance, and counts to each new amount. The top bar has one of these views. Any other clip gets
// its own with the label "@Init UserBalanceView".
class UserBalanceView : public Object, public virtual Destroyable, public virtual IUserBalanceView {
    CLASS()
public:
    static void onInitRequest(Ref<RaraClip> clip);
    void processTopBar(Ref<RaraClip> topBar);
    // Makes the view destroy itself when its clip is removed from the stage.
    void initDestroy();
    // Disconnects the view from its clip. If it is connected to another clip later, it continues from the amount that
    // it has shown last.
    void destroy() override;
    ON_DESTROY void destroyByContext() { destroy(); }

    // Counts to the new balance within `tickupSeconds`. A count that is still running jumps to its end.
    void userBalanceChanged(double newBalance, double tickupSeconds = 0.5);
    // Returns a task that turns the highlight of the balance on or off. The animation goes on if the task is cancelled,
    // because the top bar remains when the player leaves a room.
    Ref<ITask> getHighlightVisibilityTask(bool visible);
    Ref<RaraClip> getCoinsLauncherTargetHighlightClip() override { return _highlight; }

    PROPERTY Ref<RaraClip> component() const { return _component; }
    PROPERTY Ref<ITextField> balanceLabel() const { return _balanceLabel; }
    PROPERTY std::optional<Point> coinsTargetLocation() const { return _coinsTargetLocation; }
    // Scripts dispatch these signals to tell other scripts that the highlight of the top bar has started or ended.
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
