// Received voice messages: one file each in the app's external storage, named after the message's uuid.
//
// The uuid comes from other players, so one that isn't a plain file name names no record.
#pragma once

#include <string>

// True once all bytes are stored; `path` is then the record's. It replaces an earlier one.
bool SaveVoiceRecord(const std::string& uuid, const char* data, int length, std::string& path);
// "" when there is no such record.
std::string GetVoiceRecordPathByUuid(const std::string& uuid);
// Deletes one record, or all when the uuid is empty. 0 on success.
int DeleteVoiceRecordByUuid(const std::string& uuid = {});
