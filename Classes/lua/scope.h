// The names that scripts find bound, and what each stands for.
#pragma once

#include <list>
#include <span>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "Classes/lua/package.h"

namespace lua {

// What a name stands for.
struct Entry {
    const Scope* home = nullptr;
    std::vector<const Row*> rows;  // the overloads, the first to try last
    Scope* inner = nullptr;        // a module or a class
};

// The names of the global table, a module or a class.
struct Scope {
    Scope* root = this;
    const Type* type = nullptr;
    std::unordered_map<std::string_view, Entry> entries;
    std::unordered_map<std::string_view, const Row*> variables;
    // Only in the root:
    std::list<Scope> modules;
    std::unordered_map<const Type*, Scope> classes;

    const Entry* find(std::string_view name) const
    {
        const auto found = entries.find(name);
        return found == entries.end() ? nullptr : &found->second;
    }

    // Of the type, or else of its nearest base that has one.
    const Scope* ofClass(const Type* wanted) const
    {
        for (; wanted; wanted = wanted->base) {
            if (const auto found = root->classes.find(wanted); found != root->classes.end())
                return &found->second;
        }
        return nullptr;
    }

    const Scope* base() const { return type ? ofClass(type->base) : nullptr; }

    const Row* findVariable(std::string_view name) const
    {
        for (const Scope* scope = this; scope; scope = scope->base()) {
            if (const auto found = scope->variables.find(name); found != scope->variables.end())
                return found->second;
        }
        return nullptr;
    }

    void add(std::string_view name, const Row& row)
    {
        Entry& entry = entries[name];
        entry.home = this;
        entry.rows.push_back(&row);
    }

    void add(std::span<const Row> rows)
    {
        for (const Row& row : rows) {
            if (row.binding.setter) {
                variables[row.name] = &row;
                continue;
            }
            add(row.name, row);
            if (type && row.name == std::string_view("new")) {
                add("new_local", row);
                add(".call", row);
            }
        }
    }

    // Makes the modules on the way.
    Entry& at(std::string_view path)
    {
        const size_t dot = path.find('.');
        return dot == path.npos ? entries[path] : module(path.substr(0, dot)).at(path.substr(dot + 1));
    }

    Scope& module(std::string_view path)
    {
        Entry& entry = at(path);
        if (!entry.inner) {
            entry.inner = &root->modules.emplace_back();
            entry.inner->root = root;
        }
        return *entry.inner;
    }
};

}  // namespace lua
