import type { ContainerNode } from '#engine/nodes/ContainerNode';
import { ControlNode } from '#engine/nodes/ControlNode';

/** Switches a panel of the scene between what it tells of re-spins, free spins and the bonus. */
export class FeatureInfoPanel {
  private readonly panel: ControlNode | undefined;

  constructor(scene: ContainerNode, panelId: string) {
    this.panel = scene.findByIdAs(ControlNode, panelId);
  }

  showRespinInfo(animated = false) {
    this.show('respin_', animated);
  }

  showFreespinInfo(animated = false) {
    this.show('freespin_', animated);
  }

  showBonusInfo(animated = false) {
    this.show('bonus_', animated);
  }

  private show(prefix: string, animated: boolean) {
    this.panel?.postStateMachineEvent(prefix + (animated ? 'anim' : 'static'));
  }
}
