# The fonts come from Debian's packages (apt names them in tools/packages.txt) and stand beside the program.
set(QUORVANITE_FONT_FILES
    DejaVuSans.ttf DejaVuSans-Bold.ttf DejaVuSans-Oblique.ttf DejaVuSans-BoldOblique.ttf
    NotoSans-Regular.ttf NotoSans-Bold.ttf
    NotoSansSymbols2-Regular.ttf Inter-Regular.otf lklug.ttf MaterialIcons-Regular.ttf)
foreach(script NotoSansArabic NotoSansBengali NotoSansMalayalam NotoSansDevanagari NotoSansGujarati
        NotoSansTamil NotoSansKannada NotoSansTelugu NotoSansThai NotoSansKhmer NotoSansGeorgian
        NotoSansArmenian NotoSansMyanmar NotoSerifTibetan)
  list(APPEND QUORVANITE_FONT_FILES ${script}-Regular.ttf ${script}-Bold.ttf)
endforeach()

set(QUORVANITE_FONT_ROOT /usr/share/fonts CACHE PATH "Folder below which the font files lie")
file(MAKE_DIRECTORY ${CMAKE_RUNTIME_OUTPUT_DIRECTORY}/assets/fonts)
foreach(font ${QUORVANITE_FONT_FILES})
  if(NOT EXISTS ${CMAKE_RUNTIME_OUTPUT_DIRECTORY}/assets/fonts/${font})
    file(GLOB_RECURSE found ${QUORVANITE_FONT_ROOT}/${font})
    if(NOT found)
      message(FATAL_ERROR "The font file ${font} is missing below ${QUORVANITE_FONT_ROOT}.")
    endif()
    list(GET found 0 found)
    file(COPY ${found} DESTINATION ${CMAKE_RUNTIME_OUTPUT_DIRECTORY}/assets/fonts)
  endif()
endforeach()
