import { enumTools } from '#core/records/enumTools';

export enum ChallengesGroup {
  Undefined = 0,
  Custom = 1,
  XmasInfinity = 2,
}
export const ChallengesGroupTools = enumTools('ChallengesGroup', ChallengesGroup);
