#include "Script/UI/Widgets/KXLabelNumberAction.h"

#include "engine/ui/Label.h"
#include "engine/ui/Tween.h"

namespace {
constexpr float CountTime = 0.5f, StaggerTime = 0.3f, PopTime = 0.2f;  // seconds

struct Stagger {
    int count = 0;  // 0: off
};
int& StaggerCount() { return Runtime::Current().Service<Stagger>().count; }
}  // namespace

void KXLabelNumberAction::setSerializeDelay() { StaggerCount() = 1; }
void KXLabelNumberAction::setSerializeDelayOff() { StaggerCount() = 0; }

void KXLabelNumberAction::initial(Label* label, std::string labelformat) {
    m_labelNumber = label;
    m_sLabelFormat = std::move(labelformat);
}

void KXLabelNumberAction::setNumber(int total, bool scaleAction) {
    m_iAnimationBeginTotal = std::exchange(m_iAnimationFinishTotal, total);
    m_bScaleAction = scaleAction;
    m_fDelay = StaggerCount() > 0 ? static_cast<float>(StaggerCount()++) * StaggerTime : 0;
    Show(0);
    m_waitsToRun = true;
    if (Object().ActiveInTree()) Run();
}

void KXLabelNumberAction::OnEnable() {
    if (m_waitsToRun) Run();
    else Pop();
}

void KXLabelNumberAction::Run() {
    m_waitsToRun = false;
    m_bIsRunning = true;
    m_fAnimationStartTime = Time().FrameNow();
    Pop();
}

void KXLabelNumberAction::Pop() {
    if (!m_bScaleAction) return;
    Place().SetLocalScale({});
    ScaleTo(Object(), {1, 1, 1}, m_fDelay, PopTime);
}

void KXLabelNumberAction::OnFrame() {
    const double elapsed = Time().FrameNow() - m_fAnimationStartTime - m_fDelay;
    if (!m_bIsRunning || elapsed < 0) return;
    const int total = m_iAnimationFinishTotal;
    // At the pace of a count from 0, so one that begins higher ends early.
    const double number = m_iAnimationBeginTotal + std::trunc(elapsed / CountTime * total);
    m_bIsRunning = elapsed <= CountTime && number < total && total >= 1;
    Show(m_bIsRunning ? ToInt(number) : total);
}

void KXLabelNumberAction::OnDisable() {
    if (std::exchange(m_bIsRunning, false)) Show(m_iAnimationFinishTotal);
}

void KXLabelNumberAction::Show(int number) const {
    if (m_labelNumber) m_labelNumber->SetText(Format(m_sLabelFormat.empty() ? "{0}" : m_sLabelFormat, number));
}

DESCRIBE(KXLabelNumberAction)
