// Lists and pagers that own what their rows show:
//
//     RowList<Zone> m_zones{*this};
//     m_zones.Place(AREA, FIRST_ROW);  // in Build
//     m_zones.OnTap([this](const Zone& zone) { choose(zone.id); });
//     ...
//     m_zones.Set(std::move(zones));
//     ...
//     m_zones.Draw([&](const Zone& zone, const ListCell& row) { DrawText(zone.name, row[NAME]); });
//
// Where a row shows several things, as in a grid of goods, KineticList counts the rows alone.
#pragma once

#include <algorithm>
#include <concepts>
#include <ranges>
#include <type_traits>
#include <utility>
#include <vector>

#include "Classes/kit/kinetic_list.h"
#include "Classes/kit/pager.h"

template <class Row, class List>
class Rows : public List {
public:
    using List::List;

    // It stays where it was scrolled to, as far as the rows allow. In a list, a finger stays, too, on a row
    // that equals the one before. For that the row is an object with an ==, and holds all that it shows.
    void Set(std::vector<Row> rows)
    {
        std::swap(m_rows, rows);
        if constexpr (std::derived_from<List, KineticList> && std::is_class_v<Row> &&
                      std::equality_comparable<Row>)
            List::Refill(m_rows.size(), [&](size_t i) { return i < m_rows.size() && m_rows[i] == rows[i]; });
        else
            List::Refill(m_rows.size());
    }
    // The same for rows that change by themselves, or when one of them is done, each known by an id: whoever
    // taps one where another lay a moment ago means neither.
    template <class Id>
    void Set(std::vector<Row> rows, Id id)
    {
        const auto both = std::views::take(std::min(rows.size(), m_rows.size()));
        if (!std::ranges::equal(rows | both, m_rows | both, {}, id, id))
            NoteMoved(List::GetOwner(), List::GetArea());
        Set(std::move(rows));
    }
    // The same for Update: a finger that is on a row keeps it, unless their number has changed.
    void Refresh(std::vector<Row> rows)
    {
        m_rows = std::move(rows);
        List::SetCount(m_rows.size());
    }
    void Clear() { Set({}); }
    void Add(Row row)
    {
        m_rows.push_back(std::move(row));
        List::Refill(m_rows.size());
    }
    template <class Is>
    void RemoveIf(Is is)
    {
        if (std::erase_if(m_rows, is) > 0)
            List::Refill(m_rows.size());
    }

    auto begin() { return m_rows.begin(); }
    auto end() { return m_rows.end(); }
    auto begin() const { return m_rows.begin(); }
    auto end() const { return m_rows.end(); }
    size_t size() const { return m_rows.size(); }
    bool empty() const { return m_rows.empty(); }
    Row& operator[](size_t index) { return m_rows[index]; }
    const Row& operator[](size_t index) const { return m_rows[index]; }

private:
    using List::Refill;

    std::vector<Row> m_rows;
};

// `List` is a KineticList that can do more.
template <class Row, class List = KineticList>
class RowList : public Rows<Row, List> {
public:
    using Rows<Row, List>::Rows;

    // An action may refill the list: it gets a copy of the row, unless it takes a Row& to change it, or the
    // row's index.
    template <class Act>
    void OnTap(int sound, Act act, Fires when = Fires::OnTap)
    {
        KineticList::OnTap(
            sound,
            [this, act = std::move(act)](int index) mutable {
                if constexpr (std::invocable<Act&, Row&&>)
                    act(Row((*this)[index]));
                else if constexpr (std::invocable<Act&, Row&>)
                    act((*this)[index]);
                else
                    act(index);
            },
            when);
    }
    template <class Act>
    void OnTap(Act act)
    {
        OnTap(kNoSound, std::move(act));
    }

    // Calls paint(row, its cell) for each one in sight.
    template <class Paint>
    void Draw(Paint paint)
    {
        KineticList::Draw([&](const ListCell& cell) { paint((*this)[cell.index], cell); });
    }

private:
    using KineticList::SetCount;
};

template <class Row>
class RowPager : public Rows<Row, Pager> {
public:
    using Rows<Row, Pager>::Rows;

    // At a place of the page that is shown; null where there is none.
    Row* GetShown(int slot)
    {
        const int index = this->GetFirst() + slot;
        return slot >= 0 && index < this->GetEnd() ? &(*this)[index] : nullptr;
    }
    // Calls paint(row, its place within the page) for those of the page that is shown.
    template <class Paint>
    void DrawPage(Paint paint)
    {
        for (int slot = 0; Row* row = GetShown(slot); ++slot)
            paint(*row, slot);
    }
    // The same for one that slides: paint(row, its place within its page, how far that page is moved).
    template <class Paint>
    void Draw(Paint paint)
    {
        Pager::Draw([&](int index, int slot, float dx) { paint((*this)[index], slot, dx); });
    }
};
