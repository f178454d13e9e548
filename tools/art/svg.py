"""Turns SVG drawings into pictures, with the libraries that the program rsvg-convert uses. The art consists of thousands
of small pictures, and starting a program for each would take five times as long."""

import functools
import math
from ctypes import CDLL, POINTER, Structure, byref, c_char_p, c_double, c_int, c_size_t, c_void_p

LIBRARIES = {"rsvg": "librsvg-2.so.2", "cairo": "libcairo.so.2", "g": "libgobject-2.0.so.0"}
ARGB = 0


class Rectangle(Structure):
    _fields_ = [(name, c_double) for name in ("x", "y", "width", "height")]


class GError(Structure):
    _fields_ = [("domain", c_int), ("code", c_int), ("message", c_char_p)]


@functools.cache
def library(name):
    return CDLL(LIBRARIES[name])


def call(name, *arguments, result=c_int):
    """Calls a C function. Its name begins with that of its library."""
    function = library(name.partition("_")[0])[name]
    function.restype = result
    return function(*arguments)


def check(done, error):
    if not done:
        raise ValueError(error.contents.message.decode().strip())


def draw(text, zoom, path):
    """Saves the drawing as a PNG file. Raises a ValueError if the text isn't a valid drawing."""
    data, error = text.encode(), POINTER(GError)()
    handle = c_void_p(call("rsvg_handle_new_from_data", data, c_size_t(len(data)), byref(error), result=c_void_p))
    check(handle, error)
    call("rsvg_handle_set_dpi", handle, c_double(96))
    width, height = c_double(), c_double()
    call("rsvg_handle_get_intrinsic_size_in_pixels", handle, byref(width), byref(height))
    if not (width.value > 0 and height.value > 0):
        raise ValueError("this drawing has no width or no height")
    area = Rectangle(0, 0, width.value * zoom, height.value * zoom)
    surface = c_void_p(call("cairo_image_surface_create", ARGB, math.ceil(area.width), math.ceil(area.height), result=c_void_p))
    context = c_void_p(call("cairo_create", surface, result=c_void_p))
    drawn = call("rsvg_handle_render_document", handle, context, byref(area), byref(error))
    failed = call("cairo_surface_write_to_png", surface, str(path).encode())
    call("cairo_destroy", context)
    call("cairo_surface_destroy", surface)
    call("g_object_unref", handle)
    check(drawn, error)
    if failed:
        raise OSError(f"{path} can't be written")
