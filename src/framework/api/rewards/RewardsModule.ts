import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { BundlesApi } from './BundlesApi';
import { GroupedSkuDataProvider } from './GroupedSkuDataProvider';
import { GroupedSkuIdsConfigProvider } from './GroupedSkuIdsConfigProvider';
import { GroupSkuIdProvider } from './GroupSkuIdProvider';

/** Bundles and groups of SKUs. It stands on the session and the API module. */
export class RewardsModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerType(BundlesApi).singleInstance();
    builder.registerType(GroupedSkuIdsConfigProvider).singleInstance();
    builder.registerType(GroupSkuIdProvider).asSelf().singleInstance().autoActivate();
    builder.registerType(GroupedSkuDataProvider).singleInstance();
  }
}
