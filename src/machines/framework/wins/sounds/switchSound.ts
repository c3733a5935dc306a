import type { ContainerNode } from '#engine/nodes/ContainerNode';

export const START_SOUND_EVENT = 'sound';
export const STOP_SOUND_EVENT = 'stop_sound';

/** The node is a sound, or a control whose states play one. A scene that lacks it stays silent. */
export function switchSound(scene: ContainerNode, name: string, isOn: boolean, loops = false) {
  const node = scene.findById(name);
  const sound = node?.extractSound();
  if (node?.isControlNode()) {
    node.postStateMachineEvent(isOn ? START_SOUND_EVENT : STOP_SOUND_EVENT);
  } else if (!isOn) {
    sound?.stop();
  } else if (sound && !(loops && sound.isPlaying)) {
    sound.loop ||= loops;
    sound.play();
  }
}
