# Writes NAME.cpp with a text that changes whenever one of FILES does.
foreach(file ${FILES})
    file(SHA1 ${file} one)
    string(APPEND all ${one})
endforeach()
string(SHA1 all "${all}")
file(WRITE ${NAME}.cpp "extern const char ${NAME}[] = \"${all}\";\n")
