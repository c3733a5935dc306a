import { enumTools } from '#core/records/enumTools';
import type { StarStoreStateResponse } from '#framework/api/album/starRecords';

export enum BalanceUpdateEventType {
  Undefined,
}
export const BalanceUpdateEventTypeTools = enumTools('BalanceUpdateEventType', BalanceUpdateEventType);

/** The player's stars have changed. */
export class StarsBalanceUpdateMessage {
  readonly eventType: BalanceUpdateEventType;

  constructor(
    readonly starsBalanceInfo: StarStoreStateResponse,
    eventType: string,
  ) {
    this.eventType = BalanceUpdateEventTypeTools.fromText(eventType, BalanceUpdateEventType.Undefined);
  }
}
