import type { ContainerBuilder } from '#core/di/ContainerBuilder';
import { ArenaTablesBonusGame } from '../../bonus/minigame/games/levels/ArenaTablesBonusGame';
import {
  MiniGame237Round0,
  MiniGame237Round1,
  MiniGame237Round2,
} from '../../bonus/minigame/games/levels/miniGame237Rounds';
import { Slot150JackpotLadderBonusGame } from '../../bonus/minigame/games/levels/Slot150JackpotLadderBonusGame';
import { GoblinsRevealBonusGame } from '../../bonus/minigame/games/pick/GoblinsRevealBonusGame';
import {
  AnimalSetPickBonusGame,
  CharacterPickBonusGame,
  HeartSetPickBonusGame,
} from '../../bonus/minigame/games/pick/matchingGames';
import { MiniGame1901 } from '../../bonus/minigame/games/pick/MiniGame1901';
import { PickBonusGame } from '../../bonus/minigame/games/pick/PickBonusGame';
import { RapidFirePickBonusGame } from '../../bonus/minigame/games/pick/RapidFirePickBonusGame';
import { TwoRoundBoardPickBonusGame } from '../../bonus/minigame/games/pick/TwoRoundBoardPickBonusGame';
import { ChestTreasureBonusGame } from '../../bonus/minigame/games/rounds/ChestTreasureBonusGame';
import { CrystalGoalBonusGame, CrystalGoalBonusGameV2 } from '../../bonus/minigame/games/rounds/crystalGoalGames';
import { MiniGame166BonusGame } from '../../bonus/minigame/games/wheels/MiniGame166BonusGame';
import {
  JackpotPanelWheelBonusGame,
  Slot171WheelBonusGame,
  SpinsWheelBonusGame,
  WheelPickBonusGame,
} from '../../bonus/minigame/games/wheels/wheelGames';
import { ProgressiveBonusComponent, registerMiniGames } from '../../bonus/minigame/ProgressiveBonusComponent';
import * as kit from '../../kit';

/** They stand in the order of the stand-in's games. `MiniGame1901` takes its level from its places, 18 and 19. */
export const slot990Games = [
  PickBonusGame,
  RapidFirePickBonusGame,
  AnimalSetPickBonusGame,
  HeartSetPickBonusGame,
  GoblinsRevealBonusGame,
  TwoRoundBoardPickBonusGame,
  CharacterPickBonusGame,
  ChestTreasureBonusGame,
  CrystalGoalBonusGame,
  CrystalGoalBonusGameV2,
  Slot150JackpotLadderBonusGame,
  MiniGame237Round0,
  MiniGame237Round1,
  MiniGame237Round2,
  ArenaTablesBonusGame,
  SpinsWheelBonusGame,
  WheelPickBonusGame,
  Slot171WheelBonusGame,
  MiniGame1901,
  MiniGame1901,
  JackpotPanelWheelBonusGame,
  MiniGame166BonusGame,
];

export class Slot990SlotParams extends kit.StandardSlotParams {
  override showFooterInMiniGame = true;
}

export class Slot990Module extends kit.StandardSlotModule {
  protected override readonly slotParams = Slot990SlotParams;

  protected override registerBonus(builder: ContainerBuilder) {
    registerMiniGames(builder, ...slot990Games);
  }
}

export class Slot990Bootstrapper extends kit.StandardSlotBootstrapper {
  override addComponentsInternal() {
    super.addComponentsInternal();
    this.withCommonEdits().replaceComponent(kit.InGameBonusComponent, ProgressiveBonusComponent);
  }
}

/** The second demo machine, whose bonus is each of the mini-games in turn. */
export const machine: kit.Machine = { module: Slot990Module, bootstrapper: Slot990Bootstrapper };
