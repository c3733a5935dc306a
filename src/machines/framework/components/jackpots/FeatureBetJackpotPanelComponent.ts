import { handles, on } from '#core/bus/handles';
import { inject } from '#core/di/inject';
import { ContainerNode } from '#engine/nodes/ContainerNode';
import { ControlNode } from '#engine/nodes/ControlNode';
import { ListenerSlotComponent } from '../../core/components/SlotComponentBase';
import { BetEventsBetChanged } from '../../screen/bets/betMessages';
import { requiredNode } from '../requiredNode';
import { IJackpotPanelConfig } from './jackpotRecords';

/** Lights the jackpots that the chosen feature bet plays for. The scene has `featureBetJackpots` for it. */
export class FeatureBetJackpotPanelComponent extends ListenerSlotComponent {
  readonly handle = handles(this, on(BetEventsBetChanged, this.update));
  private readonly config = inject(IJackpotPanelConfig);
  private pots: readonly ControlNode[] = [];

  override initialize() {
    const panel = requiredNode(this.machineEnvironment.slotScene, ContainerNode, 'jackpot');
    this.pots = this.config.jackpotNodeIDs.map((id) => requiredNode(panel, ControlNode, id));
    this.update();
  }

  /** A machine without feature bets plays for all of them. */
  update() {
    const { isFeatureBetEnabled, featureBetId } = this.machineEnvironment.betManager;
    const count = isFeatureBetEnabled ? (this.config.jackpotPanelMap[featureBetId] ?? 0) : this.pots.length;
    for (const [index, pot] of this.pots.entries()) pot.postStateMachineEvent(index < count ? 'default' : 'dimmed');
  }
}
