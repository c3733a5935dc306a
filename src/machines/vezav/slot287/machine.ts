import type { ContainerBuilder } from '#core/di/ContainerBuilder';
import * as kit from '../../kit';
import { Slot287StickyIconsProcessor } from './emeralds';
import { slot287Jackpots } from './Slot287.scene';
import {
  IRespinConfig,
  slot287GiantIcons,
  slot287StickyIcons,
  Slot287JackpotAnimationConfig,
  Slot287JackpotIconsConfig,
} from './Slot287Config';
import {
  Slot287BeginRespinsWorker,
  Slot287EndReSpinPopupDataProvider,
  Slot287EndRespinsWorker,
  Slot287FrameComponent,
  Slot287GiantEmeraldWorker,
  Slot287JackpotPanelComponent,
  Slot287JackpotWorker,
  Slot287RecoverRespinsWorker,
  Slot287ResetRespinCounterWorker,
  Slot287RespinCounterCompleteWorker,
  Slot287RespinCounterShowWorker,
  Slot287RespinEndSoundWorker,
  Slot287RespinsWinWorker,
  Slot287StickIconsWorker,
  Slot287SwitchToRespinsWorker,
  SlotSwitcherProxy,
} from './workers';

const { jackpotIcons, greenEmeraldIcons, blackEmeraldIcons } = new IRespinConfig();
const jackpotProgressiveIds = slot287Jackpots.map((_, id) => id + 1);

/** The lines blink together, and then the scatters play. */
export class Slot287ScatterLinesAnimation extends kit.ScatterLinesAnimation {
  protected override allLinesBlinkAction() {
    return new kit.Slot137AllLinesBlinkAction(this.win, this.getColoringLines());
  }

  protected override createAnimationItem() {
    const scatterLine = this.getScatterLine();
    return scatterLine ? super.createAnimationItem(scatterLine) : new kit.AnimationLinesDataItem([], []);
  }
}
export class Slot287ScatterComponent extends kit.ScatterComponent {
  protected override createScatterLines(win: kit.EngineWin, sounds: kit.IReelsSoundModel) {
    return new Slot287ScatterLinesAnimation({ ...win, winSound: sounds.getWinSound() }, sounds.getStartSpinSound());
  }
}

export class Slot287Module extends kit.StandardSlotModule {
  protected override registerConfiguration(builder: ContainerBuilder) {
    this.section(builder, kit.PooledJackpotsConfig);
    this.section(builder, Slot287JackpotIconsConfig);
    this.section(builder, Slot287JackpotAnimationConfig);
    kit.registerRowReels(builder, kit.StandardSlotParams);
    builder.registerType(kit.ReSpinsWinMessageComponent).as(kit.WinMessageComponent);
  }

  protected override registerSwitcher(builder: ContainerBuilder) {
    builder.registerType(kit.Slot170RespinSlotSwitcher, -1, kit.REGULAR_ENGINE_INDEX);
    builder.register(SlotSwitcherProxy, (scope) => {
      const proxy = new SlotSwitcherProxy();
      proxy.setSwitcher(scope.resolve(kit.Slot170RespinSlotSwitcher));
      return proxy;
    });
    for (const service of [kit.ISlotSwitcher, kit.ISlotSwitchActionBuilder]) {
      builder.register(service, (scope) => scope.resolve(SlotSwitcherProxy));
    }
  }

  protected override registerSticky(builder: ContainerBuilder) {
    builder.registerType(Slot287StickyIconsProcessor).asSelf().as(kit.IStickyIconsProcessor);
  }

  protected override registerJackpots(builder: ContainerBuilder) {
    builder.registerModule(new kit.JackpotPanelModule(slot287Jackpots, jackpotProgressiveIds));
    builder.registerType(kit.PooledWonJackpotsProvider).as(kit.WonJackpotsProvider);
  }

  protected override registerAnimationComponents(builder: ContainerBuilder) {
    builder.registerType(Slot287ScatterComponent).as(kit.ScatterComponent);
  }

  protected override registerCashIcons(builder: ContainerBuilder) {
    kit.registerCashIconValues(builder, [...greenEmeraldIcons, ...blackEmeraldIcons, ...slot287GiantIcons]);
  }

  protected override registerLandingAnimation(builder: ContainerBuilder) {
    const icons = [...greenEmeraldIcons, ...blackEmeraldIcons, ...jackpotIcons];
    kit.registerLandingIcons(builder, { Scatter: [1], CashIcons: icons });
  }

  protected override registerWorkers(builder: ContainerBuilder) {
    builder.registerModule(new kit.ReSpinPopupsCommonModule());
    builder.registerModule(new kit.SingleStructureReSpinsStartPopupModule());
    builder.registerModule(new kit.SingleStructureReSpinsEndPopupModule());
    builder.registerType(Slot287EndReSpinPopupDataProvider).as(kit.IEndReSpinPopupDataProvider);
    kit.showInStates(builder, {
      BeginRespins: [
        Slot287SwitchToRespinsWorker,
        Slot287BeginRespinsWorker,
        kit.TriggerReSpinsPopupWorker,
        Slot287RespinCounterShowWorker,
      ],
      RespinsRecovery: [Slot287SwitchToRespinsWorker, Slot287RecoverRespinsWorker],
      Respin: [Slot287StickIconsWorker],
      EndOfRespins: [
        Slot287StickIconsWorker,
        Slot287GiantEmeraldWorker,
        Slot287RespinsWinWorker,
        Slot287JackpotWorker,
        Slot287RespinCounterCompleteWorker,
        Slot287RespinEndSoundWorker,
        kit.EndReSpinsPopupWorker,
        Slot287ResetRespinCounterWorker,
        Slot287EndRespinsWorker,
      ],
    });
  }
}

export class Slot287Bootstrapper extends kit.StandardSlotBootstrapper {
  override addComponentsInternal() {
    super.addComponentsInternal();
    kit.SlotComponentsExtensions.applyCommonStart(this.withCommonEdits())
      .addComponent(kit.DefaultReelEngineSelector, [kit.REGULAR_ENGINE_INDEX])
      .addComponent(kit.FullReelsComponent, [slot287StickyIcons, new IRespinConfig().emptyIcon])
      .addComponents(kit.SwitcherInitComponent, kit.RespinCounterPanelComponent, kit.RespinEventsComponent)
      .addComponent(Slot287JackpotPanelComponent, [jackpotProgressiveIds])
      .addComponents(Slot287FrameComponent, kit.DefaultTooltipComponent, kit.RandomWinSoundComponent);
  }
}

export const machine: kit.Machine = { module: Slot287Module, bootstrapper: Slot287Bootstrapper };
