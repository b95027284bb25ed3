/*
 * Hands a finished message straight to the game's parser, without a connection.
 */
#include "tests/support/messages.h"

#include "Classes/session/game_manager.h"

void hear(RecordWriter message)
{
    GameManager::GetInstance()->msgParse(message.bytes());
}
