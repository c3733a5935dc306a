import type { ContainerBuilder } from '#core/di/ContainerBuilder';
import { bonus261 } from '../../bonus/bonus261/bonus261';
import { bonus277FreeSpins, bonus277Jackpot, bonus277Super, corbelotMaasBonuses } from '../../bonus/bonus277/bonus277';
import { bonus281, pickBonus326 } from '../../bonus/bonus281/bonus281';
import { bonus283 } from '../../bonus/bonus283/bonus283';
import { pickBonus310, wheelBonus310 } from '../../bonus/bonus310/bonus310';
import { wheelBonus326 } from '../../bonus/bonus326/bonus326';
import { registerExternalBonusGames } from '../../bonus/external/BonusGameController';
import { bonus290 } from '../../bonus/further/bonus290';
import { bonus311 } from '../../bonus/further/bonus311';
import { bonus333 } from '../../bonus/further/bonus333';
import { bonus343 } from '../../bonus/further/bonus343';
import * as kit from '../../kit';

/** They stand in the order of the stand-in's games. */
export const slot991Games = [
  bonus261,
  bonus281,
  pickBonus326,
  bonus283,
  wheelBonus326,
  wheelBonus310,
  pickBonus310,
  bonus277FreeSpins,
  bonus277Jackpot,
  bonus277Super,
  bonus290,
  bonus311,
  bonus333,
  bonus343,
  ...corbelotMaasBonuses,
];

export class Slot991Module extends kit.StandardSlotModule {
  protected override readonly slotParams = kit.StandardSlotParams;

  protected override registerBonus(builder: ContainerBuilder) {
    registerExternalBonusGames(builder, ...slot991Games);
  }
}

export class Slot991Bootstrapper extends kit.StandardSlotBootstrapper {
  override addComponentsInternal() {
    super.addComponentsInternal();
    this.withCommonEdits();
  }
}

/** A demo machine whose bonus is each of the external bonus games in turn. */
export const machine: kit.Machine = { module: Slot991Module, bootstrapper: Slot991Bootstrapper };
