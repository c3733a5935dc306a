import type { ContainerBuilder } from '#core/di/ContainerBuilder';
import { PickBonusGame } from '../../bonus/minigame/games/pick/PickBonusGame';
import { ProgressiveBonusComponent, registerMiniGames } from '../../bonus/minigame/ProgressiveBonusComponent';
import { ProgressiveBonus } from '../../bonus/minigame/startParams';
import * as kit from '../../kit';
import { Slot111FreeSpinsPotsComponent } from './Slot111FreeSpinsPotsComponent';
import { Slot111Config, Slot111ProgressiveComponent } from './Slot111ProgressiveComponent';
import { hasRandomMultiplier, Slot111RandomMultiplierComponent } from './Slot111RandomMultiplierComponent';

export class Slot111IconEnumerator extends kit.DefaultIconEnumerator {}

export class Slot111SlotParams extends kit.StandardSlotParams {
  override footerType = kit.FooterType.BigButtons;
  override wildEnumerator = new kit.FullReelWildEnumerator(3);
  override isCustomFreeSpinsCounter = true;

  override createIconEnumerator() {
    return new Slot111IconEnumerator(this.reelCount, this.lineCount);
  }
}

/** Tells the win before its multiplier, and nothing in free spins, where the pots count the total. */
export class Slot111WinMessageComponent extends kit.WinMessageComponent {
  protected override sendWinMessage(response: kit.SpinResponse, previous?: kit.SpinResponse) {
    const { winAmount, randomEventMultiplier, freeSpinsAmount } = response;
    if (hasRandomMultiplier(response)) {
      this.machineEnvironment.eventAggregator.sendMessage(
        new kit.SlotEventsWin(winAmount / randomEventMultiplier, freeSpinsAmount),
      );
    } else if (!previous?.freeSpins.count) {
      super.sendWinMessage(response, previous);
    }
  }
}

export class Slot111BonusStartParamsProvider extends ProgressiveBonusComponent {
  override getStartParams(response: kit.SpinResponse, index = -1) {
    const params = super.getStartParams(response, index);
    params.progressiveBonus = new ProgressiveBonus(this.machineEnvironment.gameSubType.gameSubTypeId, 1);
    params.startRound = 0;
    return params;
  }
}

export class Slot111Module extends kit.StandardSlotModule {
  protected override readonly slotParams = Slot111SlotParams;

  protected override registerConfiguration(builder: ContainerBuilder) {
    this.section(builder, Slot111Config);
    builder.registerType(Slot111WinMessageComponent).as(kit.WinMessageComponent);
  }

  protected override registerBonus(builder: ContainerBuilder) {
    registerMiniGames(builder, PickBonusGame);
    builder.registerType(Slot111BonusStartParamsProvider).as(kit.ISlotComponent);
  }
}

export class Slot111Bootstrapper extends kit.StandardSlotBootstrapper {
  override addComponentsInternal() {
    super.addComponentsInternal();
    this.bootstrapper
      .addComponents(
        Slot111ProgressiveComponent,
        Slot111FreeSpinsPotsComponent,
        Slot111RandomMultiplierComponent,
        kit.IconsDrawOrderComponent,
      )
      .moveBefore(kit.FreeSpinsFooterController, kit.FooterEventsComponent)
      .moveAfter(kit.WildActivatorComponent, kit.AspectRatioScaleComponent)
      .insertBefore(kit.SoundButtonComponent, kit.InGameBonusComponent);
  }
}

export const machine: kit.Machine = { module: Slot111Module, bootstrapper: Slot111Bootstrapper };
