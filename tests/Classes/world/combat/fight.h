// A scene to fight in, for the tests of skills and buffs.
#pragma once

#include <gtest/gtest.h>

#include <cmath>
#include <cstdlib>

#include "Classes/session/game_manager.h"
#include "Classes/world/actor/monster.h"
#include "Classes/world/combat/buffer.h"
#include "Classes/world/combat/skill.h"
#include "Classes/world/objects/effect.h"
#include "Classes/world/player/player.h"
#include "Classes/world/scene/scene.h"
#include "tests/support/source_path.h"
#include "tests/support/test_world.h"

// Random numbers that can be worked out by hand: first, first + step, first + 2 step... without their whole
// part. srand48 ends it.
struct Dice {
    double first = 0.05;
    double step = 0.1;

    void load() const
    {
        const auto bits = [](double fraction, int width) {
            return static_cast<uint64_t>(fraction * (1ull << width));
        };
        // The generator adds at most 16 bits, so the step comes from its factor: with a state whose low 24
        // bits are 1, the factor 1 + s * 2^24 adds s * 2^24.
        const uint64_t stride = bits(step, 24) << 24;
        const uint64_t state = (bits(first, 24) << 24) - stride + 1;
        const uint64_t factor = stride + 1;
        const auto word = [](uint64_t value, int n) { return static_cast<unsigned short>(value >> 16 * n); };
        unsigned short parameters[] = {word(state, 0),
                                       word(state, 1),
                                       word(state, 2),
                                       word(factor, 0),
                                       word(factor, 1),
                                       word(factor, 2),
                                       0};
        lcong48(parameters);
    }

    // How many were drawn since the load; it draws one more.
    int drawn() const
    {
        const double next = drand48();
        for (int count = 0; count < 20; ++count) {
            if (std::abs(std::remainder(first + count * step - next, 1)) < 0.001)
                return count;
        }
        return -1;
    }
};

// Everybody has 50000 HP, an attack of 1010 and a defence of 200, hits surely, is never lucky and stands
// still.
struct Fight {
    static constexpr uint32_t kHP = 50000;
    static constexpr unsigned kBody = 11;  // a model of the sample world
    // Rows of the monster table.
    enum { kWolf = 7, kFireStone = 8, kTyrant = 725 };
    // A kind of scene that applies the losses of monsters and reports every hit.
    static constexpr int kReporting = 5;

    explicit Fight(std::vector<TestWorld::File> files)
        : world(withTables(std::move(files)), sourcePath("sample/"))
    {
        restart();
    }
    ~Fight() { srand48(1); }

    // A new player in a new scene.
    void restart()
    {
        GameManager::GetInstance()->m_pMainPlayer.reset();
        world.enter();
        arm(player());
    }

    CPlayer& player() { return world.player(); }

    CMonster& addMonster(float x, unsigned row = kWolf)
    {
        CMonster& monster = world.addMonster(row, x, -2);
        arm(monster);
        monster.SetMingZhongRate(1);
        monster.SetBaseAttack(1010);
        monster.SetBaseDefense(200);
        monster.SetIsCommander(false);
        monster.Sleep(-1);
        return monster;
    }

    CPlayer& addPlayer(float x, Camp camp)
    {
        CPlayer& other = *world.scene().AddObject(std::make_unique<CPlayer>());
        other.SetPosXY(x, -2);
        other.SetCamp(camp);
        arm(other);
        return other;
    }

    static void arm(CShape& shape)
    {
        // It reads the last row of the attributes, and a player never works out his values anew.
        shape.GetShapeProperty()->m_nLevel = 0;
        shape.SetModelID(kBody);
        shape.SetScale(1.0f);
        shape.SetMaxHP(kHP);
        shape.SetHP(kHP);
        shape.Traits().hurtSounds = {"ouch.wav"};
        shape.Traits().knockDownHits = 1000;
        if (CPlayer* player = shape.AsPlayer())
            *player->GetPlayerFinalProperty() = {.attack = 1010, .defense = 200, .hp = kHP};
    }

    TestWorld world;

private:
    static std::vector<TestWorld::File> withTables(std::vector<TestWorld::File> files)
    {
        files.insert(
            files.begin(),
            {{"data/playerattribute.csv",
              table("ID,ATTACKSCALE,DEFENSESCALE,BaseValue,MAX_BE_HURT_NUM\n1,1,2,0,0\n100,0,0,1000,3000")},
             {"data/monster.csv", table("ID,MONSTERTYPE,IS_CANHARDTRAIGHT,MSTONETYPE\n"
                                        "7,TYPE_MONSTER_NORMAL,1,0\n8,TYPE_MONSTER_NORMAL,1,4\n"
                                        "725,TYPE_MONSTER_NORMAL,1,0")},
             {"scene.lua", ""}});
        return files;
    }
};
