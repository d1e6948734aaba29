// The fragment code of what has all its colour from its corners.
in lowp vec4 v_color;
out lowp vec4 f_color;

void main() {
    f_color = v_color;
}
