#pragma once

#include "ui/common/ClipView.h"

class RaraClip;

// A clip that shows something of the buddy team, and keeps up with several of its signals while it is on the stage.
class BuddyClipView : public ClipView {
    CLASS()
public:
    explicit BuddyClipView(Ref<RaraClip> clip = nullptr);
    template <class View> static void create(Ref<RaraClip> clip) { make<View>(clip); }

    void destroy() override;

protected:
    // When the clip comes on the stage, and with each signal that is followed. Never without a team.
    virtual void update() {}
    // Names the signals to follow, each time that the clip comes on the stage.
    virtual void subscribe() {}
    void follow(Ref<SignalBase> signal);
    // For the end of a constructor.
    void start();
    // As the art wants numbers to be written there.
    void writeNumber(Text name, double number);

private:
    void refresh() override;
    void onAddedToStage();
    void unfollow();

    std::vector<Ref<SignalBase>> _followed;
};
