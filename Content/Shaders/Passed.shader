// Obstacles: painted, and they sink into the ground as soon as the runner has passed them, so that none stands before
// him.
bend _BendX _BendY
casts

vertex
uniform float _Lamps;
out lowp vec4 v_color;
out mediump float v_fog;

const float PassedAt = 40.0;  // from the camera; he runs 38 ahead of it
const float GoneAt = 33.0;
const float Height = 18.0;  // of the highest obstacle

void main() {
    vec3 world = WorldPosition();
    vec3 lit = a_color.rgb * i_color.rgb * mix(Light(WorldNormal()), vec3(1.0), 0.4 * _Lamps);
    v_color = vec4(mix(lit, vec3(1.0, 0.82, 0.45), _Lamps * (1.0 - a_color.a)), 1.0);
    v_fog = Fog(world);
    float sunk = clamp((PassedAt - i_row2.w + u_camera.z) / (PassedAt - GoneAt), 0.0, 1.0);
    world.y -= Height * sunk * sunk;
    gl_Position = ToClip(world);
}

fragment
in lowp vec4 v_color;
in mediump float v_fog;
out lowp vec4 f_color;

void main() {
    f_color = vec4(mix(v_color.rgb, u_fog.rgb, clamp(v_fog, 0.0, 1.0)), 1.0);
}
