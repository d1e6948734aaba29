// Clouds take the colours of the light, and some of the haze before them: white by day, pink in the evening.
vertex
out lowp vec4 v_color;

void main() {
    v_color = vec4(mix(u_fog.rgb, a_color.rgb * i_color.rgb * (u_sun.rgb + u_above.rgb), 0.65), 1.0);
    gl_Position = ToClip(WorldPosition());
}

fragment
include Plain
