import type { ContainerNode } from '#engine/nodes/ContainerNode';

/** The loaded scenes of the open machine. They are there before its first component is created. */
export class SlotSceneProvider {
  /** The whole scene, with the background. */
  gameScene!: ContainerNode;
  /** The node "slot" in it, which holds the reels, or else the whole scene. */
  slotScene!: ContainerNode;
  /** It is empty for a machine without sounds. */
  soundScene!: ContainerNode;
}
export { SlotSceneProvider as ISlotSceneProvider };
