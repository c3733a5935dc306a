import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { SnapsAlbumPagesCollection } from '../album/albumPages';
import { SnapsRewardGateway } from '../data/SnapsRewardGateway';

/** What only the feature's own screens need. Each of them runs in a scope of its own. */
export class SnapsFeatureModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerType(SnapsRewardGateway).instancePerLifetimeScope();
    builder.registerType(SnapsAlbumPagesCollection).externallyOwned();
  }
}
