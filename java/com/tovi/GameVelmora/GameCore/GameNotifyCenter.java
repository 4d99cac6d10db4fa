package com.tovi.GameVelmora.GameCore;

/** Tells the game what the channel's SDK reports. */
public final class GameNotifyCenter {
    private GameNotifyCenter() {}

    /** "666" with "CF" closes the SDK. Answers "OK". */
    public static native String androidNotify(String kind, String value);
}
