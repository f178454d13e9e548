#include "common/gui/StageHelper.h"

#include "GameProperties.h"
#include "Platform.h"
#include "common/geom/Dimension.h"
#include "common/gui/StageOrientation.h"

void StageHelper::initD(Ref<Dimension> landscape)
{
    _landscapeSize = landscape->clone();
    _portraitSize = make<Dimension>(landscape->height, landscape->width);
}

Ref<Dimension> StageHelper::getStageSizeByOrientation(Ref<StageOrientation> orientation)
{
    bool isLandscape = GameProperties::getPlatform()->isCanvasOrWindows() || orientation == StageOrientation::Landscape;
    return isLandscape ? _landscapeSize : _portraitSize;
}
