// From the fog's colour at the horizon up to the material's, with the sun or the moon and their glow.
vertex
uniform float _DiscX;
uniform float _DiscY;
out highp vec3 v_direction;
out highp vec3 v_toDisc;
out lowp vec3 v_disc;
out lowp vec4 v_top;

void main() {
    v_direction = SkyDirection();
    v_toDisc = normalize(vec3(_DiscX, _DiscY, 1.0));
    v_disc = u_sun.rgb / max(max(u_sun.r, u_sun.g), u_sun.b);
    v_top = i_color;
    gl_Position = SkyPosition();
}

fragment
in highp vec3 v_direction;
in highp vec3 v_toDisc;
in lowp vec3 v_disc;
in lowp vec4 v_top;
out lowp vec4 f_color;

void main() {
    highp vec3 direction = normalize(v_direction);
    highp float near = max(0.0, dot(direction, v_toDisc));
    float glow = near * near * near;
    glow *= glow * glow;
    glow *= glow;
    lowp vec3 sky = mix(u_fog.rgb, v_top.rgb, smoothstep(0.03, 0.4, direction.y));
    sky = mix(sky, v_disc, 0.45 * glow);
    f_color = vec4(mix(sky, v_disc * 0.5 + 0.5, smoothstep(0.9986, 0.9989, near)), 1.0);
}
