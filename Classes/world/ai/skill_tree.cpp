/*
 * Builds a tree of skills from a table row or an XML file and walks down it by weighted chance.
 * The loaders add nodes below m_root; FindNextSkill then moves m_current and GetSkillId reads
 * where it stands. As m_current points into the vectors of children, it has to be back at the root
 * before these grow or are emptied.
 */
#include "Classes/world/ai/skill_tree.h"

#include <algorithm>
#include <array>
#include <cstdlib>
#include <string>

#include "Classes/data/data_tables.h"
#include "Classes/data/table_queries.h"
#include "Classes/data/xml_list.h"
#include "ga/math/saturate.h"
#include "ga/math/util.h"

namespace {

constexpr uint32_t kWhole = 10000;
// A node of this depth has no follow-ups.
constexpr uint32_t kLastDepth = 4;

using Equipped = std::array<int, 5>;

void AddSkillNodeForCsv(SkillNode& parent, int skill, uint32_t weight, uint32_t depth,
                        const Equipped& equipped)
{
    // Ends the recursion: follow-ups nobody equipped are left out with all that would come after
    // them.
    if (depth > kLastDepth || std::ranges::find(equipped, skill) == equipped.end())
        return;
    parent.children.push_back({weight, static_cast<uint32_t>(skill), {}});
    const auto followUps = ga::resource::split(cellText(GetAISkillTreeTable(), skill, "SECOND"), "#");
    // The share counts unequipped follow-ups too. Of three, each gets 3333; if one isn't equipped,
    // its 3333 stay unassigned and fall to the normal attack.
    for (const std::string& next : followUps)
        AddSkillNodeForCsv(parent.children.back(), std::atoi(next.c_str()),
                           kWhole / static_cast<uint32_t>(followUps.size()), depth + 1, equipped);
}

void AddSkillNode(SkillNode& parent, const tinyxml2::XMLElement* element, uint32_t depth)
{
    forEachFrom(element, ("skill" + std::to_string(depth)).c_str(), [&](const tinyxml2::XMLElement* child) {
        SkillNode& node = parent.children.emplace_back();
        // A missing attribute leaves the weight at 0, and such a node is never rolled.
        child->QueryUnsignedAttribute("weight", &node.weight);
        child->QueryUnsignedAttribute("skillid", &node.skillId);
        AddSkillNode(node, child, depth + 1);
    });
}

}  // namespace

int SkillTree::LoadCSVFile(int row, int normal, int s1, int s2, int s3, int s4)
{
    ResetSkill();
    const Equipped equipped{normal, s1, s2, s3, s4};
    const float normalShare = GetAITable() ? GetAITable()->cellToFloat(row, "NORMAL_ATTACK") : 0;

    const int normalWeight = ga::math::saturate<int>(normalShare * kWhole);
    if (normalWeight > 0 && normal > 0) {
        SkillNode* node = &m_root;
        // Three normal attacks in a row: only the first is left to chance, the others follow with
        // the whole 10000.
        for (const uint32_t weight : {static_cast<uint32_t>(normalWeight), kWhole, kWhole}) {
            AddSkillNodeForCsv(*node, normal, weight, kLastDepth, equipped);
            node = &node->children.front();
        }
    }

    // Each other skill gets two equal parts of the rest: one begins a chain, one stands alone.
    const std::array others{s1, s2, s3, s4};
    const auto count = std::ranges::count_if(others, [](int skill) { return skill > 0; });
    // With a normal share of 0.5 this is 2500; two skills then get 1250 in each of the two passes,
    // 5000 in all.
    const int half = ga::math::saturate<int>((1 - normalShare) * (kWhole / 2));
    if (half <= 0)
        return 1;
    for (const uint32_t depth : {0u, kLastDepth})
        for (const int skill : others)
            if (skill > 0)
                AddSkillNodeForCsv(m_root, skill, static_cast<uint32_t>(half / count), depth, equipped);
    return 1;
}

int SkillTree::LoadXMLFile(const char* path)
{
    tinyxml2::XMLDocument document;
    // A failed load leaves the old tree and the position in it untouched.
    if (document.LoadFile(path) != tinyxml2::XML_SUCCESS || !document.RootElement())
        return 0;
    ResetSkill();
    AddSkillNode(m_root, document.RootElement(), 1);
    return 1;
}

void SkillTree::Clear()
{
    m_root.children.clear();
    ResetSkill();
}

int SkillTree::FindNextSkill()
{
    if (m_current->children.empty())
        ResetSkill();
    const auto roll = static_cast<uint32_t>(ga::math::MathRandFloat(0, 1) * kWhole);
    uint32_t sum = 0;
    for (const SkillNode& child : m_current->children) {
        sum += child.weight;
        // With weights 5000 and 1250, a roll of 5600 passes the first child and takes the second;
        // 6250 or more takes neither.
        if (roll < sum) {
            m_current = &child;
            return 1;
        }
    }
    SetNormalSkillId();
    return 1;
}

void SkillTree::SetNormalSkillId()
{
    m_current = m_root.children.empty() ? &m_root : &m_root.children.front();
}
