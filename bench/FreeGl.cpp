// StartBench loads this library into the client. It replaces the window's GL context and the GPU with functions that do
// nothing, so that they take no time.

#include <GLES3/gl3.h>
#include <SDL.h>
#include <dlfcn.h>

extern "C" {
// Hides SDL's function of the same name and finds the real one with RTLD_NEXT, once for the whole
// process. Calling SDL_CreateWindow by its name here would end in endless recursion.
SDL_Window* SDL_CreateWindow(const char* title, int x, int y, int width, int height, Uint32 flags)
{
    static auto create = reinterpret_cast<decltype(&SDL_CreateWindow)>(dlsym(RTLD_NEXT, "SDL_CreateWindow"));
    // Removes just the OpenGL flag, so that SDL sets up no GL for the window. The other flags pass
    // through.
    return create(title, x, y, width, height, flags & ~Uint32(SDL_WINDOW_OPENGL));
}
// SDL reports a failure with null, so the window serves as a context that isn't null. The
// functions here ignore it.
SDL_GLContext SDL_GL_CreateContext(SDL_Window* window) { return window; }
void SDL_GL_DeleteContext(SDL_GLContext) {}
// The drawable has the size of the window, as on a screen without scaling.
void SDL_GL_GetDrawableSize(SDL_Window* window, int* width, int* height) { SDL_GetWindowSize(window, width, height); }
// SDL uses 0 for success.
int SDL_GL_SetSwapInterval(int) { return 0; }
void SDL_GL_SwapWindow(SDL_Window*) {}

// Answers the query for the largest texture size with 8192 and others with 0.
void glGetIntegerv(GLenum what, GLint* value) { *value = what == GL_MAX_TEXTURE_SIZE ? 8192 : 0; }
// Reads as GL_TRUE when the caller asks whether a shader was compiled.
void glGetShaderiv(GLuint, GLenum, GLint* value) { *value = 1; }
GLuint glCreateShader(GLenum) { return 1; }
GLuint glCreateProgram() { return 1; }
GLenum glGetError() { return GL_NO_ERROR; }
GLint glGetUniformLocation(GLuint, const GLchar*) { return 0; }
// Writes a single name whatever the count is, so callers must ask for one at a time. It isn't 0,
// because GL uses 0 for no object. Sharing the name does no harm, since binding does nothing.
void glGenBuffers(GLsizei, GLuint* name) { *name = 1; }
void glGenTextures(GLsizei, GLuint* name) { *name = 1; }
void glGenVertexArrays(GLsizei, GLuint* name) { *name = 1; }
// The remaining functions ignore their arguments and don't read the data behind the pointers. A GL
// function that the client starts to use needs an entry here, or the call reaches the real library
// without a context.
void glActiveTexture(GLenum) {}
void glAttachShader(GLuint, GLuint) {}
void glBindBuffer(GLenum, GLuint) {}
void glBindTexture(GLenum, GLuint) {}
void glBindVertexArray(GLuint) {}
void glBlendFunc(GLenum, GLenum) {}
void glBufferData(GLenum, GLsizeiptr, const void*, GLenum) {}
void glBufferSubData(GLenum, GLintptr, GLsizeiptr, const void*) {}
void glClear(GLbitfield) {}
void glClearColor(GLfloat, GLfloat, GLfloat, GLfloat) {}
void glColorMask(GLboolean, GLboolean, GLboolean, GLboolean) {}
void glCompileShader(GLuint) {}
void glCompressedTexSubImage2D(GLenum, GLint, GLint, GLint, GLsizei, GLsizei, GLenum, GLsizei, const void*) {}
void glDeleteShader(GLuint) {}
void glDeleteTextures(GLsizei, const GLuint*) {}
void glDisable(GLenum) {}
void glDrawElements(GLenum, GLsizei, GLenum, const void*) {}
void glEnable(GLenum) {}
void glEnableVertexAttribArray(GLuint) {}
void glLinkProgram(GLuint) {}
void glPixelStorei(GLenum, GLint) {}
void glScissor(GLint, GLint, GLsizei, GLsizei) {}
void glShaderSource(GLuint, GLsizei, const GLchar* const*, const GLint*) {}
void glStencilFunc(GLenum, GLint, GLuint) {}
void glStencilOp(GLenum, GLenum, GLenum) {}
void glTexImage2D(GLenum, GLint, GLint, GLsizei, GLsizei, GLint, GLenum, GLenum, const void*) {}
void glTexParameteri(GLenum, GLenum, GLint) {}
void glTexStorage2D(GLenum, GLsizei, GLenum, GLsizei, GLsizei) {}
void glTexSubImage2D(GLenum, GLint, GLint, GLint, GLsizei, GLsizei, GLenum, GLenum, const void*) {}
void glUniform1f(GLint, GLfloat) {}
void glUniform1i(GLint, GLint) {}
void glUniform2f(GLint, GLfloat, GLfloat) {}
void glUniform4fv(GLint, GLsizei, const GLfloat*) {}
void glUniformMatrix4fv(GLint, GLsizei, GLboolean, const GLfloat*) {}
void glUseProgram(GLuint) {}
void glVertexAttribPointer(GLuint, GLint, GLenum, GLboolean, GLsizei, const void*) {}
void glViewport(GLint, GLint, GLsizei, GLsizei) {}
}
