import type { ISlotStage } from '#app/stages/stageOpeners';
import type { IDynamicConfig } from '#core/config/IDynamicConfig';
import { hasMachine } from '../../../vezav/machines';
import { MissingMachineStage } from './MissingMachineStage';
import { SlotStage } from './SlotStage';

export const openSlotStage =
  (config: IDynamicConfig): ISlotStage =>
  async (stages, { gameInfo }) =>
    hasMachine(gameInfo.gameSubTypeId, config) ? stages.getStage(SlotStage) : stages.getStage(MissingMachineStage);
