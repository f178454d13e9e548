#pragma once

#include "ApplicationContextHelper.h"

// Builds the main context. Its objects live as long as a run of the application: the game controller, models, commands
// and services.
class MainApplicationContextMobile : public Object, public virtual IApplicationContextBuilder {
    CLASS()
public:
    Ref<Context> buildApplicationContext() override;
    void addClass(Ref<Class> type, Text id = nullptr);

private:
    Ref<Context> _context;
};
