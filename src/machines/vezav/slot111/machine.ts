import { type ContainerBuilder } from '#core/di/ContainerBuilder';
import { PickBonusGame } from '../../bonus/minigame/games/pick/PickBonusGame';
import { ProgressiveBonusComponent, registerMiniGames } from '../../bonus/minigame/ProgressiveBonusComponent';
import { ProgressiveBonus } from '../../bonus/minigame/startParams';
import { InGameBonusComponent } from '../../framework/components/bonus/InGameBonusComponent';
import { type SpinResponse } from '../../framework/core/answers/SpinResponse';
import { ISlotComponent } from '../../framework/core/components/ISlotComponent';
import { FooterType, StandardSlotParams } from '../../framework/core/config/StandardSlotParams';
import type { Machine } from '../../framework/core/game/Machine';
import { SlotEventsWin } from '../../framework/core/messages/slotMessages';
import { IconsDrawOrderComponent } from '../../framework/reels/components/IconsDrawOrderComponent';
import { DefaultIconEnumerator } from '../../framework/reels/enumerators/DefaultIconEnumerator';
import { FooterEventsComponent } from '../../framework/screen/footer/FooterEventsComponent';
import { FreeSpinsFooterController } from '../../framework/screen/footer/FreeSpinsFooterController';
import { AspectRatioScaleComponent } from '../../framework/screen/scene/AspectRatioScaleComponent';
import { SoundButtonComponent } from '../../framework/wins/sounds/startSounds';
import { WinMessageComponent } from '../../framework/wins/spins/WinMessageComponent';
import { WildActivatorComponent } from '../../framework/wins/wilds/WildActivatorComponent';
import { FullReelWildEnumerator } from '../../framework/wins/wilds/wildEnumerators';
import { StandardSlotBootstrapper } from '../common/assembly/StandardSlotBootstrapper';
import { StandardSlotModule } from '../common/assembly/StandardSlotModule';
import { Slot111FreeSpinsPotsComponent } from './Slot111FreeSpinsPotsComponent';
import { Slot111Config, Slot111ProgressiveComponent } from './Slot111ProgressiveComponent';
import { hasRandomMultiplier, Slot111RandomMultiplierComponent } from './Slot111RandomMultiplierComponent';

export class Slot111IconEnumerator extends DefaultIconEnumerator {}

export class Slot111SlotParams extends StandardSlotParams {
  override footerType = FooterType.BigButtons;
  override wildEnumerator = new FullReelWildEnumerator(3);
  override useGlobalProviderFactory = true;
  override isCustomFreeSpinsCounter = true;

  override createIconEnumerator() {
    return new Slot111IconEnumerator(this.reelCount, this.lineCount);
  }
}

/** Tells the win before its multiplier, and nothing in free spins, where the pots count the total. */
export class Slot111WinMessageComponent extends WinMessageComponent {
  protected override sendWinMessage(response: SpinResponse, previous?: SpinResponse) {
    const { winAmount, randomEventMultiplier, freeSpinsAmount } = response;
    if (hasRandomMultiplier(response))
      this.machineEnvironment.eventAggregator.sendMessage(
        new SlotEventsWin(winAmount / randomEventMultiplier, freeSpinsAmount),
      );
    else if (!previous?.freeSpins.count) super.sendWinMessage(response, previous);
  }
}

export class Slot111BonusStartParamsProvider extends ProgressiveBonusComponent {
  override getStartParams(response: SpinResponse, index = -1) {
    const params = super.getStartParams(response, index);
    params.progressiveBonus = new ProgressiveBonus(this.machineEnvironment.gameSubType.gameSubTypeId, 1);
    params.startRound = 0;
    return params;
  }
}

export class Slot111Module extends StandardSlotModule {
  protected override readonly slotParams = Slot111SlotParams;

  protected override registerConfiguration(builder: ContainerBuilder) {
    this.section(builder, Slot111Config);
    builder.registerType(Slot111WinMessageComponent).as(WinMessageComponent);
  }

  protected override registerBonus(builder: ContainerBuilder) {
    registerMiniGames(builder, PickBonusGame);
    builder.registerType(Slot111BonusStartParamsProvider).as(ISlotComponent);
  }
}

export class Slot111Bootstrapper extends StandardSlotBootstrapper {
  override addComponentsInternal() {
    super.addComponentsInternal();
    this.bootstrapper
      .addComponents(
        Slot111ProgressiveComponent,
        Slot111FreeSpinsPotsComponent,
        Slot111RandomMultiplierComponent,
        IconsDrawOrderComponent,
      )
      .moveBefore(FreeSpinsFooterController, FooterEventsComponent)
      .moveAfter(WildActivatorComponent, AspectRatioScaleComponent)
      .insertBefore(SoundButtonComponent, InGameBonusComponent);
  }
}

export const machine: Machine = { module: Slot111Module, bootstrapper: Slot111Bootstrapper };
