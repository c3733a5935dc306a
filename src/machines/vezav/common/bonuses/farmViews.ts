import type { AbstractNode } from '#engine/nodes/AbstractNode';
import { ContainerNode } from '#engine/nodes/ContainerNode';
import type { ControlNode } from '#engine/nodes/ControlNode';
import { TextRendererNode } from '#engine/nodes/text/TextRendererNode';
import { requiredNode } from '../../../framework/components/requiredNode';

export enum FarmCurrencyType {
  Unknown,
  Drop,
  Eggplant,
  Corn,
  Tomato,
}

export class FarmCurrencyCounters {
  private readonly counters = new Map<FarmCurrencyType, TextRendererNode>();

  constructor(header: ContainerNode) {
    for (const type of [FarmCurrencyType.Eggplant, FarmCurrencyType.Corn, FarmCurrencyType.Tomato]) {
      this.counters.set(type, requiredNode(header, TextRendererNode, `num_${FarmCurrencyType[type].toLowerCase()}`));
      this.setItemQuantity(type, 0);
    }
  }

  /** A currency without a counter is ignored. */
  setItemQuantity(type: FarmCurrencyType, quantity: number) {
    const counter = this.counters.get(type);
    if (counter) counter.text = String(quantity);
  }
}

/** An item of the farm market. */
export abstract class FarmStoreItemView {
  readonly priceText: TextRendererNode;
  abstract readonly side: AbstractNode;
  readonly flyHolder: ContainerNode | undefined;
  readonly actionButton: ControlNode | undefined;

  constructor(
    readonly itemScene: ControlNode,
    priceTextId: string,
  ) {
    this.priceText = requiredNode(itemScene, TextRendererNode, priceTextId);
  }

  setItemState(state: string) {
    this.itemScene.postStateMachineEvent(state);
  }
}

export class FarmCardItemView extends FarmStoreItemView {
  readonly side = requiredNode(this.itemScene, ContainerNode, 'card_side');
  override readonly flyHolder = requiredNode(this.itemScene, ContainerNode, 'card_bounds');
  override readonly actionButton = this.itemScene;
  isProcessing = false;
  isSelected = false;
  selectedId = 0;
  price = 0;

  constructor(itemScene: ControlNode) {
    super(itemScene, 'card_gem_txt');
  }

  setItemCardSideHidden(isHidden: boolean) {
    this.side.visible = !isHidden;
  }
}

export class FarmCropItemView extends FarmStoreItemView {
  readonly side = this.itemScene;
  private idleStateName = 'idle';

  constructor(itemScene: ControlNode) {
    super(itemScene, 'num_eggplant');
  }

  setIdleStateName(name: string) {
    this.idleStateName = name;
  }

  startIdleState() {
    this.setItemState(this.idleStateName);
  }

  stopIdleState() {}
}
