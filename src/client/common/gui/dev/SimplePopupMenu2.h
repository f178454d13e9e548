#pragma once

#include "runtime/Runtime.h"

class Container;

// A column of buttons for test players. It goes with the first choice; its last entry is "Cancel".
class SimplePopupMenu2 : public Object {
    CLASS()
public:
    void addItem(Text label, Function<void()> handler) { _items.push_back({label, handler}); }
    // In place of a menu that the parent shows already.
    void showMenu(Ref<Container> parent, double x, double y);

private:
    struct Item {
        Text label;
        Function<void()> handler;
    };
    std::vector<Item> _items;
};
