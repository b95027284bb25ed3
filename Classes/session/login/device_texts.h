// What a game server learns of the device, at the first entry and after the link broke.
#pragma once

#include "Classes/net/record.h"
#include "platform/shell.h"

// Fills the fields that Cmd::tagMsgTokenCheck and Cmd::tagTokenReconnection share.
template <class Record>
void setDeviceTexts(Record& record)
{
    const platform::DeviceInfo device = platform::shell().deviceInfo();
    Cmd::setText(record.clientid, device.imei);
    Cmd::setText(record.client_os, device.osVersion);
    Cmd::setText(record.union_alias, device.channelCode);
    Cmd::setText(record.client_screen, device.screenSize);
    Cmd::setText(record.model, device.model);
    Cmd::setText(record.channelCode, device.channelCode);
    Cmd::setText(record.mac, device.macAddress);
    Cmd::setText(record.shellText, platform::shell().call(platform::kAskDeviceText, ""));
}
