import com.tovi.GameVelmora.GameCore.GameNotifyCenter;
import com.tovi.GameVelmora.GameCore.GameVelmora;
import com.tovi.GameVelmora.GameCore.Phone;
import com.tovi.mulolive.InputViewActivity;
import java.util.function.BinaryOperator;
import java.util.stream.Collectors;
import java.util.stream.Stream;

/** A phone that writes down what the game asks of it, and a player who answers every input. */
public final class TestPhone implements Phone {
    private static final StringBuilder asked = new StringBuilder();

    static void start() {
        GameVelmora.start(new TestPhone());
    }

    /** What was asked since the last call. */
    static String take() {
        String result = asked.toString();
        asked.setLength(0);
        return result;
    }

    /** Calls every native method; their answers. */
    static String callNatives(String first, String second) {
        Stream<BinaryOperator<String>> natives =
                Stream.of(
                        GameVelmora::loadChannelSDKPlugins,
                        GameVelmora::nativeStartSession,
                        GameVelmora::nativeStopSession,
                        GameVelmora::closePushSDK,
                        GameVelmora::destorySDK,
                        GameVelmora::unloadChannelSDKPlugins,
                        GameVelmora::closeGameSDK,
                        GameNotifyCenter::androidNotify,
                        InputViewActivity::androidNotify);
        return natives.map(method -> method.apply(first, second)).collect(Collectors.joining(" "));
    }

    static String callNativesFromAnotherThread(String first, String second) throws InterruptedException {
        String[] answers = new String[1];
        Thread thread = new Thread(() -> answers[0] = callNatives(first, second));
        thread.start();
        thread.join();
        return answers[0];
    }

    static String fail() {
        throw new IllegalStateException("on purpose");
    }

    private static void note(Object... words) {
        asked.append(Stream.of(words).map(String::valueOf).collect(Collectors.joining(" "))).append('\n');
    }

    @Override
    public String macAddress() {
        return "0a:1b:2c:3d:4e:5f";
    }

    @Override
    public boolean closeChannelSdk() {
        note("close");
        return true;
    }

    @Override
    public boolean openDownload(String address) {
        note("open", address);
        return true;
    }

    @Override
    public void leaveGame() {
        note("leave");
    }

    @Override
    public void askForText(String textSoFar, String inputId) {
        new Thread(() -> InputViewActivity.typed(inputId, textSoFar + "|鲸鱼🐋")).start();
    }

    @Override
    public void remindLater(int noticeId, String title, String text, long seconds) {
        note("remind", noticeId, title, text, seconds);
    }

    @Override
    public void cancelReminder(int noticeId) {
        note("cancel", noticeId);
    }

    @Override
    public void setPushTags(String[] tags, String alias) {
        note("tags", String.join(" ", tags), "for", alias);
    }
}
