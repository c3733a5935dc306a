import type { ContainerBuilder } from '#core/di/ContainerBuilder';
import * as kit from '../../kit';
import { slot137Icons as icons } from './icons';
import { slot137Jackpots } from './Slot137.scene';
import { Slot137JackpotComponent } from './Slot137JackpotComponent';
import { Slot137RespinsComponent } from './Slot137RespinsComponent';
import { Slot137SlotConfig } from './Slot137SlotConfig';
import { Slot137StickyIconsComponent } from './Slot137StickyIconsComponent';

const { REGULAR_ENGINE_INDEX, RESPIN_ENGINE_INDEXES } = kit.Slot137Constants;
const jackpotProgressiveIds = slot137Jackpots.map((_, id) => id + 1);
export const slot137StickyIcons = [...icons.coins, ...icons.jackpots];
export { Slot137RespinsComponent, Slot137StickyIconsComponent };

export class Slot137RegularSpinComponent extends kit.MultiEngineRegularSpinAnimationComponent {
  protected override readonly linesAnimationType = kit.Slot137WinLinesAnimationBuilder;
}

export class Slot137Module extends kit.StandardSlotModule {
  protected readonly respinsComponent: typeof Slot137RespinsComponent = Slot137RespinsComponent;
  protected readonly stickyIconsComponent: typeof Slot137StickyIconsComponent = Slot137StickyIconsComponent;

  protected override registerConfiguration(builder: ContainerBuilder) {
    this.section(builder, Slot137SlotConfig, kit.PooledJackpotsConfig);
    kit.registerSlot137Reels(builder, this.slotParams);
    builder.registerType(kit.ReSpinsWinMessageComponent).as(kit.WinMessageComponent);
  }

  protected override registerSticky(builder: ContainerBuilder) {
    builder
      .registerType(this.stickyIconsComponent, slot137StickyIcons, icons.frame, REGULAR_ENGINE_INDEX, [
        REGULAR_ENGINE_INDEX,
        ...RESPIN_ENGINE_INDEXES,
      ])
      .as(Slot137StickyIconsComponent)
      .as(kit.IStickyIconsProcessor);
  }

  protected override registerJackpots(builder: ContainerBuilder) {
    builder.registerModule(new kit.JackpotPanelModule(slot137Jackpots, jackpotProgressiveIds));
    builder.registerType(kit.PooledWonJackpotsProvider).as(kit.WonJackpotsProvider);
  }

  protected override registerAnimationComponents(builder: ContainerBuilder) {
    builder.registerType(Slot137RegularSpinComponent).as(kit.RegularSpinComponent);
  }

  protected override registerCashIcons(builder: ContainerBuilder) {
    kit.registerCashIconValues(builder, icons.coins);
  }

  protected override registerLandingAnimation(builder: ContainerBuilder) {
    kit.registerLandingIcons(builder, { Scatter: [1] });
  }

  protected override registerSlotSpecificModule(builder: ContainerBuilder) {
    builder.registerModule(new kit.ReSpinsComponentModule(this.respinsComponent));
  }
}

export class Slot137Bootstrapper extends kit.StandardSlotBootstrapper {
  override addComponentsInternal() {
    super.addComponentsInternal();
    kit.SlotComponentsExtensions.applyCommonStart(this.withCommonEdits())
      .addComponent(kit.DefaultReelEngineSelector, [REGULAR_ENGINE_INDEX])
      .addComponent(kit.StickyIconsComparerComponent, [slot137StickyIcons, [icons.frame]])
      .addComponents(
        kit.SwitcherInitComponent,
        kit.RespinCounterPanelComponent,
        kit.Slot137AnimReelEngine,
        Slot137StickyIconsComponent,
        kit.DefaultTooltipComponent,
        kit.JackpotWinComponent,
      )
      .addComponent(Slot137JackpotComponent, [jackpotProgressiveIds])
      .addComponent(kit.RandomWinSoundComponent);
  }
}

export const machine: kit.Machine = { module: Slot137Module, bootstrapper: Slot137Bootstrapper };
