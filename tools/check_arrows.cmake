# Ends the build when a folder includes what stands above it, or beside it among the screens' subjects:
#   cmake -DARROWS=FILE -P tools/check_arrows.cmake
# Each row of the file names folders of game/, and behind them all folders that these may include.
file(STRINGS ${ARROWS} rows)
set(wrong "")

function(check folders allowed)
    foreach(folder IN LISTS folders)
        file(GLOB_RECURSE files ${folder}/*.h ${folder}/*.cpp)
        foreach(file IN LISTS files)
            file(STRINGS ${file} includes REGEX "^#include \"(engine|game|localserver|app|tests)/")
            list(FILTER includes EXCLUDE REGEX "^#include \"(${allowed})/")
            foreach(include IN LISTS includes)
                file(RELATIVE_PATH file ${CMAKE_CURRENT_SOURCE_DIR} ${file})
                string(REGEX REPLACE "^#include " "" include "${include}")
                set(wrong "${wrong}\n  ${file} includes ${include}")
            endforeach()
        endforeach()
    endforeach()
    set(wrong "${wrong}" PARENT_SCOPE)
endfunction()

# The engine knows no game; its base and the server know no window.
check("engine" "engine")
check("engine/base;engine/service" "engine/(base|service)")
check("localserver" "engine/(base|service)|localserver|game/(battle|GameplayerOne|rules|Gameplayerinfo|core|tables)")
foreach(row IN LISTS rows)
    string(REGEX MATCH "^([^ ]+) (.+)$" row "${row}")
    string(REPLACE "," ";game/" folders "game/${CMAKE_MATCH_1}")
    check("${folders}" "engine|game/(${CMAKE_MATCH_2})")
endforeach()

if(wrong)
    message(FATAL_ERROR "Layers include only what stands below them, and subjects never each other:${wrong}\n"
            "Screens reach each other through game/UI/Shared: openScreen(), GameScene.h, ReplyListener.")
endif()
