import type { GameSubType } from '#framework/api/lobby/GameSubType';

/** Where the player goes after the sign-in. */
export abstract class StageTarget {}
export class LobbyTarget extends StageTarget {}
export class SecretStoreTarget extends StageTarget {}
export class FeatureTarget extends StageTarget {}

/** Any target that needs a machine to be unlocked. */
export abstract class GameTarget extends StageTarget {
  constructor(readonly game: GameSubType) {
    super();
  }
}
export class SlotTarget extends GameTarget {}
