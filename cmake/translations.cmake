# Qt's own words in those of our languages that it has; they stand beside the program, like the fonts.
find_path(QUORVANITE_QT_TRANSLATIONS qtbase_es.qm REQUIRED NO_CMAKE_FIND_ROOT_PATH
          PATHS /usr/share/qt6 ${CMAKE_PREFIX_PATH} PATH_SUFFIXES translations)
foreach(language es fr zh_CN)
  file(COPY ${QUORVANITE_QT_TRANSLATIONS}/qtbase_${language}.qm
       DESTINATION ${CMAKE_RUNTIME_OUTPUT_DIRECTORY}/assets/translations)
endforeach()
