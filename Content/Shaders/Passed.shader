// Obstacles: painted, and they dissolve as soon as the runner has passed them, so that none stands before him.
bend _BendX _BendY

vertex
uniform float _Lamps;
out lowp vec4 v_color;
out mediump float v_fog;
out mediump float v_solid;

const float PassedAt = 41.0;  // from the camera; he runs 44 ahead of it
const float GoneAt = 32.0;

void main() {
    vec3 world = WorldPosition();
    vec3 lit = a_color.rgb * i_color.rgb * mix(Light(WorldNormal()), vec3(1.0), 0.4 * _Lamps);
    v_color = vec4(mix(lit, vec3(1.0, 0.82, 0.45), _Lamps * (1.0 - a_color.a)), 1.0);
    v_fog = Fog(world);
    v_solid = (world.z - u_camera.z - GoneAt) / (PassedAt - GoneAt);
    gl_Position = ToClip(world);
}

fragment
in lowp vec4 v_color;
in mediump float v_fog;
in mediump float v_solid;
out lowp vec4 f_color;

void main() {
    highp float grain = fract(52.98 * fract(dot(floor(gl_FragCoord.xy), vec2(0.0671, 0.00584))));
    if (v_solid < grain)
        discard;
    f_color = vec4(mix(v_color.rgb, u_fog.rgb, clamp(v_fog, 0.0, 1.0)), v_color.a);
}
