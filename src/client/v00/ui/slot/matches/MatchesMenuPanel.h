#pragma once

#include "common/gui/Destroyable.h"

class Container;

// The buttons that begin a match.
// Not built yet: the buttons.
class MatchesMenuPanel : public Object, public virtual Destroyable {
    CLASS()
public:
    void init(Ref<Container>) {}
    void setEnabled(bool) {}
    PROPERTY void setVisible(bool) {}
    void destroy() override {}
};
