import { service } from '#core/di/service';
import type { CommunalJackpotBonusDto } from '../api/maasRecords';

/** The shares of communal jackpots that a spin has won. */
export class CommunalJackpotBonusModel {
  constructor(readonly bonuses: CommunalJackpotBonusDto[] = []) {}

  isExist(): boolean {
    return this.bonuses.length > 0;
  }
}

export interface ISocialJackpotBonusProvider {
  readonly isSocialJackpotBonusExist: boolean;
  getSocialJackpotBonusModel(): CommunalJackpotBonusModel | undefined;
}
export const ISocialJackpotBonusProvider = service<ISocialJackpotBonusProvider>('ISocialJackpotBonusProvider');
