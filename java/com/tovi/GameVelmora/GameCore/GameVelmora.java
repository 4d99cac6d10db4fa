package com.tovi.GameVelmora.GameCore;

/** The game as the app's activity knows it: the activity starts it with a phone, and the game asks back. */
public final class GameVelmora {
    private static final String DONE = "OK";
    private static Phone phone;

    private GameVelmora() {}

    /** Loads the game's library; its native methods can be called from then on, on every thread. */
    public static void start(Phone phone) {
        GameVelmora.phone = phone;
        System.loadLibrary("farwater");
    }

    // The game calls these by name and signature.

    static String getAndroidMAC() {
        return phone.macAddress();
    }

    static boolean channelSDKClose() {
        return phone.closeChannelSdk();
    }

    static boolean download(String address) {
        return phone.openDownload(address);
    }

    static void gameExit() {
        phone.leaveGame();
    }

    static String showInput(String textSoFar, String inputId) {
        phone.askForText(textSoFar, inputId);
        return DONE;
    }

    /** Title, text, notice id and seconds from now, joined by "|". */
    static String addLocalMsg(String notice) {
        String[] fields = notice.split("\\|", 4);
        phone.remindLater(Integer.parseInt(fields[2]), fields[0], fields[1], Long.parseLong(fields[3]));
        return DONE;
    }

    /** Notice ids joined by "|". */
    static String delLocalMsg(String noticeIds) {
        for (String id : noticeIds.split("\\|")) phone.cancelReminder(Integer.parseInt(id));
        return DONE;
    }

    /** Tags joined by ",", then "|" and the alias. */
    static String setTagAndAlias(String tagsAndAlias) {
        String[] parts = tagsAndAlias.split("\\|", 2);
        phone.setPushTags(parts[0].split(","), parts[1]);
        return DONE;
    }

    // The activity calls these. The texts are only logged; the answer is "OK".

    public static native String loadChannelSDKPlugins(String first, String second);

    public static native String unloadChannelSDKPlugins(String first, String second);

    public static native String nativeStartSession(String first, String second);

    public static native String nativeStopSession(String first, String second);

    public static native String closePushSDK(String first, String second);

    public static native String destorySDK(String first, String second);

    public static native String closeGameSDK(String first, String second);
}
