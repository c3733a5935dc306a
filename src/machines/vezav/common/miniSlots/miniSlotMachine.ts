import type { ContainerBuilder } from '#core/di/ContainerBuilder';
import { inject } from '#core/di/inject';
import type { Class } from '#core/di/service';
import { JackpotPanelModule } from '../../../framework/components/jackpots/JackpotPanelModule';
import { JackpotWinComponent } from '../../../framework/components/jackpots/panelComponents';
import { registerLandingIcons } from '../../../framework/components/landing/landingIcons';
import { IMultiEngineSlotParams } from '../../../framework/core/config/IMultiEngineSlotParams';
import { ISlotParams } from '../../../framework/core/config/ISlotParams';
import { StandardSlotParams } from '../../../framework/core/config/StandardSlotParams';
import { DefaultReelEngineSelector } from '../../../framework/reels/components/engineComponents';
import { RandomIconsComponent } from '../../../framework/reels/components/RandomIconsComponent';
import {
  MultiEngineReelEngineComponent,
  ReelEngineComponentBase,
} from '../../../framework/reels/components/ReelEngineComponentBase';
import type { WinLinesBlinkAnimation } from '../../../framework/wins/presentation/featureLineAnimations';
import { RandomWinSoundComponent } from '../../../framework/wins/sounds/winSounds';
import { RegularSpinComponent } from '../../../framework/wins/spins/RegularSpinComponent';
import { SlotComponentsExtensions } from '../assembly/SlotComponentsExtensions';
import { StandardSlotBootstrapper } from '../assembly/StandardSlotBootstrapper';
import { StandardSlotModule } from '../assembly/StandardSlotModule';
import { MiniSlotComponent } from './MiniSlotComponent';
import { MiniSlotJackpotPanelComponent } from './MiniSlotJackpotPanelComponent';
import { miniSlotCount, MiniSlotsConfig } from './miniSlotRecords';

/** The lower bound is drawn too, and the upper one is not. */
export interface IconBounds {
  readonly item1: number;
  readonly item2: number;
}

/** Draws the icons that spin past from the bounds of their engine. */
export class BoundedRandomIconsComponent extends RandomIconsComponent {
  constructor(private readonly bounds: readonly IconBounds[]) {
    super();
  }

  protected override getIconsRandomFunc(engineIndex: number) {
    return () => {
      const { item1, item2 } = this.bounds[engineIndex]!;
      return this.random.nextInRange(item1, item2);
    };
  }
}

class MiniSlotParams extends StandardSlotParams {
  override reelCount = 3;
}

/** Shows the win lines of a regular spin by the machine's own animation. */
export class MiniSlotRegularSpinComponent extends RegularSpinComponent {
  constructor(protected override readonly linesAnimationType: typeof WinLinesBlinkAnimation) {
    super();
  }
}

/** A main slot whose icons open mini slots, each with a reel engine of its own, and a panel of jackpots. */
export abstract class MiniSlotsModule extends StandardSlotModule {
  protected abstract readonly randomIcons: Class<RandomIconsComponent, []>;
  protected abstract readonly miniSlotComponent: Class<MiniSlotComponent, []>;
  protected abstract readonly winLinesAnimation: typeof WinLinesBlinkAnimation;

  protected override registerConfiguration(builder: ContainerBuilder) {
    this.section(builder, MiniSlotsConfig);
    builder.register(IMultiEngineSlotParams, () => ({
      params: [inject(ISlotParams), ...Array.from({ length: miniSlotCount }, () => new MiniSlotParams())],
      // The icons of the mini slots are not among those of an answer's reels.
      reelMappings: [0, 5, 5, 5, 5].map((reel) => ({ reel, line: 0 })),
    }));
    builder.registerType(MultiEngineReelEngineComponent).as(ReelEngineComponentBase);
    builder.registerType(this.randomIcons).as(RandomIconsComponent);
  }

  protected override registerJackpots(builder: ContainerBuilder) {
    builder.registerModule(new JackpotPanelModule());
    builder.registerType(this.miniSlotComponent).as(MiniSlotComponent);
  }

  protected override registerAnimationComponents(builder: ContainerBuilder) {
    builder.registerType(MiniSlotRegularSpinComponent, this.winLinesAnimation).as(RegularSpinComponent);
  }

  protected override registerLandingAnimation(builder: ContainerBuilder) {
    registerLandingIcons(builder, { Scatter: [1] });
  }
}

export class MiniSlotsBootstrapper extends StandardSlotBootstrapper {
  override addComponentsInternal() {
    super.addComponentsInternal();
    SlotComponentsExtensions.applyCommonStart(this.withCommonEdits())
      .addComponent(DefaultReelEngineSelector, [0])
      .addComponents(JackpotWinComponent, MiniSlotJackpotPanelComponent, MiniSlotComponent, RandomWinSoundComponent);
  }
}
