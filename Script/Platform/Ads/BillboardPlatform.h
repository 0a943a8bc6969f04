#pragma once
// Base of the billboard adapters: a set of billboards, copied from a template for the length of a match.
#include "Script/Platform/BasePlatform.h"
#include "Script/Platform/Capabilities.h"

namespace Platform {

class Billboard;

class BillboardPlatform : public BasePlatform, public IAD {
public:
    void Release() override { ReleaseGameAD(); }

    void InitGameAD() override;  // keeps a set that exists; a missing template leaves none
    void SetGameAD(eCameraStep camera) override;
    void ReleaseGameAD() override;
    bool IsEnable() const override { return m_isEnable; }
    void SetEnable(bool isEnable) override { m_isEnable = isEnable; }
    void SetDebugMode(bool /*debugMode*/) override {}
    bool IsDebugMode() const override { return false; }

    std::vector<Billboard*> Billboards() const;  // those that show

protected:
    explicit BillboardPlatform(std::string_view templatePath) : m_templatePath(templatePath) {}
    virtual void OnCameraChanged() {}

    Ref<SceneObject> cloneAD;  // none outside a match
    std::optional<eCameraStep> CameraCurrent;
    bool m_isEnable = false;

private:
    std::string_view m_templatePath;
};

}  // namespace Platform
