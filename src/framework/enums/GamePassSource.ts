import { enumTools } from '#core/records/enumTools';

/** Where a pass is offered. */
export enum GamePassSource {
  Unknown,
  Milestone,
}
export const GamePassSourceTools = enumTools('GamePassSource', GamePassSource);
