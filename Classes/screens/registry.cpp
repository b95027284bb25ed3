// Makes the screens of pages.def. The only file that includes them all.
#include "Classes/openers/interface.h"
#include "Classes/screens/page_classes.h"

// Common
#include "Classes/screens/common/bossdescpage.h"
#include "Classes/screens/common/cdkpage.h"
#include "Classes/screens/common/comresultpage.h"
#include "Classes/screens/common/conversioncodepage.h"
#include "Classes/screens/common/effectpage.h"
#include "Classes/screens/common/evaluatepage.h"
#include "Classes/screens/common/gamepointlinepage.h"
#include "Classes/screens/common/gamepromptpage.h"
#include "Classes/screens/common/inputnumortextpage.h"
#include "Classes/screens/common/msgboxpage.h"
#include "Classes/screens/common/notifyoutputpage.h"
#include "Classes/screens/common/physicalbuying.h"
#include "Classes/screens/common/promptpage.h"
#include "Classes/screens/common/seekgoodslockpage.h"
#include "Classes/screens/common/systempage.h"
#include "Classes/screens/common/timcountdownpage.h"
#include "Classes/screens/common/waitingenterscenepage.h"
#include "Classes/screens/common/waitingpage.h"

// Bag
#include "Classes/screens/bag/freshroleattributepage.h"
#include "Classes/screens/bag/gemcombining.h"
#include "Classes/screens/bag/getitempage.h"
#include "Classes/screens/bag/gooddesc2page.h"
#include "Classes/screens/bag/goodsselectsellpage.h"
#include "Classes/screens/bag/goodssellinfopage.h"
#include "Classes/screens/bag/packagepage.h"
#include "Classes/screens/bag/playersinfopage.h"
#include "Classes/screens/bag/propertycontrastpage.h"
#include "Classes/screens/bag/quick_prompts.h"

// Equipment
#include "Classes/screens/equipment/chongxingpage.h"
#include "Classes/screens/equipment/compareequipgoodpage.h"
#include "Classes/screens/equipment/equipcombinpage.h"
#include "Classes/screens/equipment/equipgooddescpage.h"
#include "Classes/screens/equipment/equipinheritpage.h"
#include "Classes/screens/equipment/equipleveluppage.h"
#include "Classes/screens/equipment/equipsetattributepage.h"
#include "Classes/screens/equipment/qianghuamsgbox.h"
#include "Classes/screens/equipment/qianghuapage.h"
#include "Classes/screens/equipment/stonecompose.h"
#include "Classes/screens/equipment/titlepage.h"
#include "Classes/screens/equipment/washrefinepage.h"
#include "Classes/screens/equipment/xiangqianpage.h"

// Guides
#include "Classes/screens/hud/guide_pages.h"

// Tasks and talk
#include "Classes/screens/hud/minimappage.h"
#include "Classes/screens/hud/npctalkboxpage.h"
#include "Classes/screens/hud/wanjiaxuanzhepage.h"

// HUD
#include "Classes/screens/hud/mainscenepage.h"

// The player's panels
#include "Classes/screens/hud/fightscenechatpage.h"
#include "Classes/screens/hud/namebarpage.h"
#include "Classes/screens/hud/publicnotifypage.h"
#include "Classes/screens/hud/relivepage.h"
#include "Classes/screens/hud/simpleinfopage.h"

