/*
 * Runs Lua chunks in the player's own script, where they check the player's methods through this.
 * The chunks run in order on one player, so what one leaves behind is there for the next. At the
 * end two values written from Lua are read back in C++.
 */
#include "Classes/lua/lua_script.h"
#include "Classes/world/player/player.h"
#include "tests/support/test_world.h"

namespace {

TEST(PlayerRows, LetAScriptReadAndChangeThePlayer)
{
    TestWorld world({{"role.lua", ""}});
    CPlayer& player = world.player();
    const stUseTitle hero{.title = "hero"};
    player.AddTitle(&hero);
    player.StartScript("role.lua");

    // ExecuteString() must give 0 for each chunk, so an assert that fails in Lua fails the test
    // and prints the chunk. Errors that are expected, such as using a spirit after ClearSpirit(),
    // are caught with pcall.
    for (const char* line : {
             "this:SetMoney(70) this:SetGold(-1) assert(this:GetMoney() == 70 and this:GetGold() == 0)",
             "assert(select('#', this:SetExp(5)) == 0 and this:GetCurSceneGotExp() == 5)",
             "assert(this:GetVar('none') == nil and this:GetVarInt(nil) == 0 and this:GetWeapon() == nil)",
             "assert(this:GetIsNewEnterIn() == true and this:GetIsNewEnterIn() == false)",
             "assert(table.concat({this:GetOutSpriteNumByType(7, 8, 9)}) == '000')",
             "assert(this:GetOccName() == '' and this:GetUnionName() == '' and this:CheckCanAddFriend())",
             "assert(not pcall(this.ReQuest2PickUpGoods, this, nil))",
             "this:AddDailyTask(nil) assert(this:QueryTaskStateString(nil) == '')",
             "assert(this:CheckShapeInAround(nil, 1) == false and this:checkShapeInViewPoint(nil) == false)",
             // A spirit has one owner, however often it is added.
             "this:NewSprit() local pet = this:GetSprit() this:AddSprite(pet) this:AddSprite(pet) "
             "this:AddSprite(nil)"
             "assert(this:GetSpriteNum() == 1 and this:GetSprit() == nil)"
             "this:ClearSpirit() assert(not pcall(pet.GetCurrentLevel, pet))",
             "local title = this:GetTitle('hero') this:ClearTitle() this:AddTitle(title) "
             "assert(this:GetTitle('hero'))",
             "this:GetWingInfo().curStep = 3.7 this:GetInviteFriendsInfo().myCode = '0123456789'",
             "local wings = tagAllWingInfo() wings.wingMap = this:GetAllWingInfo().wingMap "
             "assert(wings.curWingID == 0)",
         })
        EXPECT_EQ(player.GetScript()->ExecuteString(line), 0) << line;
    // Lua wrote 3.7; the fraction is dropped, not rounded.
    EXPECT_EQ(player.GetWingInfo()->curStep, 3);
    // Seven of the ten characters are kept, and the text still ends with a zero.
    EXPECT_STREQ(player.GetInviteFriendsInfo()->myCode, "0123456");
}

}  // namespace
