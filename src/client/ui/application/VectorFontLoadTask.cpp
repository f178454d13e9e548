#include "ui/application/VectorFontLoadTask.h"

#include "starpak/definition/text/GpuFonts.h"

void VectorFontLoadTask::executeImpl(Ref<ExecutionContext>)
{
    for (auto* name : {"Manrope Bold", "DejaVu Sans Bold"})
        GpuFonts::putFont(name, make<List<Text>>(), 0);
    dispatchComplete();
}
