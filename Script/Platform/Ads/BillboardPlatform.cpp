#include "Script/Platform/Ads/BillboardPlatform.h"

#include "Script/Data/Options/DebugOptions.h"
#include "Script/Platform/Ads/Billboard.h"
#include "engine/scene/Assets.h"
#include "engine/scene/Template.h"

namespace Platform {

void BillboardPlatform::InitGameAD() {
    CameraCurrent.reset();
    if (!cloneAD && HasAsset<Template>(m_templatePath)) cloneAD = Instantiate(Load<Template>(m_templatePath));
}

void BillboardPlatform::SetGameAD(eCameraStep camera) {
    if (!cloneAD || (CameraCurrent == camera && DebugOptions::Current().isCheckCamera)) return;
    CameraCurrent = camera;
    OnCameraChanged();
}

void BillboardPlatform::ReleaseGameAD() {
    if (cloneAD) Destroy(cloneAD.Get());
    cloneAD = nullptr;
}

std::vector<Billboard*> BillboardPlatform::Billboards() const {
    return cloneAD ? cloneAD->AllDown<Billboard>(false) : std::vector<Billboard*>();
}

}  // namespace Platform
