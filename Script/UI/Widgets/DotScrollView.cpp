#include "Script/UI/Widgets/DotScrollView.h"

#include "Script/Data/Texts/Extensions.h"
#include "engine/scene/Template.h"
#include "engine/ui/Grid.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Spring.h"

void DotScrollView::Init() {
    if (!m_initialised) Repostion();
}

void DotScrollView::Repostion() {
    if (!OnGetItemList || !scrollView || !page || !dot) return;
    if (!std::exchange(m_initialised, true)) {
        SceneObject& content = *page->Parent();
        auto* centring = content.Get<CenterOnChild>();
        (centring ? centring : content.Add<CenterOnChild>())->onCenter.Add(Call<&DotScrollView::OnCenter>(this));
    }
    const std::vector<SceneObject*> items = OnGetItemList();
    const auto perPage = static_cast<size_t>(std::max(columns * rows, 1));
    m_pageCount = static_cast<int>((items.size() + perPage - 1) / perPage);
    while (static_cast<int>(m_pages.size()) < m_pageCount) AddPage();
    for (size_t i = 0; i < items.size(); ++i) {
        Extensions::Init(items[i], &m_pages[i / perPage]->GetDown<Grid>(true)->Object());  // into its page
        items[i]->SetSibling(static_cast<int>(i % perPage));
    }

    Panel& panel = *scrollView->GetPanel();
    for (size_t i = 0; i < m_pages.size(); ++i) {
        m_pages[i]->SetActive(static_cast<int>(i) < m_pageCount);
        m_pages[i]->place.SetLocalPosition(page->place.LocalPosition() +
                                           Vec3{panel.ViewSize().x * static_cast<float>(i), 0, 0});
        m_pages[i]->GetDown<Grid>(true)->Reposition();
    }
    ShowPage(m_page);
}

void DotScrollView::ShowPage(int index) {
    m_page = Clamp(index, 0, std::max(m_pageCount - 1, 0));
    if (m_pageCount > 0) {
        Panel& panel = *scrollView->GetPanel();
        Spring::Stop(panel.Object());
        const Vec3 shown = panel.Place().ToLocal(m_pages[static_cast<size_t>(m_page)]->place.Position());
        panel.Slide({panel.View().Center().x - shown.x, 0});
    }
    ShowDots();
}

void DotScrollView::AddPage() {
    m_pages.emplace_back(Instantiate(*page, page->Parent()));
    m_pages.back()->GetDown<Grid>(true)->maxPerLine = columns;
    m_dots.emplace_back(Instantiate(dot->Object(), dot->Object().Parent())->Get<Widget>());
}

void DotScrollView::OnCenter(SceneObject* centred) {
    const auto found =
        std::find_if(m_pages.begin(), m_pages.end(), [&](const auto& one) { return one.Get() == centred; });
    if (found != m_pages.end()) m_page = static_cast<int>(found - m_pages.begin());
    ShowDots();
}

void DotScrollView::ShowDots() const {
    int index = 0;
    for (Widget* one : m_dots) {
        const float fromMiddle = static_cast<float>(index) - static_cast<float>(m_pageCount - 1) / 2;
        one->Object().SetActive(m_pageCount > 1 && index < m_pageCount);
        one->Place().SetLocalPosition(dot->Place().LocalPosition() + Vec3{dotStep * fromMiddle, 0, 0});
        const bool isCurrentPage = index == m_page;
        ++index;
        one->color = isCurrentPage ? activeColor : otherColor;
    }
}

DESCRIBE(DotScrollView)
