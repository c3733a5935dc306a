import { enumTools } from '#core/records/enumTools';

export enum ChallengesGroup {
  Undefined,
  Custom,
  XmasInfinity,
}
export const ChallengesGroupTools = enumTools('ChallengesGroup', ChallengesGroup);
