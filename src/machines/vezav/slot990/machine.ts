import type { ContainerBuilder } from '#core/di/ContainerBuilder';
import { PickBonusGame } from '../../bonus/minigame/games/pick/PickBonusGame';
import { ProgressiveBonusComponent, registerMiniGames } from '../../bonus/minigame/ProgressiveBonusComponent';
import { InGameBonusComponent } from '../../framework/components/bonus/InGameBonusComponent';
import type { Machine } from '../../framework/core/game/Machine';
import { StandardSlotBootstrapper } from '../common/assembly/StandardSlotBootstrapper';
import { StandardSlotModule } from '../common/assembly/StandardSlotModule';

/** They stand in the order of the stand-in's games. */
export const slot990Games = [PickBonusGame];

export class Slot990Module extends StandardSlotModule {
  protected override registerBonus(builder: ContainerBuilder) {
    registerMiniGames(builder, ...slot990Games);
  }
}

export class Slot990Bootstrapper extends StandardSlotBootstrapper {
  override addComponentsInternal() {
    super.addComponentsInternal();
    this.withCommonEdits().replaceComponent(InGameBonusComponent, ProgressiveBonusComponent);
  }
}

/** The second demo machine, whose bonus is each of the mini-games in turn. */
export const machine: Machine = { module: Slot990Module, bootstrapper: Slot990Bootstrapper };
