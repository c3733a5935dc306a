import { enumTools } from '#core/records/enumTools';

/** State of a bar. */
export enum BoardGameProgressStatus {
  Unknown,
  Completed,
}
export const BoardGameProgressStatusTools = enumTools('BoardGameProgressStatus', BoardGameProgressStatus);
