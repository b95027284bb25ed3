package game.channel;

/** What was paid. */
public record UBPayResult(String order) {
    String getChannelUserId() { return "42"; }
    String getChannelUserName() { return "traveller"; }
    String getPayOrderId() { return order; }
}
