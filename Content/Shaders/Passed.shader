// Obstacles: painted, and they sink into the ground as soon as the runner has passed them, so that none stands before
// him. Those on a train beside him stay: they would come out of its side. What he runs upon, or is longer than a step,
// has another material.
bends
casts

vertex
include Paint

const float PassedAt = 40.0;  // from the camera; he runs 38 ahead of it
const float GoneAt = 33.0;
const float Height = 18.0;  // of the highest obstacle

void main() {
    vec3 world = WorldPosition();
    v_color = InFog(Painted(TrackLight(WorldNormal())), Fog(world));
    float sunk = clamp((PassedAt - i_row2.w + u_camera.z) / (PassedAt - GoneAt), 0.0, 1.0);
    float below = clamp((u_camera.y - i_row1.w) / 10.0, 0.0, 1.0);
    world.y -= Height * sunk * sunk * below;
    gl_Position = ToClip(world);
}

fragment
include Plain
