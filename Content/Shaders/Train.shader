// Trains: painted, and not there for a camera that would look at the runner through one. That happens when he changes
// into a train's lane right behind its end.
bend _BendX _BendY
slide _Displacement
casts

vertex
uniform float _Lamps;
out lowp vec4 v_color;
out mediump float v_fog;

const float PassedAt = 36.0;  // where its first end is, from the camera; he runs 38 ahead of it
const float HalfWidth = 9.5;
const float Height = 30.0;

void main() {
    vec3 world = WorldPosition();
    vec3 normal = WorldNormal();
    float edge = 1.0 - max(0.0, dot(normal, normalize(u_camera.xyz - world)));
    vec3 lit = a_color.rgb * i_color.rgb * mix(Light(normal), vec3(1.0), 0.4 * _Lamps);
    v_color = vec4(mix(lit, vec3(1.0, 0.82, 0.45), _Lamps * (1.0 - a_color.a)), i_color.a);
    v_color.rgb += u_above.rgb * (0.06 * edge * edge * edge);
    v_fog = Fog(world);
    gl_Position = ToClip(world);

    vec3 train = vec3(i_row0.w, i_row1.w, i_row2.w) - u_camera.xyz;
    if (abs(train.x) < HalfWidth && train.y > -Height && train.z < PassedAt)
        gl_Position = vec4(0.0, 0.0, -2.0, 1.0);  // all of it in one place that nobody sees
}

fragment
in lowp vec4 v_color;
in mediump float v_fog;
out lowp vec4 f_color;

void main() {
    f_color = vec4(mix(v_color.rgb, u_fog.rgb, clamp(v_fog, 0.0, 1.0)), v_color.a);
}
