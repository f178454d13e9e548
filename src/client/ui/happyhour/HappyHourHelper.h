#pragma once

#include "common/tasks/NoOpTask.h"

class Container;

// Shows the happy hour.
// Not built yet: its panel and its popup.
class HappyHourHelper : public Object, public virtual Destroyable {
    CLASS()
public:
    static Ref<ITask> createHappyHourPopup() { return make<NoOpTask>(); }

    void install(Ref<Container>) {}
    void destroy() override {}
};
