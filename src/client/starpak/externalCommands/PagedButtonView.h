#pragma once

#include "runtime/Runtime.h"

class RaraClip;
class SmartButton;

// Pages with a button to the one before and one to the next. The art says "@Init PagedButtonView", and has
//
//     previousButton, nextButton
//     0, 1, 2 ...        the pages; with the client property "pagePrefix" before their numbers
//     replacingHolder    where the present page is shown
//     replacedHolder     where the one before leaves
//
// and the labels "#Replaced", "#ReplaceNext" and "#ReplacePrevious" for the change from page to page.
class PagedButtonView : public Object {
    CLASS()
public:
    // Lets frame labels name it.
    static void register_();

private:
    static void initByRaraClip(Ref<RaraClip> view);
    void init(Ref<RaraClip> view);
    void onClicked(Ref<SmartButton> button);
    void onReplaced();
    static void update(Ref<RaraClip> view);

    // Whose page is changing.
    Ref<RaraClip> _replacingView;
};
