import type { IEventAggregator } from '#core/bus/IEventAggregator';
import type { ButtonNode } from '#engine/nodes/ButtonNode';
import { ControlNode } from '#engine/nodes/ControlNode';
import { PromotionTooltipType } from '#framework/enums/PromotionTooltipType';
import { PromotionGroupTooltipEvent } from '../xpBar/xpBarEvents';
import { PromotionsGroupState } from './PromotionsGroupState';

/** One button for the promotions that run. It shows the first; a press explains it and turns to the next. */
export class PromotionGroupView {
  private readonly looks: ControlNode | undefined;
  private states: readonly PromotionsGroupState[] = [];
  private index = 0;

  constructor(
    private readonly button: ButtonNode,
    private readonly events: IEventAggregator,
    stateMachineName: string,
  ) {
    this.looks = button.findByIdAs(ControlNode, stateMachineName);
    button.clicked.add(this.explain, this);
    this.update([]);
  }

  update(states: readonly PromotionsGroupState[]) {
    this.states = states;
    this.button.visible = states.length > 0;
    if (states.length) this.turnTo(0);
  }

  dispose() {
    this.button.clicked.remove(this.explain, this);
  }

  private get stateName(): string {
    return PromotionsGroupState[this.states[this.index]!];
  }

  private turnTo(index: number) {
    this.index = index % this.states.length;
    this.looks?.postStateMachineEvent(this.stateName);
  }

  private explain() {
    this.events.sendMessage(new PromotionGroupTooltipEvent(PromotionTooltipType.PromotionsGroup, this.stateName));
    this.turnTo(this.index + 1);
  }
}
