/*
 * Makes each function of this base class throw an error with its name, so a script must override
 * those that are called.
 */
#include "ui/topbar/AbstractBottomBarView.h"

static Error abstractMethod(const char* name) { return Error(Text("Abstract method: ") + name + " of a bottom bar"); }

void AbstractBottomBarView::init() { throw abstractMethod("init"); }
double AbstractBottomBarView::getGlobalTopY() { throw abstractMethod("getGlobalTopY"); }
Ref<RaraClip> AbstractBottomBarView::view() { throw abstractMethod("view"); }
void AbstractBottomBarView::recreateView() { throw abstractMethod("recreateView"); }
