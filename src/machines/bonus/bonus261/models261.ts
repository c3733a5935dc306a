import { int, json, list, record } from '#core/records/fields';
import { BonusLevelResponse } from '../../framework/net/api/bonusRecords';

export class Bonus261Config {
  readonly acceptOfferChoiceId = 100;
  readonly rejectOfferChoiceId = 101;
}

export class Bonus261InfoModel {
  seed = int();
  picksLeft = int();
  gameRound = int();
  multipliers = list(json.any, []);
  totalWin = 0;
  /** The current offer, the picks of the next round, and the multiplier of the total win. */
  simpleValues = list(Number, []);
}
export class Bonus261ItemModel {
  index = int();
  multiplierId = int();
  isActive = false;
  isSelected = false;
  states = list(String, []);
  order = int();
}
export class Bonus261MultiplierModel {
  isActive = false;
  multiplierId = int();
  multiplierValue = 0;
}
export class Bonus261Response extends BonusLevelResponse {
  info = record(Bonus261InfoModel);
  items = list(Bonus261ItemModel, []);
  multipliers = list(Bonus261MultiplierModel, []);
}

export class Bonus261MultipliersModel {
  constructor(readonly allMultipliers: readonly Bonus261MultiplierModel[]) {}

  get enabled() {
    return this.allMultipliers.filter(({ isActive }) => isActive);
  }

  get disabled() {
    return this.allMultipliers.filter(({ isActive }) => !isActive);
  }

  get intValues() {
    return this.allMultipliers.map(({ multiplierValue }) => Math.trunc(multiplierValue));
  }

  getMultiplier(id: number) {
    return this.allMultipliers.find(({ multiplierId }) => multiplierId === id);
  }
}
export class Bonus261ItemsModel {
  constructor(readonly allItems: readonly Bonus261ItemModel[]) {}

  get activeItems() {
    return this.allItems.filter(({ isActive, isSelected }) => isActive && !isSelected);
  }

  get selectedItems() {
    return this.allItems.filter(({ isSelected }) => isSelected);
  }

  /** They stand in the order of their exclusion. */
  get excludedItems() {
    return this.allItems.filter(({ isActive }) => !isActive).sort((one, other) => one.order - other.order);
  }
}
export class Bonus261StartModel {
  constructor(
    readonly info: Bonus261InfoModel,
    readonly multipliersModel: Bonus261MultipliersModel,
    readonly itemsModel: Bonus261ItemsModel,
  ) {}

  get isOffer() {
    return this.info.picksLeft === 0;
  }
}
export class Bonus261PlayModel {
  constructor(
    readonly isGameOver: boolean,
    readonly info: Bonus261InfoModel,
    readonly selectedItemsModel: Bonus261ItemsModel,
    readonly multipliersModel: Bonus261MultipliersModel,
  ) {}

  get isOffer() {
    return this.info.picksLeft === 0 && !this.isGameOver;
  }
}
export interface Bonus261ExcludedItemModel {
  readonly itemIndex: number;
  readonly multiplierValue: number;
}
