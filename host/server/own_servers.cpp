#include "host/server/own_servers.h"

#include "Classes/data/client_defaults.h"
#include "host/server/areas.h"
#include "host/server/updates.h"

namespace host {

OwnServers::OwnServers(const std::string& world)
    : game(PublicDefineConfig::getInstance()->LoginKey), updates(world)
{
    serveUpdates(world, updates, game);
    addRoleAnswers(game, realm);
    addBelongingAnswers(game, realm);
    addItemAnswers(game, realm);
    addBagAnswers(game, realm);
    addTrialAnswers(game, realm);
    addLadderAnswers(game, realm);
    addArenaAnswers(game, realm);
    addDuelAnswers(game, realm);
    addOverlordAnswers(game, realm);
    addBossAnswers(game, realm);
    addSweepAnswers(game, realm);
    addMiningAnswers(game, realm);
    addEscortAnswers(game, realm);
    addHuntAnswers(game, realm);
    addSalaryAnswers(game, realm);
    addTowerAnswers(game, realm);
    addUnionBattleAnswers(game, realm);
    addMasterAnswers(game, realm);
    addMercenaryAnswers(game, realm);
    addLevelAnswers(game, realm);
    addIdleAnswers(game, realm);
    addEliteAnswers(game, realm);
    addUpgradeAnswers(game, realm);
    addSalvageAnswers(game, realm);
    addWingAnswers(game, realm);
    addGemAnswers(game, realm);
    addMallAnswers(game, realm);
    addCounterAnswers(game, realm);
    addSkillAnswers(game, realm);
    addSpriteAnswers(game, realm);
    addTeamAnswers(game, realm);
    addUnionAnswers(game, realm);
    addPeopleAnswers(game, realm);
    addRankAnswers(game, realm);
    addMailAnswers(game, realm);
    addInviteAnswers(game, realm);
    addChatAnswers(game, realm);
    addDialogAnswers(game, realm);
    addSceneAnswers(game, realm);
    addTaskAnswers(game, realm);
    addDayAnswers(game, realm);
    addDailyAnswers(game, realm);
    addRewardAnswers(game, realm);
    addActivityAnswers(game, realm);
    addOfferAnswers(game, realm);
    addFightAnswers(game, realm);
    useLoginServer("127.0.0.1", game.loginPort());
}

void useLoginServer(const std::string& host, uint16_t port)
{
    PublicDefineConfig& settings = *PublicDefineConfig::getInstance();
    settings.loginServerListURL.clear();
    settings.DefineIP = host;
    settings.LoginPort = port;
}

}  // namespace host
