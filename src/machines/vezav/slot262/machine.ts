import type { ContainerBuilder } from '#core/di/ContainerBuilder';
import { inject } from '#core/di/inject';
import * as kit from '../../kit';
import { Slot262FeatureBetComponent, Slot262MultipliersComponent } from './multipliers';
import { Slot262RandomIconsComponent, Slot262SlotParams } from './reels';
import * as reSpins from './reSpins';
import * as config from './Slot262Config';

const { jackpotNodeIDs } = new config.Slot262JackpotPanelConfig();
const { heldIcons } = config;

export class Slot262Module extends kit.StandardSlotModule {
  readonly machineId = 262;
  protected override readonly slotParams = Slot262SlotParams;

  protected override registerConfiguration(builder: ContainerBuilder) {
    const sections = [config.Slot262IconsConfig, config.Slot262SmartFakeReelsConfig, config.Slot262MultipliersConfig];
    for (const type of sections) this.section<object>(builder, type);
    builder.registerType(config.Slot262SwitchConfig).as(kit.ISlotModeSwitchConfig).as(kit.ISlotSwitchEngineConfig);
    builder.register(kit.IMultiEngineSlotParams, () => ({
      params: Array<kit.ISlotParams>(2).fill(inject(kit.ISlotParams)),
    }));
    builder.registerType(kit.MultiEngineReelEngineComponent).as(kit.ReelEngineComponentBase);
    builder.registerType(Slot262RandomIconsComponent).as(kit.RandomIconsComponent);
    builder.registerType(kit.NoRespinWinMessageSender).as(kit.WinMessageComponent);
    builder.registerType(kit.FreeSpinsActivityEngineDetector).as(kit.IFreeSpinsActivityDetector);
  }

  protected override registerStateMachine(builder: ContainerBuilder) {
    const transitions: (new () => kit.ITransitionController)[] = [
      reSpins.MultiplierResetTransitionController,
      reSpins.Slot262StopTransitionController,
      reSpins.Slot262RespinRetriggerTransitionController,
    ];
    for (const type of transitions) builder.registerType(type).as(kit.ITransitionController);
  }

  protected override registerJackpots(builder: ContainerBuilder) {
    this.section(builder, config.Slot262JackpotPanelConfig, kit.IJackpotPanelConfig);
    builder.registerModule(
      new kit.JackpotPanelModule(
        jackpotNodeIDs.map((id) => id.replace('jp_', '')),
        jackpotNodeIDs.map((_, id) => id),
      ),
    );
  }

  protected override registerSwitcher(builder: ContainerBuilder) {
    builder.registerType(kit.ConfiguredSlotSwitcher).as(kit.ISlotSwitcher);
    builder.registerModule(new kit.ReSpinsModule(reSpins.Slot262ReSpinsController));
  }

  protected override registerSticky(builder: ContainerBuilder) {
    kit.registerStickyIcons(builder, [1]);
  }

  protected override registerCashIcons(builder: ContainerBuilder) {
    kit.registerCashIconValues(builder, heldIcons);
  }

  protected override registerLandingAnimation(builder: ContainerBuilder) {
    kit.registerLandingIcons(builder, { Scatter: [1], CashIcons: heldIcons });
  }
}

export class Slot262FullReelsComponent extends kit.FullReelsComponent {
  constructor() {
    super(config.unusualIcons, inject(config.Slot262IconsConfig).respinIconsIds[0]!);
  }
}

export class Slot262Bootstrapper extends kit.ClassicSlotBootstrapper {
  override addComponentsInternal() {
    super.addComponentsInternal();
    this.bootstrapper
      .removeComponent(kit.WildActivatorComponent)
      .addComponent(kit.DefaultReelEngineSelector, [0])
      .addComponents(
        Slot262FullReelsComponent,
        kit.IconAnimationsComponent,
        kit.LandingAnimatorsComponent,
        kit.RespinCounterPanelComponent,
        kit.SwitcherInitComponent,
        kit.CashIconsValueComponent,
        Slot262FeatureBetComponent,
      )
      .addComponent(kit.NamedJackpotPanelComponent, [jackpotNodeIDs.length, jackpotNodeIDs])
      .addComponents(
        kit.FeatureBetJackpotPanelComponent,
        kit.DenominationTooltipComponent,
        kit.ButtonStateTooltipComponent,
        kit.IconsDrawOrderComponent,
        kit.WelcomeSoundComponent,
        kit.ConditionalRunComponent,
      )
      .insertBefore(Slot262MultipliersComponent, kit.SpinResultTailComponent);
  }
}

export const machine: kit.Machine = { module: Slot262Module, bootstrapper: Slot262Bootstrapper };