// Fights and their end
#include "Classes/screens/modes/arena/highladderchallengepage.h"
#include "Classes/screens/modes/arena/highladderchallengerewardpage.h"
#include "Classes/screens/modes/arena/jingjichangenemyhppage.h"
#include "Classes/screens/modes/arena/jingjichangmyhppage.h"
#include "Classes/screens/modes/arena/jingjichangpage2.h"
#include "Classes/screens/modes/arena/jingjichangrewardpage.h"
#include "Classes/screens/modes/arena/thearenadirectpage.h"
#include "Classes/screens/modes/arena/thearenafightpreparepage.h"
#include "Classes/screens/modes/arena/thearenahelppage.h"
#include "Classes/screens/modes/arena/thearenarewardpage.h"
#include "Classes/screens/modes/bosses/beatingmasterplannerpage.h"
#include "Classes/screens/modes/bosses/beatingplannerrewardpage.h"
#include "Classes/screens/modes/bosses/elitebosspage.h"
#include "Classes/screens/modes/bosses/fightbosspage.h"
#include "Classes/screens/modes/bosses/summonbosspage.h"
#include "Classes/screens/modes/bosses/worldbosspage.h"
#include "Classes/screens/modes/bosses/worldbossrankpage.h"
#include "Classes/screens/modes/events/foreverguardpage.h"
#include "Classes/screens/modes/events/guajipage.h"
#include "Classes/screens/modes/events/guajirewardpage.h"
#include "Classes/screens/modes/events/miningpage1.h"
#include "Classes/screens/modes/events/suppliesplunderedpage.h"
#include "Classes/screens/modes/events/suppliestoescortpage.h"
#include "Classes/screens/modes/events/thousandkillpage.h"
#include "Classes/screens/modes/events/thousandkillrewardviewpage.h"
#include "Classes/screens/modes/events/xunbaodialogpage.h"
#include "Classes/screens/modes/events/xunbaomainpage.h"
#include "Classes/screens/modes/fightstagepage.h"
#include "Classes/screens/modes/thechartspage.h"
#include "Classes/screens/modes/trials/basicexercisepage.h"
#include "Classes/screens/modes/trials/endlesstrialpage.h"
#include "Classes/screens/modes/trials/endlesstrialrankpage.h"
#include "Classes/screens/modes/trials/endlesstrialrewardpage.h"
#include "Classes/screens/modes/trials/limitkilloverpage.h"
#include "Classes/screens/modes/trials/limitkillpage.h"
#include "Classes/screens/modes/trials/mastertestpage.h"
#include "Classes/screens/modes/trials/spidercavespage.h"
#include "Classes/screens/modes/trials/testplacepage.h"
#include "Classes/screens/modes/trials/wujinshilianwaitingpage.h"
#include "Classes/screens/salary/salaryexchangepage.h"
#include "Classes/screens/salary/salaryhome.h"
#include "Classes/screens/salary/salarymsg.h"
#include "Classes/screens/stages/map/customsselectpage.h"
#include "Classes/screens/stages/map/sceneselectpage.h"
#include "Classes/screens/stages/map/scenesweeppage.h"
#include "Classes/screens/stages/map/scenesweeprewardpage.h"
#include "Classes/screens/stages/map/sweepingpage.h"
#include "Classes/screens/stages/map/teamcopyroomselectpage.h"
#include "Classes/screens/stages/map/worldmappage.h"
#include "Classes/screens/stages/panel/daojishipage.h"
#include "Classes/screens/stages/panel/enemybossnamebarpage.h"
#include "Classes/screens/stages/panel/enemynamebarpage.h"
#include "Classes/screens/stages/panel/essentialinformation.h"
#include "Classes/screens/stages/panel/movingtargetpage.h"
#include "Classes/screens/stages/panel/movingtargetpage1.h"
#include "Classes/screens/stages/results/copyactivitytallypage.h"
#include "Classes/screens/stages/results/exercisefailpage.h"
#include "Classes/screens/stages/results/exercisescorepage.h"
#include "Classes/screens/stages/results/failpage.h"
#include "Classes/screens/stages/results/fightrankpage.h"
#include "Classes/screens/stages/results/scorepage.h"
#include "Classes/screens/stages/results/soreoverchoosepage.h"
#include "Classes/screens/stages/results/yonghengshouweiscorepage.h"

// Fights between players
#include "Classes/screens/modes/arena/exercisebrowsepage.h"
#include "Classes/screens/modes/arena/onlinepkoverpage.h"
#include "Classes/screens/modes/arena/onlinethearenapage.h"
#include "Classes/screens/modes/arena/sidouroom.h"
#include "Classes/screens/stages/results/bawangcaculatepage.h"

// Tasks
#include "Classes/screens/tasks/achievementguidepage.h"
#include "Classes/screens/tasks/achievementpage.h"
#include "Classes/screens/tasks/activitiesopentippage.h"
#include "Classes/screens/tasks/activitypage.h"
#include "Classes/screens/tasks/bountymissionpage.h"
#include "Classes/screens/tasks/chargesuccesspage.h"
#include "Classes/screens/tasks/dailyactivitypointpage.h"
#include "Classes/screens/tasks/dailychargeactivitypage.h"
#include "Classes/screens/tasks/dailytaskpage.h"
#include "Classes/screens/tasks/fivegodofwealthpage.h"
#include "Classes/screens/tasks/gameactivitynoticepage.h"
#include "Classes/screens/tasks/giftbaglistpage.h"
#include "Classes/screens/tasks/growupplanpage.h"
#include "Classes/screens/tasks/helpsystempage.h"
#include "Classes/screens/tasks/huodongpage.h"
#include "Classes/screens/tasks/korvanlevelgiftbagpage.h"
#include "Classes/screens/tasks/libaoopenpage.h"
#include "Classes/screens/tasks/luckydrawpage.h"
#include "Classes/screens/tasks/rewardpage2.h"
#include "Classes/screens/tasks/sevendaysgiftpage.h"
#include "Classes/screens/tasks/signinrewardpage.h"
#include "Classes/screens/tasks/signnotifypage.h"
#include "Classes/screens/tasks/specialeffectpage.h"
#include "Classes/screens/tasks/specialguidepage.h"
#include "Classes/screens/tasks/taskpage.h"

