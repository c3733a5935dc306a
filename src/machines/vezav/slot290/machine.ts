import type { ContainerBuilder } from '#core/di/ContainerBuilder';
import { ExternalBonusGameType } from '#framework/enums/ExternalBonusGameType';
import { registerExternalBonusGames } from '../../bonus/external/BonusGameController';
import { bonus290 } from '../../bonus/further/bonus290';
import * as kit from '../../kit';
import * as components from './components';
import * as features from './features';
import * as icons from './icons';
import * as paytable from './paytable';
import * as reSpins from './reSpins';
import * as config from './Slot290Config';

const { STOP, SCATTER, FREE_SPIN, FREE_SPIN_RECOVERY, END_OF_FREE_SPINS, END_OF_RESPINS } = kit.GameStateMachineStates;
const IS_BOARD_PLAYED = 'IS_BOARD_PLAYED';

export class Slot290SlotParams extends kit.StandardSlotParams {
  override isCustomFreeSpinsCounter = true;
}
/** What a re-spin has brought is shown once, and not again after a reload. */
export class Slot290ConditionRegistrar extends kit.conditionRegistrar({
  [IS_BOARD_PLAYED]: (_response, previous) => !!previous?.reSpinCount,
}) {}

export class Slot290Module extends kit.StandardSlotModule {
  protected override readonly slotParams = Slot290SlotParams;

  protected override registerConfiguration(builder: ContainerBuilder) {
    this.section(builder, config.Slot290ReSpinFeatureConfig);
    this.section(builder, config.Slot290CashIconConfig);
    this.section(builder, config.Slot290FeatureConfig);
    this.section(builder, config.Slot290FakeReelsConfig);
    this.section(builder, config.Slot290AnticipationSpinConfig, kit.IAnticipationSpinConfig);
    builder.registerType(Slot290ConditionRegistrar).as(kit.IConditionRegistrar);
    builder.registerType(components.Slot290FooterComponent).as(kit.FreeSpinsFooterController);
    builder.registerType(components.RespinsAwareFooterDigitComponent).as(kit.TotalWinComponent);
    builder.registerType(components.Slot290WinMessageSender).as(kit.WinMessageComponent);
    builder.registerType(components.Slot290ReelSoundsComponent).as(kit.ReelSoundModelsComponent);
    builder.registerType(components.Slot290AspectRatioLayoutComponent).as(kit.AspectRatioScaleComponent);
    builder.registerType(components.FeatureBetIndicatorButtonComponent).as(kit.FeatureBetComponent);
    kit.registerRowReels(builder, Slot290SlotParams, {
      rowCount: config.boardLines,
      switcher: features.Slot290SlotSwitcher,
    });
    builder
      .register(features.Slot290SlotSwitcher, (scope) => scope.resolve(kit.ISlotSwitcher) as never)
      .externallyOwned();
    builder.registerType(kit.Slot290ReelEngineComponent).as(kit.ReelEngineComponentBase);
  }

  protected override registerBonus(builder: ContainerBuilder) {
    registerExternalBonusGames(builder, bonus290);
  }

  protected override registerBonusResponseModifier(builder: ContainerBuilder) {
    builder.registerModule(new kit.ExternalBonusGameModule(ExternalBonusGameType.ZadozoduVazurirBonus));
  }

  protected override registerJackpots(builder: ContainerBuilder) {
    builder.registerModule(new kit.JackpotPanelModule(config.slot290Jackpots));
  }

  protected override registerCashIcons(builder: ContainerBuilder) {
    kit.registerCashIconValues(builder, config.slot290Icons.cash);
    builder.registerType(icons.Slot290CashIconsDataProvider).asSelf().as(icons.ICashIconsDataProvider);
    builder.registerType(icons.Slot290FeatureCollector).as(icons.IFeatureCollector);
    builder.registerType(icons.Slot290SpinStateObserver).as(icons.IStateEventObserver).as(kit.ISlotComponent);
  }

  protected override registerLandingAnimation(builder: ContainerBuilder) {
    kit.registerLandingIcons(builder, { Scatter: [1], CashIcons: [...config.slot290Icons.cash] });
    builder.registerModule(new kit.AnticipationModule());
  }

  protected override registerSlotSpecificModule(builder: ContainerBuilder) {
    builder.registerModule(new components.Slot290CounterModule());
    this.registerPaytable(builder);
    this.registerReSpins(builder);
    this.registerFreeSpins(builder);
  }

