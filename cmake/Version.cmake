# What the loading screen and the log tell of this build. ./run sets it up anew each time, so it is the latest commit;
# where there is no git, nothing is written, and the game says that it doesn't know.
function(ask_git variable)
    execute_process(COMMAND git ${ARGN} WORKING_DIRECTORY ${CMAKE_SOURCE_DIR}
        OUTPUT_VARIABLE answer OUTPUT_STRIP_TRAILING_WHITESPACE ERROR_QUIET)
    set(${variable} "${answer}" PARENT_SCOPE)
endfunction()
ask_git(commit rev-parse HEAD)
ask_git(branch rev-parse --abbrev-ref HEAD)
ask_git(number rev-list --count HEAD)
if(number)
    file(CONFIGURE OUTPUT ${ASSETS}/CloudBuildManifest.json
        CONTENT "{\"scmCommitId\": \"${commit}\", \"scmBranch\": \"${branch}\", \"buildNumber\": \"${number}\"}\n")
endif()
