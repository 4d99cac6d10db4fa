#pragma once

#include <string>

// What a request keeps for its reply and for the prompts that follow. It travels with the request: when the
// reply is applied, these fields hold again what they held when it was sent, whatever pushes, timed jobs or
// refused requests did meanwhile.
struct RequestArguments {
    int m_iTransArg1 = 0;
    int m_iTransArg2 = 0;
    int m_iTransArg3 = 0;
    std::string m_strTransArg;
    std::string m_strTransArg2;
    std::string m_strTransArg3;

    // A copy with what the next request keeps of its own.
    RequestArguments keeping(int first) const {
        RequestArguments kept = *this;
        kept.m_iTransArg1 = first;
        return kept;
    }
    RequestArguments keeping(const std::string& text) const {
        RequestArguments kept = *this;
        kept.m_strTransArg = text;
        return kept;
    }
    RequestArguments keeping(int first, int second) const {
        RequestArguments kept = keeping(first);
        kept.m_iTransArg2 = second;
        return kept;
    }
    RequestArguments keeping(int first, const std::string& text) const {
        return keeping(first).keeping(text);
    }
};
