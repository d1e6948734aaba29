// Where the sun doesn't reach the track: whatever casts a shadow, pressed flat along the light.
bends
slide _Displacement

vertex
out mediump float v_strength;

const float Ground = 0.75;  // above the sleepers

void main() {
    vec3 world = StraightPosition();
    v_strength = 0.3 * clamp((360.0 - world.z + u_camera.z) / 150.0, 0.0, 1.0);
#ifndef HAS_BONES
    v_strength *= clamp((world.z - u_camera.z - 33.0) / 7.0, 0.0, 1.0);  // passed obstacles sink
#endif
    world.xz -= u_sunDirection.xz / u_sunDirection.y * max(0.0, world.y - Ground);
    world.y = Ground;
    gl_Position = ToClip(Bent(world));
}

fragment
in mediump float v_strength;
out lowp vec4 f_color;

void main() {
    f_color = vec4(0.1, 0.07, 0.2, v_strength);
}
