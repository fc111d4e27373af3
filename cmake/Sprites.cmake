# Draws content/sprites into <build>/assets/sprites and puts the fonts beside them.
set(WENDLOW_SPRITE_SCALE 1 CACHE STRING "pixels for each reference unit of a sprite")

add_executable(pack-sprites tools/sprites/main.cpp src/engine/graphics/PageFormat.cpp)
target_include_directories(pack-sprites PRIVATE src)
pkg_check_modules(DRAWING REQUIRED IMPORTED_TARGET librsvg-2.0 libzstd pugixml)
target_link_libraries(pack-sprites PRIVATE PkgConfig::DRAWING)
# Fast in both profiles: it works on every pixel of the game.
target_compile_options(pack-sprites PRIVATE -O2 -fno-sanitize=all -Wall -Wextra)
target_link_options(pack-sprites PRIVATE -fno-sanitize=all)

set(ASSETS ${CMAKE_BINARY_DIR}/assets)
file(GLOB_RECURSE pictures CONFIGURE_DEPENDS content/sprites/*.svg)
# Changes with the list itself, so that a removed picture leaves its page too.
file(CONFIGURE OUTPUT ${CMAKE_BINARY_DIR}/sprites.list CONTENT "${pictures}")
add_custom_command(
    OUTPUT ${CMAKE_BINARY_DIR}/sprites.stamp
    COMMAND pack-sprites ${CMAKE_SOURCE_DIR}/content/sprites ${CMAKE_BINARY_DIR}/sprite-cache ${ASSETS}/sprites
            ${WENDLOW_SPRITE_SCALE}
    COMMAND ${CMAKE_COMMAND} -E touch ${CMAKE_BINARY_DIR}/sprites.stamp
    DEPENDS pack-sprites ${pictures} ${CMAKE_BINARY_DIR}/sprites.list
    COMMENT "Packing the sprites"
    VERBATIM)
add_custom_target(sprites ALL DEPENDS ${CMAKE_BINARY_DIR}/sprites.stamp)

# The fallback serves characters that the house font lacks, and the font of symbols the emoji that players type.
find_file(HOUSE_FONT Quicksand-Bold.ttf PATHS /usr/share/fonts/truetype/quicksand NO_DEFAULT_PATH REQUIRED)
find_file(FALLBACK_FONT DejaVuSans-Bold.ttf PATHS /usr/share/fonts/truetype/dejavu NO_DEFAULT_PATH)
find_file(SYMBOL_FONT Symbola_hint.ttf PATHS /usr/share/fonts/truetype/ancient-scripts NO_DEFAULT_PATH)
foreach(font FALLBACK_FONT SYMBOL_FONT)
    if(NOT ${font})
        set(${font} ${HOUSE_FONT})
    endif()
endforeach()
configure_file(${HOUSE_FONT} ${ASSETS}/fonts/Quicksand-Bold.ttf COPYONLY)
configure_file(${FALLBACK_FONT} ${ASSETS}/fonts/FallbackFont.ttf COPYONLY)
configure_file(${SYMBOL_FONT} ${ASSETS}/fonts/Symbols.ttf COPYONLY)
