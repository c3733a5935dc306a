import { inject } from '#core/di/inject';
import { ControlNode } from '#engine/nodes/ControlNode';
import { ISlotSceneProvider } from '../../core/game/SlotSceneProvider';
import { requiredNode } from '../requiredNode';

/** The node that shows whether a raised bet is chosen, and its two states. */
export class FeatureBetIndicatorConfig {
  indicatorNodeName = 'feature_bet_btn';
  activate = 'raised';
  deactivate = 'default';
}

export class FeatureBetIndicatorController {
  private readonly slotSceneProvider = inject(ISlotSceneProvider);
  private readonly config = inject(FeatureBetIndicatorConfig);

  activate() {
    this.indicator.postStateMachineEvent(this.config.activate);
  }

  deactivate() {
    this.indicator.postStateMachineEvent(this.config.deactivate);
  }

  private get indicator() {
    return requiredNode(this.slotSceneProvider.slotScene, ControlNode, this.config.indicatorNodeName);
  }
}
