import type { ControlNode } from '#engine/nodes/ControlNode';
import { TextRendererNode } from '#engine/nodes/text/TextRendererNode';
import { EmptyIntervalAction } from '#engine/scene/actions/EmptyIntervalAction';
import { FuncIntervalAction } from '#engine/scene/actions/FuncIntervalAction';
import { ParallelInterval } from '#engine/scene/actions/ParallelInterval';
import { TypeExtensions } from '#engine/text/TypeExtensions';
import { requiredNode } from '../requiredNode';

// A shop in which a machine's own currency buys features.

export class FeatureShopItem {
  constructor(
    public price = 0,
    public featureType = 0,
    public id = 0,
  ) {}
}
export class FeatureShopModel {
  currencyValue = 0;
  cardModels: FeatureShopItem[] = [];
  featureModels: FeatureShopItem[] = [];
}
export class FeatureShopTransitions<Landing = object, Transformation = object> {
  landingModels: Landing[] = [];
  transformationModels: Transformation[] = [];
}

export class FeatureShopState {
  currentCurrencyValue = 0;
  minCurrencyToBuyValue = 0;
  featureModels: FeatureShopItem[] = [];

  update({ cardModels, currencyValue, featureModels }: FeatureShopModel) {
    this.minCurrencyToBuyValue = cardModels.length ? Math.min(...cardModels.map(({ price }) => price)) : 0;
    this.currentCurrencyValue = currencyValue;
    this.featureModels = featureModels;
  }
}

abstract class FeatureValueView {
  protected readonly valueText: TextRendererNode;

  constructor(protected readonly root: ControlNode) {
    this.valueText = requiredNode(root, TextRendererNode, 'txt_value');
  }
}
export class FeatureAmountView extends FeatureValueView {
  setFeatureAmount(value: number) {
    this.valueText.text = TypeExtensions.toCommaSeparatedString(value);
  }

  getActionByState(state: string) {
    return this.root.postStateMachineEventAndWait(state);
  }
}
export class FeatureCountView extends FeatureValueView {
  setCount(value: number) {
    this.valueText.text = String(value);
  }

  getWinAction() {
    return this.root.postStateMachineEventAndWait('win');
  }
}

export class FeatureUpdateActionBuilder {
  getUpdateAction(view: FeatureAmountView, state: string, callback?: () => unknown) {
    return new ParallelInterval([
      view.getActionByState(state),
      callback ? new FuncIntervalAction(callback) : new EmptyIntervalAction(),
    ]);
  }
}

const emptyValue = -(2 ** 31);

export class CellValue {
  cellValue = emptyValue;

  isEmpty() {
    return this.cellValue === emptyValue;
  }

  setToEmpty() {
    this.cellValue = emptyValue;
  }
}
