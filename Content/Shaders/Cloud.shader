// Clouds take the colours of the light: white by day, pink in the evening.
vertex
out lowp vec4 v_color;

void main() {
    v_color = vec4(a_color.rgb * i_color.rgb * (u_sun.rgb + u_above.rgb), 1.0);
    gl_Position = ToClip(WorldPosition());
}

fragment
in lowp vec4 v_color;
out lowp vec4 f_color;

void main() {
    f_color = v_color;
}
