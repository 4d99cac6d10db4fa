# The catalogue's tables are compiled in from the .tsv files beside this one; tools/compile_table.cpp says how
# they are written. Each form has its folder.
build_tool(compile_table)

foreach(form catalogue list levels)
    file(GLOB tables CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/game/tables/${form}/*.tsv)
    foreach(table IN LISTS tables)
        cmake_path(GET table STEM name)
        set(source ${CMAKE_BINARY_DIR}/generated/tables/${name}.cpp)
        add_custom_command(OUTPUT ${source} DEPENDS compile_table ${table}
                           COMMAND compile_table ${form} ${table} ${source}
                           COMMENT "Compiling the table ${name}")
        target_sources(game_tables PRIVATE ${source})
    endforeach()
endforeach()
