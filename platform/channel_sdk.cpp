/*
 * Keeps a plain pointer to the SDK in use, with an idle object instead of null.
 */
#include "platform/channel_sdk.h"

namespace platform {

namespace {
UBVexilProxy g_none;
UBVexilProxy* g_sdk = &g_none;
}  // namespace

void setChannelSdk(UBVexilProxy* sdk)
{
    g_sdk = sdk ? sdk : &g_none;
}

UBVexilProxy& channelSdk()
{
    return *g_sdk;
}

}  // namespace platform
