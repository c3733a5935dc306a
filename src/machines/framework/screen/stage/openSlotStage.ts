import type { ISlotStage } from '#app/stages/stageOpeners';
import type { IDynamicConfig } from '#core/config/IDynamicConfig';
import { hasMachine } from '../../../vezav/machines';
import { MissingMachineStage } from './MissingMachineStage';
import { SlotStage } from './SlotStage';

// The script of this file holds all that machines share, so that a machine loads only one more: its own.
export const sharedCode = import.meta.glob(
  [
    '../../**/*.ts',
    '../../../bonus/**/*.ts',
    '../../../vezav/common/**/*.ts',
    '!**/*.{test,standin,scratch}.ts',
    '!**/testing.ts',
    // Few machines have mini-games, and those bring the engine along.
    '!**/minigame/**',
  ],
  { eager: true },
);

export const openSlotStage =
  (config: IDynamicConfig): ISlotStage =>
  async (stages, { gameInfo }) =>
    hasMachine(gameInfo.gameSubTypeId, config) ? stages.getStage(SlotStage) : stages.getStage(MissingMachineStage);
