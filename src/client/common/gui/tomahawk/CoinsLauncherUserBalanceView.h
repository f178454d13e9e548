#pragma once

#include "common/utils/HashMap.h"

class DisplayObject;
class RaraClip;
class TickupHelper;

// A balance that a screen shows instead of the one in the top bar. While its clip is on the stage, coins can fly there:
// they find it by its target id.
class CoinsLauncherUserBalanceView : public Object {
    CLASS()
public:
    CoinsLauncherUserBalanceView(Ref<RaraClip> clip, Text targetId);
    // Returns the balance with this target id, or null if there is none on the stage.
    static Ref<CoinsLauncherUserBalanceView> getTarget(Text targetId);

    void launchingStarted();
    void tickupBalance(double tickupSeconds);
    void launchingEnded();

    PROPERTY Ref<RaraClip> highlight() const { return _highlight; }
    PROPERTY Ref<DisplayObject> coinsTarget() const { return _coinsTarget; }

private:
    static Ref<HashMap> targets();
    void onAddedToStage();
    void onRemovedFromStage();

    const Ref<RaraClip> _clip;
    const Text _targetId;
    Ref<TickupHelper> _label;
    Ref<RaraClip> _highlight;
    Ref<DisplayObject> _coinsTarget;
};
