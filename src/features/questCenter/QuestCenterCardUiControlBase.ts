import { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import type { NodeKinds } from '#engine/nodes/nodeKinds';
import type { QuestTarget } from '../common/quests/questModels';
import { type AmountNodes, writeAmounts } from '../common/quests/writeAmounts';

interface CardNodes extends AmountNodes {
  readonly quantityStates: NodeKinds['control'];
  readonly progressbar: NodeKinds['progress'];
}

/** A card that shows how far its quest is. */
export abstract class QuestCenterCardUiControlBase extends SceneUiControlBase {
  setProgressBarText({ achieved, required, progress }: QuestTarget) {
    const nodes = (this as { nodes: unknown }).nodes as CardNodes;
    nodes.quantityStates.postStateMachineEvent(writeAmounts(nodes, achieved, required, progress));
    nodes.progressbar.numeric.setValues(0, progress / 100, 1);
  }
}
