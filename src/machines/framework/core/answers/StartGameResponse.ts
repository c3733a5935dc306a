import { enumTools } from '#core/records/enumTools';
import { enumOf, int, list } from '#core/records/fields';
import type { UserStatus } from '#framework/api/account/userInfo';
import type { RowIcons } from './iconMatrices';
import type { FeatureMessage, SpinResponse } from './SpinResponse';

export enum GameFeatureType {
  Undefined = 0,
  Bet = 1,
  BetMultiplier = 2,
}
export const GameFeatureTypeTools = enumTools('GameFeatureType', GameFeatureType);

/** Features of the type `Bet` are the bets that the machine offers. */
export class GameFeatureModel {
  id = int();
  levelId = int();
  value = 0;
  type = enumOf(GameFeatureTypeTools, GameFeatureType.Undefined);
  /** The reels that a feature bet plays, on a machine where it chooses them. */
  reels = list(Number);
}

export class PaytableEntry {
  /** The id of the icon. */
  id = int();
  prizes = list(Number, []);
}

/** What the server tells of a machine that opens. On a player's first visit there are no last spin and no reels. */
export class StartGameResponse {
  machineId: number | undefined;
  lastBetId: number | undefined;
  initialReels: RowIcons | undefined;
  spinedReels: RowIcons | undefined;
  spinResponse: SpinResponse | undefined;
  paytable: PaytableEntry[] | undefined;
  currentFreeSpins = 0;
  /** The player left the machine in a bonus game. */
  hasBonus = false;
  bonusNumber = 0;
  collapsing = false;
  proceedEvaluation = false;
  linesCount = 0;
  gameFeatures: GameFeatureModel[] = [];
  features: FeatureMessage[] = [];
  userStatusModel: UserStatus | undefined;

  get paytableByIcon(): ReadonlyMap<number, PaytableEntry> {
    return new Map(this.paytable?.map((entry) => [entry.id, entry]));
  }
}
