#pragma once

#include "ui/common/ClipView.h"

class RaraClip;

// Base class of views that show something about the buddy team. While the clip is on the stage, the view is updated
// when one of the signals that it follows is dispatched.
class BuddyClipView : public ClipView {
    CLASS()
public:
    explicit BuddyClipView(Ref<RaraClip> clip = nullptr);
    template <class View> static void create(Ref<RaraClip> clip) { make<View>(clip); }

    void destroy() override;

protected:
    // Shows the current state of the team. Called when the clip is added to the stage, and each time a followed signal
    // is dispatched. Never called if there is no team.
    virtual void update() {}
    // Called each time the clip is added to the stage. Subclasses call follow() here for each signal that concerns
    // them.
    virtual void subscribe() {}
    void follow(Ref<SignalBase> signal);
    // Starts updating the view. Subclasses call this at the end of their constructor.
    void start();
    // Shows the number in the text field with this name, in the format that the art specifies for it.
    void writeNumber(Text name, double number);

private:
    void refresh() override;
    void onAddedToStage();
    void unfollow();

    std::vector<Ref<SignalBase>> _followed;
};
