#include "GameProperties.h"

#include "Brand.h"
#include "Platform.h"
#include "common/geom/Dimension.h"
#include "common/gui/MaskMethod.h"
#include "common/gui/StageHelper.h"

Ref<Platform> GameProperties::getPlatform() { return getProperty(PLATFORM).to<Ref<Platform>>(); }
Ref<Brand> GameProperties::getBrand() { return getProperty(BRAND).to<Ref<Brand>>(); }

Ref<StageOrientation> GameProperties::getNativeDeviceOrientation()
{
    return getBrand()->getNativeDeviceOrientation(getPlatform());
}

Ref<Dimension> GameProperties::getNativeDesignStageSize()
{
    return StageHelper::getStageSizeByOrientation(getNativeDeviceOrientation());
}

Text GameProperties::getCtexSuffix() { return "_ctex." + getPlatform()->ctexPlatform() + ".starpak"; }
Ref<MaskMethod> GameProperties::getMaskType() { return MaskMethod::ObjectClip; }
