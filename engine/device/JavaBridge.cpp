/*
 * Carries calls between the game and static Java methods in both directions, turning texts from
 * UTF-8 to UTF-16 and back. callStatic asks the JVM that JNI_OnLoad stored; while none is stored,
 * it looks in a table keyed by method and signature together. callJava tells apart a method that
 * is missing, which gives no answer, and one that throws, which gives an empty answer. In the
 * other direction answerNative decodes two texts, runs the given function and returns a Java text.
 */
#include "engine/device/JavaBridge.h"

#include <SDL.h>
#include <jni.h>

#include <atomic>
#include <map>

#include "engine/base/Log.h"

namespace engine::java {

namespace {

std::atomic<JavaVM*> machine{nullptr};

// --- Texts. Java's own UTF-8 writes characters beyond the first 65,536 in a way that nobody else reads, so
// they cross as UTF-16.

std::string fromJava(JNIEnv* java, jstring text) {
    if (!text) return "";
    const jsize length = java->GetStringLength(text);
    std::u16string units(static_cast<std::size_t>(length), u'\0');
    java->GetStringRegion(text, 0, length, reinterpret_cast<jchar*>(units.data()));
    std::string result;
    for (std::size_t i = 0; i < units.size(); ++i) {
        char32_t character = units[i];
        const bool pair = character >= 0xD800 && character < 0xDC00 && i + 1 < units.size() &&
                          units[i + 1] >= 0xDC00 && units[i + 1] < 0xE000;
        // The halves D83D DE00 give 0x10000 + (0x3D << 10) + 0x200 = 0x1F600, and ++i steps over
        // the second half. A half without its partner becomes U+FFFD, since UTF-8 has no form for
        // it.
        if (pair)
            character = 0x10000 + ((character - 0xD800) << 10) + (units[++i] - 0xDC00);
        else if (character >= 0xD800 && character < 0xE000)
            character = U'\uFFFD';
        appendUtf8(result, character);
    }
    return result;
}

jstring toJava(JNIEnv* java, std::string_view text) {
    std::u16string units;
    while (!text.empty()) {
        const char32_t character = nextCharacter(text);
        if (character < 0x10000) {
            units += static_cast<char16_t>(character);
        } else {
            // 0x1F600 less 0x10000 is 0xF600: its upper bits 0x3D give D83D, its lower ten 0x200
            // give DE00.
            units += static_cast<char16_t>(0xD800 + ((character - 0x10000) >> 10));
            units += static_cast<char16_t>(0xDC00 + ((character - 0x10000) & 0x3FF));
        }
    }
    return java->NewString(reinterpret_cast<const jchar*>(units.data()), static_cast<jsize>(units.size()));
}

// --- Calls into Java

// Local references of a call, given back when it is over.
class LocalFrame {
public:
    LocalFrame(JNIEnv* java, int references) : java_(java) { java_->PushLocalFrame(references); }
    ~LocalFrame() { java_->PopLocalFrame(nullptr); }
    LocalFrame(const LocalFrame&) = delete;

private:
    JNIEnv* java_;
};

// Whether Java had thrown something; it is forgotten.
bool hasFailed(JNIEnv* java) {
    if (!java->ExceptionCheck()) return false;
    java->ExceptionClear();
    return true;
}

std::optional<Answer> callJava(JNIEnv* java, const std::string& classPath, const std::string& method,
                               const std::string& signature, const std::vector<std::string>& arguments) {
    // Room for one reference per argument, the class and a returned text.
    LocalFrame frame(java, static_cast<int>(arguments.size()) + 2);
    jclass owner = java->FindClass(classPath.c_str());
    jmethodID id = owner ? java->GetStaticMethodID(owner, method.c_str(), signature.c_str()) : nullptr;
    // hasFailed comes first so that the exception of a failed lookup is cleared even though id is
    // null; left pending, it would spoil the next JNI call.
    if (hasFailed(java) || !id) return std::nullopt;

    // One spare element keeps the array from being empty when there are no arguments.
    std::vector<jvalue> values(arguments.size() + 1);
    for (std::size_t i = 0; i < arguments.size(); ++i) values[i].l = toJava(java, arguments[i]);
    Answer answer;
    if (signature.ends_with(")V")) {
        java->CallStaticVoidMethodA(owner, id, values.data());
    } else if (signature.ends_with(")Z")) {
        answer.truth = java->CallStaticBooleanMethodA(owner, id, values.data()) == JNI_TRUE;
    } else {
        auto text = static_cast<jstring>(java->CallStaticObjectMethodA(owner, id, values.data()));
        // After an exception there is no text to read, and fromJava's JNI calls are not allowed
        // while one is pending.
        if (!java->ExceptionCheck()) answer.text = fromJava(java, text);
    }
    if (!hasFailed(java)) return answer;
    log::error("the Java method %s has thrown an exception", method);
    return Answer{};
}

// --- The desktop's methods

std::string nameOf(std::string_view method, std::string_view signature) {
    return std::string(method) + std::string(signature);
}

Answer leaveGame(const std::vector<std::string>&) {
    // The quit goes through the event queue, so the window's loop still finishes its frame and
    // reports the background before it ends.
    SDL_Event quit{};
    quit.type = SDL_QUIT;
    SDL_PushEvent(&quit);
    return {};
}

Answer openAddress(const std::vector<std::string>& arguments) {
    return {.text = "", .truth = SDL_OpenURL(arguments.front().c_str()) == 0};
}

std::map<std::string, StandIn>& standIns() {
    // Created on first use and not destroyed, so it can still be used while other statics are torn
    // down at exit.
    static auto* table = new std::map<std::string, StandIn>{
        {"getAndroidMAC()Ljava/lang/String;",
         [](const auto&) { return Answer{.text = "02:00:00:00:00:00"}; }},
        {"gameExit()V", leaveGame},
        {"download(Ljava/lang/String;)Z", openAddress},
    };
    return *table;
}

}  // namespace

std::optional<Answer> callStatic(std::string_view classPath, std::string_view method,
                                 std::string_view signature, const std::vector<std::string>& arguments) {
    if (JavaVM* running = machine) {
        void* environment = nullptr;
        // GetEnv succeeds just on threads attached to the JVM; others get no answer instead of
        // being attached here.
        if (running->GetEnv(&environment, JNI_VERSION_1_6) == JNI_OK)
            return callJava(static_cast<JNIEnv*>(environment), std::string(classPath), std::string(method),
                            std::string(signature), arguments);
        log::error("%s: this thread is unknown to Java", method);
        return std::nullopt;
    }
    auto known = standIns().find(nameOf(method, signature));
    if (known == standIns().end()) return std::nullopt;
    StandIn function = known->second;  // may take itself away
    return function(arguments);
}

void setStandIn(std::string_view method, std::string_view signature, StandIn function) {
    if (function)
        standIns()[nameOf(method, signature)] = std::move(function);
    else
        standIns().erase(nameOf(method, signature));
}

void* answerNative(void* environment, void* first, void* second, NativeMethod method) {
    auto* java = static_cast<JNIEnv*>(environment);
    method(fromJava(java, static_cast<jstring>(first)), fromJava(java, static_cast<jstring>(second)));
    return toJava(java, "OK");
}

}  // namespace engine::java

// Java tells the libraries that it loads, and those they need, where it is.
extern "C" JNIEXPORT jint JNICALL JNI_OnLoad(JavaVM* vm, void*) {
    engine::java::machine = vm;
    return JNI_VERSION_1_6;
}
