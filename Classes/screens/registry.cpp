// Makes the screens of pages.def. The only file that includes them all.
#include "Classes/screens/interface.h"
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
#include "Classes/screens/modes/beatingmasterplannerpage.h"
#include "Classes/screens/modes/beatingplannerrewardpage.h"
#include "Classes/screens/modes/elitebosspage.h"
#include "Classes/screens/modes/failpage.h"
#include "Classes/screens/modes/fightbosspage.h"
#include "Classes/screens/modes/fightrankpage.h"
#include "Classes/screens/modes/fightstagepage.h"
#include "Classes/screens/modes/foreverguardpage.h"
#include "Classes/screens/modes/guajipage.h"
#include "Classes/screens/modes/guajirewardpage.h"
#include "Classes/screens/modes/highladderchallengepage.h"
#include "Classes/screens/modes/highladderchallengerewardpage.h"
#include "Classes/screens/modes/jingjichangenemyhppage.h"
#include "Classes/screens/modes/jingjichangmyhppage.h"
#include "Classes/screens/modes/jingjichangpage2.h"
#include "Classes/screens/modes/jingjichangrewardpage.h"
#include "Classes/screens/modes/limitkilloverpage.h"
#include "Classes/screens/modes/limitkillpage.h"
#include "Classes/screens/modes/scorepage.h"
#include "Classes/screens/modes/soreoverchoosepage.h"
#include "Classes/screens/modes/spidercavespage.h"
#include "Classes/screens/modes/summonbosspage.h"
#include "Classes/screens/modes/suppliesplunderedpage.h"
#include "Classes/screens/modes/suppliestoescortpage.h"
#include "Classes/screens/modes/sweepingpage.h"
#include "Classes/screens/modes/teamcopyroomselectpage.h"
#include "Classes/screens/modes/testplacepage.h"
#include "Classes/screens/modes/thearenadirectpage.h"
#include "Classes/screens/modes/thearenafightpreparepage.h"
#include "Classes/screens/modes/thearenahelppage.h"
#include "Classes/screens/modes/thearenarewardpage.h"
#include "Classes/screens/modes/thechartspage.h"
#include "Classes/screens/modes/thousandkillpage.h"
#include "Classes/screens/modes/thousandkillrewardviewpage.h"
#include "Classes/screens/modes/worldbosspage.h"
#include "Classes/screens/modes/worldbossrankpage.h"
#include "Classes/screens/modes/worldmappage.h"
#include "Classes/screens/modes/wujinshilianwaitingpage.h"
#include "Classes/screens/modes/xunbaodialogpage.h"
#include "Classes/screens/modes/xunbaomainpage.h"
#include "Classes/screens/modes/yonghengshouweiscorepage.h"
#include "Classes/screens/stages/basicexercisepage.h"
#include "Classes/screens/stages/copyactivitytallypage.h"
#include "Classes/screens/stages/customsselectpage.h"
#include "Classes/screens/stages/daojishipage.h"
#include "Classes/screens/stages/endlesstrialpage.h"
#include "Classes/screens/stages/endlesstrialrankpage.h"
#include "Classes/screens/stages/endlesstrialrewardpage.h"
#include "Classes/screens/stages/enemybossnamebarpage.h"
#include "Classes/screens/stages/enemynamebarpage.h"
#include "Classes/screens/stages/essentialinformation.h"
#include "Classes/screens/stages/exercisefailpage.h"
#include "Classes/screens/stages/exercisescorepage.h"
#include "Classes/screens/stages/mastertestpage.h"
#include "Classes/screens/stages/miningpage1.h"
#include "Classes/screens/stages/movingtargetpage.h"
#include "Classes/screens/stages/movingtargetpage1.h"
#include "Classes/screens/stages/salaryexchangepage.h"
#include "Classes/screens/stages/salaryhome.h"
#include "Classes/screens/stages/salarymsg.h"
#include "Classes/screens/stages/sceneselectpage.h"
#include "Classes/screens/stages/scenesweeppage.h"
#include "Classes/screens/stages/scenesweeprewardpage.h"

// Fights between players
#include "Classes/screens/stages/bawangcaculatepage.h"
#include "Classes/screens/stages/exercisebrowsepage.h"
#include "Classes/screens/stages/onlinepkoverpage.h"
#include "Classes/screens/stages/onlinethearenapage.h"
#include "Classes/screens/stages/sidouroom.h"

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
#include "Classes/screens/social/addfriendpage.h"
#include "Classes/screens/social/biaoqingpage.h"
#include "Classes/screens/social/chatpage.h"
#include "Classes/screens/social/chatroompage.h"
#include "Classes/screens/social/creategameunionpage.h"
#include "Classes/screens/social/friendpage.h"
#include "Classes/screens/social/gameunionlistpage.h"
#include "Classes/screens/social/invitefriendspage.h"
#include "Classes/screens/social/maillistpage.h"
#include "Classes/screens/social/mercenarylistpage.h"
#include "Classes/screens/social/mercenarynamebarpage.h"
#include "Classes/screens/social/mercenarypage1.h"
#include "Classes/screens/social/mercenarypage2.h"
#include "Classes/screens/social/mygameunioninfopage.h"
#include "Classes/screens/social/mytrainunioninfopage.h"
#include "Classes/screens/social/myunionactivitiespage.h"
#include "Classes/screens/social/myunionexercisespage.h"
#include "Classes/screens/social/partnersystempage.h"
#include "Classes/screens/social/popup3page.h"
#include "Classes/screens/social/popuppage.h"
#include "Classes/screens/social/redpacketnotifypage.h"

// Teams
#include "Classes/screens/social/createteampage.h"
#include "Classes/screens/social/myteamminipage.h"
#include "Classes/screens/social/myteampage.h"
#include "Classes/screens/social/popup2page.h"
#include "Classes/screens/social/redpacketpage.h"
#include "Classes/screens/social/teaminvitationlistpage.h"
#include "Classes/screens/social/teamlistpage.h"
#include "Classes/screens/social/teammembernamebarpage.h"
#include "Classes/screens/social/unionbattlepage.h"
#include "Classes/screens/social/unionbattlerewardpage.h"
#include "Classes/screens/social/unionbuildingpage.h"
#include "Classes/screens/social/unionhallpage.h"
#include "Classes/screens/stages/elitecheckpointpage.h"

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

template <class Page>
constexpr int kSlot = 0;
#define PAGE(slot, Class, layout, holdsPlayer, getter) \
    template <>                                        \
    constexpr int kSlot<Class> = slot;
#include "Classes/screens/pages.def"

}  // namespace

template <class Page>
int PageSlot()
{
    return kSlot<Page>;
}

#define PAGE(slot, Class, layout, holdsPlayer, getter) template int PageSlot<Class>();
#include "Classes/screens/pages.def"

void CInterface::InitPage()
{
#define PAGE(slot, Class, layout, holdsPlayer, getter) \
    m_descriptions.push_back({slot, layout, holdsPlayer, std::make_unique<Class>()});
#define PLAIN_PAGE(slot, Class, layout, holdsPlayer, getter) describePlain(slot, layout, holdsPlayer);
#include "Classes/screens/pages.def"
}
