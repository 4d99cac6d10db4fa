package com.tovi.GameVelmora.GameCore;

/** What the game needs of the phone that it runs on. The game calls it on its main thread. */
public interface Phone {
    String macAddress();

    boolean closeChannelSdk();

    boolean openDownload(String address);

    void leaveGame();

    /** Asks the player for a text. {@code InputViewActivity.typed} tells the game what he wrote. */
    void askForText(String textSoFar, String inputId);

    void remindLater(int noticeId, String title, String text, long seconds);

    void cancelReminder(int noticeId);

    void setPushTags(String[] tags, String alias);
}
