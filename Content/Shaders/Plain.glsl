// The fragment code of what no fog hides.
in lowp vec4 v_color;
out lowp vec4 f_color;

void main() {
    f_color = v_color;
}
