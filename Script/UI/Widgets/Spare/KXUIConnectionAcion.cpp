/*
 * Sorts the tweens below it into groups once, then runs a chain: RunAction starts a group, and the
 * end of its longest tween calls EndAction, which starts the next.
 */
#include "Script/UI/Widgets/Spare/KXUIConnectionAcion.h"

#include <map>

#include "engine/ui/Tween.h"

void KXUIConnectionAcion::Collect() {
    // Collecting twice would add EndAction twice and skip groups.
    if (!m_groups.empty()) return;
    std::map<int, std::vector<Ref<Tween>>> byNumber;
    for (Tween* tween : Object().AllDown<Tween>()) byNumber[tween->group].emplace_back(tween);
    for (auto& [number, group] : byNumber) {
        Tween* last = *std::max_element(group.begin(), group.end(), [](const auto& a, const auto& b) {
            // Delay counts too: 0.5 + 1 ends after 0 + 1.2.
            return a->delay + a->duration < b->delay + b->duration;
        });
        last->onFinished.Add(Call<&KXUIConnectionAcion::EndAction>(this));
        m_groups.push_back(std::move(group));
    }
}

void KXUIConnectionAcion::ActionStart() {
    Collect();
    m_iIndex = 0;
    if (!m_groups.empty()) RunAction();
}

void KXUIConnectionAcion::RunAction() {
    for (Tween* tween : m_groups[std::exchange(m_iIndex, (m_iIndex + 1) % m_groups.size())]) {
        if (!tween) continue;
        tween->Reset();
        tween->PlayForward();
    }
}

void KXUIConnectionAcion::EndAction() {
    // Index 0 here means that the last group has just finished, since RunAction moves the index on
    // before it plays.
    if (bLoop || m_iIndex != 0) RunAction();
}

DESCRIBE(KXUIConnectionAcion)
