import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { ReSpinPanelConfig } from '../../../../framework/components/counters/counterNames';
import { RespinCounterPanelComponent } from '../../../../framework/components/counters/counterPanels';
import { ReSpinsModule } from '../../../../framework/components/reSpins/reSpinsModules';
import {
  PlayedReSpinWorker,
  ReSpinsEndWorker,
  ReSpinsPreProcessWorker,
  ReSpinsProcessWorker,
  ReSpinsRecoveryWorker,
} from '../../../../framework/components/reSpins/reSpinsWorkers';
import { SocialJackpotConstants } from '../../../../framework/components/socialJackpot/socialJackpotNames';
import { registerStickyIcons } from '../../../../framework/components/sticky/StickyIconsComponent';
import { ISceneSwitcher } from '../../../../framework/components/switchers/backgroundSwitchers';
import { replaceInState } from '../../../../framework/components/workers/showInState';
import { GameStateMachineStates as States } from '../../../../framework/core/states/GameStateMachineStates';
import { IConditionRegistrar } from '../../../../framework/core/states/ICondition';
import {
  ISlotModeSwitchConfig,
  ISlotSwitchEngineConfig,
  ISlotSwitcher,
} from '../../../../framework/reels/modes/slotSwitchers';
import { ICurrentWinController, Slot305CoinsWinController, Slot305JackpotsWinController } from './currentWin';
import { Slot305IconsDimmer, Slot305ReSpinsIconsColorChanger } from './icons';
import * as reSpins from './reSpins';
import { Slot305IconsConfig, Slot305RespinConfig, Slot305SwitchConfig } from './Slot305Config';
import { Slot305SocialJackpotReSpinsController } from './socialJackpot';

/** The re-spins. A machine that follows this one overrides `registerSocialJackpotSpecific`. */
export class Slot305Module extends Module {
  load(builder: ContainerBuilder) {
    builder.registerModule(new ReSpinsModule(reSpins.Slot305FiveIconsReSpinsConditionalController));
    this.registerControllers(builder);
    this.registerStickyRenderers(builder);
    this.registerWorkers(builder);
  }

  protected registerControllers(builder: ContainerBuilder) {
    builder.register(RespinCounterPanelComponent, (scope) => {
      const { respinCounterUpdateDelay } = scope.resolve(Slot305RespinConfig);
      return new RespinCounterPanelComponent(new ReSpinPanelConfig(), respinCounterUpdateDelay);
    });
    this.registerSocialJackpotSpecific(builder);
    builder.registerType(reSpins.Slot305ConditionRegistrar).as(IConditionRegistrar);
    builder.registerType(Slot305SwitchConfig).asSelf().as(ISlotModeSwitchConfig).as(ISlotSwitchEngineConfig);
    builder.registerType(reSpins.Slot305SlotSwitcher).as(ISlotSwitcher);
    builder.registerType(reSpins.Slot305SceneSwitcher).as(ISceneSwitcher);
    builder.registerType(Slot305CoinsWinController).as(ICurrentWinController);
    builder.registerType(Slot305JackpotsWinController).as(ICurrentWinController);
  }

  protected registerSocialJackpotSpecific(builder: ContainerBuilder) {
    builder.registerType(Slot305SocialJackpotReSpinsController, SocialJackpotConstants.SLOT_305_MEGA_JACKPOT);
  }

  protected registerStickyRenderers(builder: ContainerBuilder) {
    const { respinSlotMode } = new Slot305SwitchConfig();
    const { stickyIconsIds, jackpotIconsIds, regularIconsIds } = new Slot305IconsConfig();
    registerStickyIcons(builder, [respinSlotMode]);
    builder.registerType(Slot305ReSpinsIconsColorChanger, respinSlotMode, [...stickyIconsIds, ...jackpotIconsIds]);
    builder.registerType(Slot305IconsDimmer, respinSlotMode, regularIconsIds);
    const [mini, minor, major] = jackpotIconsIds.map((id) => [id]);
    const tags = { coins: stickyIconsIds, mini: mini!, minor: minor!, major: major! };
    builder.registerType(reSpins.SlotModeRendererMapping, respinSlotMode, new Map(Object.entries(tags)));
  }

  protected registerWorkers(builder: ContainerBuilder) {
    replaceInState(builder, States.RESPINS, reSpins.Slot305StopSlotWorker, PlayedReSpinWorker);
    replaceInState(builder, States.RESPINS_RECOVERY, ReSpinsPreProcessWorker, ReSpinsRecoveryWorker);
    replaceInState(
      builder,
      States.END_OF_RESPINS,
      ReSpinsProcessWorker,
      ReSpinsEndWorker,
      reSpins.Slot305SwitchToRegularWorker,
    );
  }
}