// Chat
#include "Classes/screens/social/chat/biaoqingpage.h"
#include "Classes/screens/social/chat/chatpage.h"
#include "Classes/screens/social/chat/chatroompage.h"
#include "Classes/screens/social/chat/redpacketnotifypage.h"
#include "Classes/screens/social/friends/addfriendpage.h"
#include "Classes/screens/social/friends/friendpage.h"
#include "Classes/screens/social/friends/invitefriendspage.h"
#include "Classes/screens/social/friends/maillistpage.h"
#include "Classes/screens/social/friends/popup3page.h"
#include "Classes/screens/social/friends/popuppage.h"
#include "Classes/screens/social/partners/mercenarylistpage.h"
#include "Classes/screens/social/partners/mercenarynamebarpage.h"
#include "Classes/screens/social/partners/mercenarypage1.h"
#include "Classes/screens/social/partners/mercenarypage2.h"
#include "Classes/screens/social/partners/partnersystempage.h"
#include "Classes/screens/social/unions/creategameunionpage.h"
#include "Classes/screens/social/unions/gameunionlistpage.h"
#include "Classes/screens/social/unions/mygameunioninfopage.h"
#include "Classes/screens/social/unions/mytrainunioninfopage.h"
#include "Classes/screens/social/unions/myunionactivitiespage.h"
#include "Classes/screens/social/unions/myunionexercisespage.h"

// Teams
#include "Classes/screens/social/chat/redpacketpage.h"
#include "Classes/screens/social/friends/popup2page.h"
#include "Classes/screens/social/teams/createteampage.h"
#include "Classes/screens/social/teams/myteamminipage.h"
#include "Classes/screens/social/teams/myteampage.h"
#include "Classes/screens/social/teams/teaminvitationlistpage.h"
#include "Classes/screens/social/teams/teamlistpage.h"
#include "Classes/screens/social/teams/teammembernamebarpage.h"
#include "Classes/screens/social/unions/unionbattlepage.h"
#include "Classes/screens/social/unions/unionbattlerewardpage.h"
#include "Classes/screens/social/unions/unionbuildingpage.h"
#include "Classes/screens/social/unions/unionhallpage.h"
#include "Classes/screens/stages/map/elitecheckpointpage.h"

// Town bars
#include "Classes/screens/hud/luaactivitypage.h"
#include "Classes/screens/hud/mainbarpage.h"

// Stages

// Shops
#include "Classes/screens/shop/monthcardpage.h"
#include "Classes/screens/shop/newshouchongpage.h"
#include "Classes/screens/shop/praypage.h"
#include "Classes/screens/shop/shopconvertpage.h"
#include "Classes/screens/shop/shoppage.h"
#include "Classes/screens/shop/shoppingblackpage.h"
#include "Classes/screens/shop/shoppingmallpage.h"
#include "Classes/screens/shop/shoppingscorepage.h"
#include "Classes/screens/shop/shoppingunionpage.h"
#include "Classes/screens/shop/shouchongpage.h"
#include "Classes/screens/shop/vip5wingpage.h"
#include "Classes/screens/shop/vipnotifypage.h"
#include "Classes/screens/shop/vippage.h"
#include "Classes/screens/shop/zhunxiangpage.h"
// Skills
#include "Classes/screens/skills/careerchangepage.h"
#include "Classes/screens/skills/chooseskilltofightpage.h"
#include "Classes/screens/skills/skillangerpage.h"
#include "Classes/screens/skills/skillordinarypage.h"
#include "Classes/screens/skills/skilltalentpage.h"
#include "Classes/screens/skills/skillupgradepage.h"

// Sprites
#include "Classes/screens/sprites/spriteattributepage.h"
#include "Classes/screens/sprites/spritechangepage.h"
#include "Classes/screens/sprites/spritecollectpage.h"
#include "Classes/screens/sprites/spritecollecttenresultpage.h"
#include "Classes/screens/sprites/spritehandbookpage.h"
#include "Classes/screens/sprites/spritemainpage.h"
#include "Classes/screens/sprites/spritemetrailbuypage.h"
#include "Classes/screens/sprites/spritestorehousepage.h"

