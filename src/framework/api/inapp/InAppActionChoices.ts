import { enumTools } from '#core/records/enumTools';
import { enumOf, int, list, map } from '#core/records/fields';
import { SkuUnit } from '../rewards/SkuUnit';

export enum InAppActionType {
  CONVERTER_DEFAULT_ZERO = 0,
  View = 1,
  Click = 2,
}
export const InAppActionTypeTools = enumTools('InAppActionType', InAppActionType);

export class UserMessageBonusDto {
  id = 0;
  skuUnits = list(SkuUnit);
}

export class UserMessageBonusInfo {
  constructor(
    public id: number,
    public skuUnits: SkuUnit[] | undefined,
  ) {}
}

/** The bonuses that viewing or clicking a message brings, by the number of the choice. */
export class InAppActionDto {
  action = enumOf(InAppActionTypeTools, InAppActionType.CONVERTER_DEFAULT_ZERO);
  bonuses = map(int, UserMessageBonusDto, new Map());
}

export class InAppActionChoices {
  readonly choices = new Map<number, UserMessageBonusInfo>();

  constructor(
    readonly action: InAppActionType,
    bonuses: ReadonlyMap<number, UserMessageBonusDto>,
  ) {
    for (const [key, { id, skuUnits }] of bonuses) this.choices.set(key, new UserMessageBonusInfo(id, skuUnits));
  }
}
