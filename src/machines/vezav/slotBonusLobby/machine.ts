import type { ContainerBuilder } from '#core/di/ContainerBuilder';
import { inject } from '#core/di/inject';
import { IGameSession } from '#framework/services/session/IGameSession';
import { ArenaTablesBonusGame } from '../../bonus/minigame/games/levels/ArenaTablesBonusGame';
import { ProgressiveBonusComponent, registerMiniGames } from '../../bonus/minigame/ProgressiveBonusComponent';
import { BonusLobbyMinigameStartParams } from '../../bonus/minigame/startParams';
import * as kit from '../../kit';

export class BonusLobbySlotParams extends kit.StandardSlotParams {
  override bonusIcons = [new kit.IconDescr(10)];
}

/** On this machine only the free spins have a sound of their own. */
export class StateSoundSwitcher extends kit.FreeSpinSoundSwitcher {}

/** Lets the player go on at the table of the arena that was left unfinished. */
export class BonusLobbyStartParamsProvider extends ProgressiveBonusComponent {
  private readonly session = inject(IGameSession);

  override getStartParams(response: kit.SpinResponse, index = -1) {
    const params = Object.assign(new BonusLobbyMinigameStartParams(), super.getStartParams(response, index));
    params.userLevel = this.session.userLevel.level;
    // The answer counts the tables from 1, and has 0 until one is chosen.
    params.restoreSubGameId = response.bonusChoosenRoom - 1;
    return params;
  }
}

export class BonusLobbyMachineModule extends kit.StandardSlotModule {
  protected override readonly slotParams = BonusLobbySlotParams;

  protected override registerBonus(builder: ContainerBuilder) {
    registerMiniGames(builder, ArenaTablesBonusGame);
    builder.registerType(BonusLobbyStartParamsProvider).as(kit.ISlotComponent);
  }

  protected override registerWorkers(builder: ContainerBuilder) {
    builder.registerModule(new kit.FreeSpinsModule());
  }
}

export class BonusLobbyMachineBootstrapper extends kit.StandardSlotBootstrapper {
  override addComponentsInternal() {
    super.addComponentsInternal();
    this.bootstrapper.removeComponent(kit.FreeSpinsStartPopupComponent).addComponent(StateSoundSwitcher);
  }
}

export const machine: kit.Machine = { module: BonusLobbyMachineModule, bootstrapper: BonusLobbyMachineBootstrapper };
