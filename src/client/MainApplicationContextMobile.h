#pragma once

#include "ApplicationContextHelper.h"

// The objects that live as long as a run of the application: its controller, models, commands and services.
class MainApplicationContextMobile : public Object, public virtual IApplicationContextBuilder {
    CLASS()
public:
    Ref<Context> buildApplicationContext() override;
    void addClass(Ref<Class> type, Text id = nullptr);

private:
    Ref<Context> _context;
};
