import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { BenefitTooltipControllerFactory, BenefitsControllerFactory } from './benefitControllers';
import { BenefitIconControlProvider } from './BenefitIconControlProvider';
import { BenefitIconsController } from './BenefitIconsController';
import { BenefitIconsUiControlFactory } from './BenefitIconsUiControlFactory';
import { BenefitsIconStateBuilder } from './BenefitsIconStateBuilder';
import { IExternalBonusGameBenefitsProvider, IPalaceZovodiBoxService } from './benefitSources';
import { ExternalBonusGameBenefitsProvider } from './ExternalBonusGameBenefitsProvider';
import { PalaceZovodiBoxService } from './PalaceZovodiBoxService';

/** The icons and tooltips of what a purchase brings besides its coins. */
export class BenefitIconsModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerType(BenefitIconsUiControlFactory);
    builder.registerType(BenefitIconControlProvider);
    builder.registerType(BenefitsIconStateBuilder);
    builder.registerType(BenefitsControllerFactory);
    builder.registerType(BenefitTooltipControllerFactory);
    builder.registerType(BenefitIconsController);
    builder.registerType(ExternalBonusGameBenefitsProvider).as(IExternalBonusGameBenefitsProvider);
    builder.registerType(PalaceZovodiBoxService).as(IPalaceZovodiBoxService).singleInstance();
  }
}
