import { type ContainerBuilder } from '#core/di/ContainerBuilder';
import { inject } from '#core/di/inject';
import { IGameSession } from '#framework/services/session/IGameSession';
import { ArenaTablesBonusGame } from '../../bonus/minigame/games/levels/ArenaTablesBonusGame';
import { ProgressiveBonusComponent, registerMiniGames } from '../../bonus/minigame/ProgressiveBonusComponent';
import { BonusLobbyMinigameStartParams } from '../../bonus/minigame/startParams';
import { FreeSpinsModule } from '../../framework/components/freeSpins/freeSpinsModules';
import { FreeSpinsStartPopupComponent } from '../../framework/components/popups/FreeSpinsStartPopupComponent';
import type { SpinResponse } from '../../framework/core/answers/SpinResponse';
import { ISlotComponent } from '../../framework/core/components/ISlotComponent';
import { IconDescr, StandardSlotParams } from '../../framework/core/config/StandardSlotParams';
import type { Machine } from '../../framework/core/game/Machine';
import { FreeSpinSoundSwitcher } from '../../framework/wins/sounds/soundSwitchers';
import { StandardSlotBootstrapper } from '../common/assembly/StandardSlotBootstrapper';
import { StandardSlotModule } from '../common/assembly/StandardSlotModule';

export class BonusLobbySlotParams extends StandardSlotParams {
  override bonusIcons = [new IconDescr(10)];
}

/** On this machine only the free spins have a sound of their own. */
export class StateSoundSwitcher extends FreeSpinSoundSwitcher {}

/** Lets the player go on at the table of the arena that was left unfinished. */
export class BonusLobbyStartParamsProvider extends ProgressiveBonusComponent {
  private readonly session = inject(IGameSession);

  override getStartParams(response: SpinResponse, index = -1) {
    const params = Object.assign(new BonusLobbyMinigameStartParams(), super.getStartParams(response, index));
    params.userLevel = this.session.userLevel.level;
    // The answer counts the tables from 1, and has 0 until one is chosen.
    params.restoreSubGameId = response.bonusChoosenRoom - 1;
    return params;
  }
}

export class BonusLobbyMachineModule extends StandardSlotModule {
  protected override readonly slotParams = BonusLobbySlotParams;

  protected override registerBonus(builder: ContainerBuilder) {
    registerMiniGames(builder, ArenaTablesBonusGame);
    builder.registerType(BonusLobbyStartParamsProvider).as(ISlotComponent);
  }
  protected override registerWorkers(builder: ContainerBuilder) {
    builder.registerModule(new FreeSpinsModule());
  }
}

export class BonusLobbyMachineBootstrapper extends StandardSlotBootstrapper {
  override addComponentsInternal() {
    super.addComponentsInternal();
    this.bootstrapper.removeComponent(FreeSpinsStartPopupComponent).addComponent(StateSoundSwitcher);
  }
}

export const machine: Machine = { module: BonusLobbyMachineModule, bootstrapper: BonusLobbyMachineBootstrapper };
