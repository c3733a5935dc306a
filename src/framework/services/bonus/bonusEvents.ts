import { enumTools } from '#core/records/enumTools';
import type { UserBonus } from '../../api/bonus/timeBonusRecords';

export class UserBonusesLoadedEvent {
  constructor(readonly response: readonly UserBonus[]) {}
}

export enum WelcomeBonusCollectSource {
  None,
  Manual,
}
export const WelcomeBonusCollectSourceTools = enumTools('WelcomeBonusCollectSource', WelcomeBonusCollectSource);

/** A welcome bonus waits to be collected. */
export class WelcomeBonusCreatedEvent {
  constructor(
    readonly bonusId = 0,
    readonly source = WelcomeBonusCollectSource.None,
    readonly createTs = 0,
  ) {}
}
