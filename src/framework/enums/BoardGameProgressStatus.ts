import { enumTools } from '#core/records/enumTools';

/** State of a bar. */
export enum BoardGameProgressStatus {
  Unknown = 0,
  Completed = 1,
}
export const BoardGameProgressStatusTools = enumTools('BoardGameProgressStatus', BoardGameProgressStatus);
