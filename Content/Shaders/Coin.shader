// Coins: Shiny, and they shrink away once the runner has passed them, so that none stands before him.
bends

vertex
include Paint

const float PassedAt = 37.0;  // from the camera; he runs 38 ahead of it
const float GoneAt = 30.0;

void main() {
    vec3 world = WorldPosition();
    v_color = InFog(Polished(world), Fog(world));
    vec3 middle = vec3(i_row0.w, i_row1.w, i_row2.w);
    float rest = clamp((middle.z - u_camera.z - GoneAt) / (PassedAt - GoneAt), 0.0, 1.0);
    gl_Position = ToClip(mix(middle, world, rest));
}

fragment
include Plain
