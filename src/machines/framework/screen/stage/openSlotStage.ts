import type { ISlotStage } from '#app/stages/stageOpeners';
import type { IDynamicConfig } from '#core/config/IDynamicConfig';
import { hasMachine } from '../../../vezav/machines';
import { MissingMachineStage } from './MissingMachineStage';
import { SlotStage } from './SlotStage';

// The script of this file holds the whole kit, so that a machine need not load its pieces one by one.
// Bonus games are left out: they come with the few machines that name them.
export const sharedCode = import.meta.glob(['../../**/*.ts', '!**/*.{test,standin,scratch}.ts', '!**/testing.ts'], {
  eager: true,
});

export const openSlotStage =
  (config: IDynamicConfig): ISlotStage =>
  async (stages, { gameInfo }) =>
    hasMachine(gameInfo.gameSubTypeId, config) ? stages.getStage(SlotStage) : stages.getStage(MissingMachineStage);
