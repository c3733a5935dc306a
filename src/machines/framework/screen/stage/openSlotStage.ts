import type { ISlotStage } from '#app/stages/stageOpeners';
import { hasMachine } from '../../../vezav/machines';
import { MissingMachineStage } from './MissingMachineStage';
import { SlotStage } from './SlotStage';

export const openSlotStage: ISlotStage = async (stages, { gameInfo }) =>
  hasMachine(gameInfo.gameSubTypeId) ? stages.getStage(SlotStage) : stages.getStage(MissingMachineStage);
