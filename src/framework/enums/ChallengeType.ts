import { enumTools } from '#core/records/enumTools';

/** Missions and boards. */
export enum ChallengeType {
  None = 0,
  Infinity = 1,
  Custom = 2,
}
export const ChallengeTypeTools = enumTools('ChallengeType', ChallengeType, {
  None: 'NONE',
  Infinity: 'INFINITY',
  Custom: 'CUSTOM',
});
