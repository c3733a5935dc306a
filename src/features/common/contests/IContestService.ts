import { service } from '#core/di/service';

export interface IContestService {
  /** The token with which a player who was met in a contest can be asked to become a friend. */
  getContactTokenAsync(userId: number): Promise<string | undefined>;
}
export const IContestService = service<IContestService>('IContestService');