// Start-up
#include "Classes/screens/startup/accountbindingpage.h"
#include "Classes/screens/startup/bindnewaccountpage.h"
#include "Classes/screens/startup/createrolepage.h"
#include "Classes/screens/startup/deleterolepage.h"
#include "Classes/screens/startup/gameserverlistpage.h"
#include "Classes/screens/startup/loginpage.h"
#include "Classes/screens/startup/quvlandpage.h"
#include "Classes/screens/startup/registerpage.h"
#include "Classes/screens/startup/selectrolepage.h"
#include "Classes/screens/startup/visitoridpage.h"

// Wings and the horcrux
#include "Classes/screens/wings/showgoodspage.h"
#include "Classes/screens/wings/wingadvance.h"
#include "Classes/screens/wings/winginfo.h"
#include "Classes/screens/wings/wingmain.h"
#include "Classes/screens/wings/wingupdate.h"

namespace {

// The slot of each screen in the interface, as a constant that depends only on the class's name,
// so a forward declaration is enough to ask for it. The general template gives 0, which a class
// without an entry in pages.def would get. The specialisations below replace that 0 for listed
// classes. They have to stand before PageSlot is instantiated, because C++ doesn't allow a
// specialisation once the general version has been used for the same class. The unnamed namespace
// keeps the constants private to this file, so others go through PageSlot.
template <class Page>
constexpr int kSlot = 0;
// Turns each entry into one specialisation: slot 7 with a class CSome becomes "template <>
// constexpr int kSlot<CSome> = 7;". Layout, holdsPlayer and getter are dropped here. A class can
// therefore have one entry only, as a second would define the same specialisation again and stop
// the build. Two classes that share a slot number would not be noticed here. PAGE gets a new body
// several times in this file without an #undef between them, so pages.def has to undefine it at
// its end.
#define PAGE(slot, Class, layout, holdsPlayer, getter) \
    template <>                                        \
    constexpr int kSlot<Class> = slot;
#include "Classes/screens/pages.def"

}  // namespace

// The way from a class to its slot for the rest of the program. The body stays in this file, so
// changing a slot's number touches pages.def and not the callers' code. Files that see only a
// declaration of this template can call it for the classes instantiated below. For a class without
// an entry they would fail at link time, and so never receive the 0 of the general kSlot.
template <class Page>
int PageSlot()
{
    // The name depends on Page, so the compiler picks the specialisation when PageSlot is
    // instantiated, not where this line is read. That is why the order of specialisations first,
    // instantiations second matters. The result is a compile-time constant: the call neither
    // searches the descriptions nor needs InitPage to have run.
    return kSlot<Page>;
}

// Explicit instantiations: each entry makes the compiler emit PageSlot for its class here, with a
// symbol that other files link to. Without them this file would emit nothing for classes it
// doesn't ask about itself, and callers elsewhere would lack the definition. The semicolon belongs
// to the macro, as in the other expansions, so the entries in pages.def carry none that the macros
// need.
#define PAGE(slot, Class, layout, holdsPlayer, getter) template int PageSlot<Class>();
#include "Classes/screens/pages.def"

// Fills m_descriptions in the order of pages.def, one entry after the other, and makes the objects
// of all written screens at once instead of when they are first opened. Their constructors
// therefore run while later screens don't exist yet, so a constructor must not count on finding
// another screen. The function appends and doesn't clear what is there, so it is meant to run
// once: a second run would add every written screen again, with a second object for the same slot.
void CInterface::InitPage()
{
// A written screen. Besides its slot, layout and holdsPlayer flag, the description receives a new
// object of the class, handed over as a unique_ptr, so nobody else may delete it. make_unique
// needs the whole class and a constructor that takes no arguments. This is the reason for the long
// list of includes above: with only the forward declaration from page_classes.h, this line would
// not compile. A new PAGE entry therefore needs its header included here too.
#define PAGE(slot, Class, layout, holdsPlayer, getter) \
    m_descriptions.push_back({slot, layout, holdsPlayer, std::make_unique<Class>()});
// A screen that is only a layout yet. The class's name is left out of the expansion, so it needs
// neither a definition nor an include, and describePlain gets just the slot, the layout and the
// flag. When such a screen is written, its entry changes from PLAIN_PAGE to PAGE and its header
// joins the includes above. Its slot can stay the same, so code that opens it by class need not
// change.
#define PLAIN_PAGE(slot, Class, layout, holdsPlayer, getter) describePlain(slot, layout, holdsPlayer);
#include "Classes/screens/pages.def"
}
