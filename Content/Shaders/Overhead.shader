// What crosses the track high above: painted, and it lifts itself over a camera that comes flying. What is low goes below
// him instead, or it would bar his view, and lets who runs pass through.
bends
value _IsLow

vertex
include Paint

const float OnGround = 30.0;  // heights of the camera
const float OnRoofs = 56.0;
const float HighestJump = 74.5;
const float InFlight = 79.0;

void main() {
    vec3 world = WorldPosition();
    v_color = Painted(TrackLight(WorldNormal()));
    v_fog = Fog(world);
    float sunk = i_values.x * smoothstep(HighestJump, InFlight, u_camera.y);
    world.y *= 1.0 - 0.55 * sunk;
    float lifted = (1.0 - sunk) * mix(1.0, smoothstep(OnGround, OnRoofs, u_camera.y), i_values.x);
    world.y += 1.5 * max(0.0, 60.0 - world.z + u_camera.z) * lifted;
    gl_Position = ToClip(world);
}

fragment
include Fogged
