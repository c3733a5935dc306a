import { service } from '#core/di/service';

/** Knows the average of the player's bets, by which super free spins pay: on one line, or on all of them. */
export interface IAverageBetDataProvider {
  getAverageBet(): number;
}
export const IAverageBetDataProvider = service<IAverageBetDataProvider>('IAverageBetDataProvider');
