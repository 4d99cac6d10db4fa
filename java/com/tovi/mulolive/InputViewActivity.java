package com.tovi.mulolive;

/** Brings the game what the player has typed. */
public final class InputViewActivity {
    private InputViewActivity() {}

    /** For the input of this id, which has four characters. */
    public static void typed(String inputId, String text) {
        androidNotify("", inputId + text);
    }

    /** Only the second text counts: the id of the input and what was typed. Answers "OK". */
    public static native String androidNotify(String unused, String idAndText);
}
