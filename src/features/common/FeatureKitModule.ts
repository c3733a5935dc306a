import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { DynamicContentModule } from '#framework/assets/preloading/DynamicContentModule';
import { BundlesService } from './bundles/BundlesService';
import { BundleBenefitProvider, MissionRewardBenefitProvider } from './bundles/MissionRewardBenefitProvider';
import { DynamicContentStarter } from './DynamicContentStarter';

/** The services that most features stand on. A feature's headless test names it before its own module. */
export class FeatureKitModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerModule(new DynamicContentModule());
    builder.registerType(DynamicContentStarter).singleInstance().autoActivate();
    builder.registerType(BundlesService).singleInstance();
    builder.registerType(BundleBenefitProvider).singleInstance();
    builder.registerType(MissionRewardBenefitProvider).singleInstance();
  }
}
