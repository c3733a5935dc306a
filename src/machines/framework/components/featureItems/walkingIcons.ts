import { ContainerNode } from '#engine/nodes/ContainerNode';
import { ControlNode } from '#engine/nodes/ControlNode';
import { requiredNode } from '../requiredNode';

export class WalkingIconsNameConvention {
  readonly iconsHolderId: string;
  readonly iconSoundId: string;
  readonly iconPattern: string = 'icon_{0}';
  readonly iconMoveAnimationId: string;
  readonly changeAnimationId: string = 'change';
  readonly leaveAnimationId: string;
  readonly activeIconStateId: string;
  readonly inactiveIconStateId: string = 'default';
  readonly showIconStateId: string = 'show';
  readonly hideIconStateId: string = 'hide';

  constructor(baseName: string) {
    this.iconsHolderId = `${baseName}_holder`;
    this.iconSoundId = `${baseName}_sound`;
    this.iconMoveAnimationId = `${baseName}_move`;
    this.leaveAnimationId = `${baseName}_leave`;
    this.activeIconStateId = `${baseName}_static`;
  }
}
export type IWalkingIconsNameConvention = WalkingIconsNameConvention;

/** Has a node for each cell of five reels, row by row. */
export class WalkingIconsView {
  protected readonly icons: readonly ControlNode[];

  constructor(
    scene: ContainerNode,
    protected readonly names: IWalkingIconsNameConvention,
  ) {
    this.icons = requiredNode(scene, ContainerNode, names.iconsHolderId).findAllByPattern(names.iconPattern);
  }
  /** Only the icons on the last reel leave. */
  showLeaveAnimation(positions: readonly number[]) {
    for (const position of positions)
      if (position % 5 === 4) this.icons[position]?.postStateMachineEvent(this.names.leaveAnimationId);
  }
}

export class WalkingFeatureSounds {
  private readonly node: ControlNode;

  constructor(scene: ContainerNode) {
    this.node = requiredNode(scene, ControlNode, 'sound_feature');
  }
  playFeatureStartSound() {
    this.node.postStateMachineEvent('respin_start');
  }
  playCollisionSound() {
    this.node.postStateMachineEvent('collision');
  }
  playMoveSound() {
    this.node.postStateMachineEvent('move');
  }
}
