import { enumTools } from '#core/records/enumTools';

/** What offers the player a booster. Each feature adds its own member. */
export enum BoosterTriggerType {
  None,
}
export const BoosterTriggerTypeTools = enumTools('BoosterTriggerType', BoosterTriggerType);
