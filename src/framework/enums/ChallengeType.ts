import { enumTools } from '#core/records/enumTools';

/** Missions and boards. */
export enum ChallengeType {
  None,
  Infinity,
  Custom,
}
export const ChallengeTypeTools = enumTools('ChallengeType', ChallengeType, {
  None: 'NONE',
  Infinity: 'INFINITY',
  Custom: 'CUSTOM',
});
