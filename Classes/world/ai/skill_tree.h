// Which skill an automatic fighter uses next: a tree in which a node's children are the skills that may
// follow it, each with its chance.
#pragma once

#include <cstdint>
#include <vector>

struct SkillNode {
    uint32_t weight = 0;  // of 10000; what the children of a node leave over goes to the normal attack
    uint32_t skillId = 0;
    std::vector<SkillNode> children;
};

class SkillTree {
public:
    SkillTree() = default;
    SkillTree(const SkillTree&) = delete;

    // Adds the chains of five equipped skills (0: none) with the chances of a row of the AI table. Gives 1.
    int LoadCSVFile(int row, int normal, int s1, int s2, int s3, int s4);
    // Adds the "skill1" elements of a file, which hold "skill2" elements, and so on. 0 when it is unreadable.
    int LoadXMLFile(const char* path);
    void Clear();

    // Back to the root, whose skill is 0.
    void ResetSkill() { m_current = &m_root; }
    // One step down by chance; from the end of a chain it starts at the root again. Gives 1.
    int FindNextSkill();
    void SetNormalSkillId();
    // 0 in a tree without skills.
    uint32_t GetSkillId() const { return m_current->skillId; }

    const SkillNode& root() const { return m_root; }

private:
    SkillNode m_root{1, 0, {}};
    const SkillNode* m_current = &m_root;
};