  private registerPaytable(builder: ContainerBuilder) {
    builder.registerType(paytable.PaytableStateHolder).as(paytable.IPaytableStateHolder);
    builder.registerType(paytable.PaytableStateProvider).as(paytable.IPaytableStateProvider);
    builder.registerType(paytable.Slot290FakeReelsProvider).as(kit.IFakeReelsProvider);
    builder.registerType(paytable.Slot290FakeReelsController).as(kit.IFakeReelsController);
  }

  private registerReSpins(builder: ContainerBuilder) {
    builder.registerModule(new kit.ReSpinsModule(reSpins.Slot290ReSpinsController));
    builder.registerType(reSpins.Slot290EndReSpinPopupDataProvider).as(kit.IEndReSpinPopupDataProvider);
    builder
      .registerType(kit.ReSpinsEndPopupController, reSpins.Slot290ReSpinEndPopupController)
      .as(kit.IEndReSpinPopupController);
    builder
      .registerType(reSpins.Slot290ReSpinStartActionProvider)
      .as(kit.ISlotActionProvider, kit.SlotActionNames.RE_SPIN_START);
    builder.registerType(features.Slot290StickIconsController).asSelf().as(features.IStickIconsController);
    builder.registerType(features.Slot290FeatureProcessor).as(features.IFeatureProcessor);
    builder.registerType(reSpins.Slot290CashIconsWinEffectProcessor).as(reSpins.ICashIconsWinEffectProcessor);
    builder.registerType(reSpins.Slot290JackpotIconsWinEffectProcessor).as(reSpins.IJackpotIconsWinEffectProcessor);
    builder.registerType(reSpins.Slot290WinLinesProcessor).as(reSpins.IWinLinesProcessor);
    const board = kit.inSequence(features.Slot290StickIconsWorker, features.Slot290FeatureProcessWorker);
    kit.showInState(builder, STOP, kit.onCondition(IS_BOARD_PLAYED, board));
    kit.replaceInState(
      builder,
      END_OF_RESPINS,
      kit.ReSpinsProcessWorker,
      reSpins.Slot290RespinWinWorker,
      kit.ReSpinsEndWorker,
    );
  }

  private registerFreeSpins(builder: ContainerBuilder) {
    builder.registerModule(new kit.FreeSpinPopupsCommonModule());
    builder.registerModule(new kit.SeparateFreeSpinPopupsModule());
    builder.register(
      kit.IFreeSpinsStartPopupController,
      (scope) =>
        new components.Slot290FreeSpinsStartPopupController(
          scope.resolve(kit.FreeSpinsStartReTriggerPopupControllerDecorator),
        ),
    );
    builder.register(
      kit.IFreeSpinsEndPopupController,
      (scope) => new components.Slot290FreeSpinsEndPopupController(scope.resolve(kit.FreeSpinsEndPopupController)),
    );
    const start = kit.inSequence(kit.FreeSpinsStartPopupWorker, components.Slot290ShowCounterWorker);
    kit.showInStates(builder, {
      [SCATTER]: [kit.onCondition(kit.ConditionConstants.IS_FREE_SPINS, start)],
      [FREE_SPIN]: [components.Slot290UpdateCounterWorker],
      [FREE_SPIN_RECOVERY]: [components.Slot290ShowCounterWorker],
      [END_OF_FREE_SPINS]: [kit.FreeSpinsEndPopupWorker, components.Slot290ClearCounterWorker],
    });
  }
}

export class Slot290Bootstrapper extends kit.StandardSlotBootstrapper {
  override addComponentsInternal() {
    super.addComponentsInternal();
    const list = this.withCommonEdits()
      .removeComponent(kit.FreeSpinsStartPopupComponent)
      .addComponent(kit.DefaultReelEngineSelector, [0])
      .addComponents(
        kit.SwitcherInitComponent,
        kit.BackgroundSwitchComponent,
        kit.StartSlotPopupComponent,
        kit.IconAnimationsComponent,
        kit.LandingAnimatorsComponent,
        kit.AnticipationComponent,
        kit.FeatureBetComponent,
        kit.TooltipButtonComponent,
        kit.TotalWinComponent,
        components.Slot290FreeSpinIconsComponent,
        kit.RandomWinSoundComponent,
        kit.FreeSpinSoundSwitcher,
      )
      .moveBefore(kit.FreeSpinsComponent, kit.ScatterComponent)
      .insertBefore(components.Slot290InitialReelsReverser, kit.IconEnumeratorReelsComponent)
      .addComponent(kit.FullReelsComponent, [config.slot290Icons.cash, config.slot290Icons.empty]);
    kit.SlotComponentsExtensions.addDefaultJackpotComponents(list);
  }
}

export const machine: kit.Machine = { module: Slot290Module, bootstrapper: Slot290Bootstrapper };
