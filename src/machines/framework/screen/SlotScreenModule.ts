import { IUiControlFactory } from '#app/ui/controls/IUiControlFactory';
import { ResourceObjectFactory } from '#app/ui/resources/ResourceObjectFactory';
import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import type { ILifetimeScope } from '#core/di/ILifetimeScope';
import { ISlotComponent } from '../core/components/ISlotComponent';
import { ISlotParams } from '../core/config/ISlotParams';
import { FooterType } from '../core/config/StandardSlotParams';
import { SlotGame } from '../core/game/SlotGame';
import { GameFeatureManager } from './bets/GameFeatureManager';
import { GameFeaturesBetManager } from './bets/GameFeaturesBetManager';
import { MaxLinesBetManager } from './bets/MaxLinesBetManager';
import { CustomCheatPanelComponent } from './cheats/CustomCheatPanelComponent';
import { ReelCheatNameConvention } from './cheats/ReelCheatNameConvention';
import { SlotCheatSynchronizer } from './cheats/SlotCheatSynchronizer';
import { ISlotUiControlFactory } from './controls/ISlotUiControlFactory';
import { SlotResourceObjectFactory } from './controls/SlotResourceObjectFactory';
import { FooterComponent } from './footer/FooterComponent';
import {
  IFeatureFooter,
  IFooterTotalWin,
  IFooterWinAmountController,
  IFooterWinCalculatorController,
  ISlotFooterComponent,
  ISpinStopFooter,
  ITotalWinController,
} from './footer/footerFacets';
import { FreeSpinsFooterController } from './footer/FreeSpinsFooterController';
import { ISlotPopupManager } from './popups/ISlotPopupManager';
import { ICurrentSlot, ISlotScreenFactory } from './popups/slotListeners';
import { SlotPopupManager } from './popups/SlotPopupManager';
import {
  DefaultTouchAreaPlaceholderTemplateProvider,
  ITouchAreaPlaceholderTemplateProvider,
} from './touch/placeholderTemplateProviders';
import { ITouchAreaFactory, TouchAreaFactory } from './touch/touchAreaFactories';
import { ITouchAreaProvider, TouchAreaHolder } from './touch/TouchAreaHolder';

/** What the slot screen adds to the scope of every machine. A machine's own registrations come later and win. */
export class SlotScreenModule extends Module {
  load(builder: ContainerBuilder) {
    // Large buttons leave no room for those of the lines, so a lowered count could not be raised again.
    builder.register(GameFeatureManager, (scope) => {
      const hasLineButtons = scope.resolve(ISlotParams).footerType !== FooterType.BigButtons;
      return scope.create(hasLineButtons ? GameFeaturesBetManager : MaxLinesBetManager);
    });
    builder.registerType(SlotPopupManager).as(ISlotPopupManager);
    // With this, every factory of the machine's scope finds the machine's scenes, that of its popups too.
    builder.registerType(SlotResourceObjectFactory).as(ResourceObjectFactory);
    builder.register(ISlotUiControlFactory, (scope) => scope.resolve(IUiControlFactory)).externallyOwned();
    builder.register(ISlotScreenFactory, (scope) => scope.resolve(IUiControlFactory)).externallyOwned();
    builder.register(ICurrentSlot, (scope) => scope.resolve(SlotGame)).externallyOwned();
    this.registerFooter(builder);
    this.registerCheats(builder);
  }

  private registerFooter(builder: ContainerBuilder) {
    const footerOf = (scope: ILifetimeScope) => scope.resolve(FreeSpinsFooterController).footer;
    builder.registerType(FooterComponent).as(FreeSpinsFooterController);
    builder
      .register(ISlotFooterComponent, footerOf)
      .as(ISlotFooterComponent)
      .as(ISpinStopFooter)
      .as(IFooterTotalWin)
      .externallyOwned();
    builder.register(IFeatureFooter, footerOf).externallyOwned();
    builder.register(IFooterWinAmountController, (scope) => footerOf(scope).winCounter).externallyOwned();
    builder.register(IFooterWinCalculatorController, (scope) => footerOf(scope).winCounter).externallyOwned();
    builder.register(ITotalWinController, (scope) => footerOf(scope).winCounter).externallyOwned();
  }

  private registerCheats(builder: ContainerBuilder) {
    builder.registerType(TouchAreaFactory).as(ITouchAreaFactory);
    builder.registerType(TouchAreaHolder).asSelf().as(ITouchAreaProvider);
    builder.registerType(DefaultTouchAreaPlaceholderTemplateProvider).as(ITouchAreaPlaceholderTemplateProvider);
    builder.registerType(CustomCheatPanelComponent).as(ISlotComponent);
    builder.registerType(SlotCheatSynchronizer);
    builder.registerType(ReelCheatNameConvention);
  }
}
