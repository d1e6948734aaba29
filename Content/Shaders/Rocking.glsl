// For vertex code: what comes towards the runner rocks on its rails, and a herd gallops.
vec3 Rocking(vec3 world) {
    float beat = i_values.x == 0.0 ? 0.0 : sin(u_camera.w * 12.0 + i_row0.w);
    return world + vec3(0.03 * a_position.y * beat, 0.4 * abs(beat), 0.0);
}
