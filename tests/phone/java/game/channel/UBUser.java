package game.channel;

/** Who logged in. */
public record UBUser(String name) {
    String getPayChannel() { return "channel"; }
    String getChannelUserId() { return "42"; }
    String getChannelUserName() { return name; }
    String getUBToken() { return "token"; }
    String getUBTime() { return "12:30"; }
    String getUBSign() { return null; }
}
