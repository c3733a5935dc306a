import { service } from '#core/di/service';
import type { PaytableEntry, StartGameResponse } from '../../core/answers/StartGameResponse';

/** The pay tables of a machine whose prizes depend on the denomination of the bet. */
export interface IDenominationHelper {
  readonly undefinedDenomination: number;
  getLastDenomination(response: StartGameResponse): number;
  getDenominationPaytables(response: StartGameResponse): ReadonlyMap<number, readonly PaytableEntry[]>;
}
export const IDenominationHelper = service<IDenominationHelper>('IDenominationHelper');

/** It serves machines without denominations. */
export class DefaultDenominationPaytables implements IDenominationHelper {
  readonly undefinedDenomination = -1;
  private readonly noPaytables = new Map<number, readonly PaytableEntry[]>();

  getLastDenomination(_response: StartGameResponse) {
    return this.undefinedDenomination;
  }

  getDenominationPaytables() {
    return this.noPaytables;
  }
}
