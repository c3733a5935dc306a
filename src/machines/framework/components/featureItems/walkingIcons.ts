import { service } from '#core/di/service';
import { Vector2D } from '#engine/graphics/math/Vector2D';
import { ContainerNode } from '#engine/nodes/ContainerNode';
import { ControlNode } from '#engine/nodes/ControlNode';
import type { AbstractAction } from '#engine/scene/actions/AbstractAction';
import { ActionExtensions } from '#engine/scene/actions/ActionExtensions';
import { FuncIntervalAction } from '#engine/scene/actions/FuncIntervalAction';
import { ParallelInterval } from '#engine/scene/actions/ParallelInterval';
import { SequenceInterval } from '#engine/scene/actions/SequenceInterval';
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

/** Shows icons over the reels that walk from cell to cell. Positions are numbered row by row. */
export interface IWalkingIconsView {
  getShowAction(positions: readonly number[]): AbstractAction;
  getMoveAction(from: number, to: number): AbstractAction;
  getLeaveAction(positions: readonly number[]): AbstractAction;
  /** Shows icons in these cells only, at once. */
  place(positions: readonly number[]): void;
}
export const IWalkingIconsView = service<IWalkingIconsView>('IWalkingIconsView');

const moveDuration = 450;

/** Has a node for each cell: the scene piece `walkingIcons`. */
export abstract class WalkingIconsViewBase implements IWalkingIconsView {
  protected readonly icons: readonly ControlNode[];
  /** The reel on which the icons leave. */
  protected abstract readonly leaveAnimationReelId: number;
  private readonly homes: readonly Vector2D[];

  constructor(
    scene: ContainerNode,
    protected readonly names: IWalkingIconsNameConvention,
    private readonly reelCount = 5,
  ) {
    this.icons = requiredNode(scene, ContainerNode, names.iconsHolderId).findAllByPattern(names.iconPattern);
    this.homes = this.icons.map(({ transformModel: { x, y } }) => new Vector2D(x, y));
  }

  getShowAction(positions: readonly number[]) {
    return this.play(positions, this.names.showIconStateId);
  }

  getMoveAction(from: number, to: number): AbstractAction {
    const icon = this.icons[from]!;
    return new SequenceInterval([
      new FuncIntervalAction(() => icon.postStateMachineEvent(this.names.iconMoveAnimationId)),
      ActionExtensions.getMoveAction(icon, this.homes[to]!, moveDuration),
    ]);
  }

  getLeaveAction(positions: readonly number[]) {
    const { leaveAnimationId, hideIconStateId } = this.names;
    return new ParallelInterval([
      this.play(positions.filter(this.isLeaving, this), leaveAnimationId),
      this.play(
        positions.filter((position) => !this.isLeaving(position)),
        hideIconStateId,
      ),
    ]);
  }

  /** Only the icons on that reel leave. */
  showLeaveAnimation(positions: readonly number[]) {
    for (const position of positions.filter(this.isLeaving, this)) {
      this.icons[position]?.postStateMachineEvent(this.names.leaveAnimationId);
    }
  }

  place(positions: readonly number[]) {
    const { activeIconStateId, inactiveIconStateId } = this.names;
    for (const [position, icon] of this.icons.entries()) {
      icon.transformModel.position = this.homes[position]!;
      icon.postStateMachineEvent(positions.includes(position) ? activeIconStateId : inactiveIconStateId);
    }
  }

  private isLeaving(position: number) {
    return position % this.reelCount === this.leaveAnimationReelId;
  }

  private play(positions: readonly number[], state: string) {
    return new ParallelInterval(positions.map((position) => this.icons[position]!.postStateMachineEventAndWait(state)));
  }
}

/** It serves machines of five reels. */
export class WalkingIconsView extends WalkingIconsViewBase {
  protected readonly leaveAnimationReelId: number = 4;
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
