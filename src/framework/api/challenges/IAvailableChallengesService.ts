import { service } from '#core/di/service';
import type { ChallengesList } from './Challenge';
import type { ChallengesGroup } from './ChallengesGroup';

/** One source of challenges; `inject.all` gives them all. Each call asks the server anew. */
export interface IAvailableChallengesService {
  getAllAvailableChallengesAsync(): Promise<ChallengesList>;
  getAvailableChallengeAsync(group: ChallengesGroup): Promise<ChallengesList>;
}
export const IAvailableChallengesService = service<IAvailableChallengesService>('IAvailableChallengesService');
