#pragma once

#include "runtime/Runtime.h"

class RaraClip;
class SmartButton;

// Shows one of several pages, with buttons for the previous and the next one. The clip has the label "@Init
// PagedButtonView" and these children:
//
//     previousButton, nextButton
//     0, 1, 2 ...        the pages; the client property "pagePrefix" can put a text before the numbers
//     replacingHolder    contains the current page
//     replacedHolder     contains the previous page while the pages change
//
// Its labels "#Replaced", "#ReplaceNext" and "#ReplacePrevious" animate the change.
class PagedButtonView : public Object {
    CLASS()
public:
    // Registers the view for the label "@Init PagedButtonView".
    static void register_();

private:
    static void initByRaraClip(Ref<RaraClip> view);
    void init(Ref<RaraClip> view);
    void onClicked(Ref<SmartButton> button);
    void onReplaced();
    static void update(Ref<RaraClip> view);

    // The clip with the pages, while it changes from one page to another. Otherwise null.
    Ref<RaraClip> _replacingView;
};
